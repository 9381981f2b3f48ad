#pragma once

#include <cstdint>
#include <span>
#include <vector>

#include "platform/draw/Painter.h"
#include "platform/objects/Component.h"

namespace gems {

// Layouts place the children of their node. All of them run in every frame after the late updates, so nothing
// has to be marked as changed. Switched off, a layout leaves the children to the tweens.
void RunLayouts();
// For whoever needs the result at once: one node and everything below it.
void RefreshLayout(Node& node);

// What a row or column does with the widths or heights of its children.
enum class Sizes : uint8_t {
  Keep,    // they stay as they are
  Spread,  // they stay as they are, and the free room is shared out between them
  Fit,     // each gets what it prefers; flexible ones share the rest
  Fill,    // they share all the room
};

struct Flow {
  float spacing = 0;
  Borders padding;
  Vec2 align{0.5f, 0.5f};  // of the children when there is room left; {0, 1} is the upper left corner
  Sizes widths = Sizes::Keep, heights = Sizes::Keep;
  bool reversed = false;  // the last child comes first
};

struct Cells {
  Vec2 cellSize{100, 100};
  Vec2 spacing;
  Borders padding;
  Vec2 align{0.5f, 0.5f};     // of all cells together
  int columns = 0, rows = 0;  // set one of them; none: as many columns as there is room for
  bool downFirst = false;     // fills the first column, then the next
  bool reversed = false;      // the last child comes first
};

class Layout : public Component {
 public:
  enum Axis { kX, kY };

  // What the children need, padding included.
  virtual float PreferredSize(Axis axis) const = 0;
  // Places the children along one axis: all widths come before the heights, parents before their children.
  virtual void Arrange(Axis axis) = 0;
};

class FlowLayout : public Layout, public Flow {
 public:
  float PreferredSize(Axis axis) const override;
  void Arrange(Axis axis) override;

 protected:
  FlowLayout(Axis along, const Flow& flow) : Flow(flow), _along(along) {}

 private:
  struct Need {
    float least, preferred, flexible;
  };

  Sizes SizesOn(Axis axis) const { return axis == kX ? widths : heights; }
  bool KeepsSizes(Axis axis) const { return SizesOn(axis) == Sizes::Keep || SizesOn(axis) == Sizes::Spread; }
  Need NeedOf(const Node& child, Axis axis) const;
  std::vector<float> SizesAlong(std::span<Node* const> members, float room) const;
  std::vector<float> SizesAcross(std::span<Node* const> members, float room) const;

  Axis _along;
};

// From left to right: node.Add<RowLayout>(Flow{.spacing = 16, .heights = Sizes::Fill})
class RowLayout : public FlowLayout {
 public:
  explicit RowLayout(const Flow& flow = {}) : FlowLayout(kX, flow) {}
};

// From top to bottom.
class ColumnLayout : public FlowLayout {
 public:
  explicit ColumnLayout(const Flow& flow = {}) : FlowLayout(kY, flow) {}
};

// Cells of one size: node.Add<GridLayout>(Cells{.cellSize = {180, 180}, .spacing = {12, 12}, .columns = 5})
class GridLayout : public Layout, public Cells {
 public:
  explicit GridLayout(const Cells& cells = {}) : Cells(cells) {}
  float PreferredSize(Axis axis) const override;
  void Arrange(Axis axis) override;

 private:
  struct Shape {
    int columns, rows;
  };
  Shape ShapeFor(int count) const;
  float LengthOf(Shape shape, Axis axis) const;
};

enum class Fits : uint8_t { Both, Width, Height };

// Makes its node as large as its layout, text or picture prefers.
class ContentSize : public Component {
 public:
  explicit ContentSize(Fits fits = Fits::Both) : fits(fits) {}
  Fits fits;
};

// What a node asks of the layout that it is in. A side of 0 is no wish.
struct Wish {
  Vec2 min;
  Vec2 preferred;
  Vec2 flexible;         // its share of the room that is left, next to the others' shares
  bool ignored = false;  // no part of the layout
};

class LayoutElement : public Component, public Wish {
 public:
  explicit LayoutElement(const Wish& wish = {}) : Wish(wish) {}
};

}  // namespace gems
