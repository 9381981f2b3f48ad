#pragma once

#include "platform/canvas/Graphic.h"

namespace gems {

// Equal bars behind each other that pass by, such as the marks on a road and the posts of a fence.
class PassingMarks : public Graphic {
 public:
  bool isVertical = false;
  float length = 50, spacing = 100;
  float grows = 1;   // how much longer they look at full speed
  float first = 0;   // where they begin
  float speed = 1;   // as a share of the ground's
  float passed = 0;  // how far the ground has come, to the left or down
  float haste = 0;   // 1 at full speed

  PassingMarks() { touchable = false; }
  void Draw(Painter& painter, const Rect& rect) override;
};

// White fields on what lies behind, as on a flag.
class Checkers : public Graphic {
 public:
  Checkers(int columns, int rows) : _columns(columns), _rows(rows) { touchable = false; }
  void Draw(Painter& painter, const Rect& rect) override;

 private:
  int _columns, _rows;
};

// Across the whole track: where it begins or ends when it lies on its mark.
Node& AddLine(Node& mark, int columns, int rows);
// Fills the node.
PassingMarks& AddMarks(Node& node, float length, float spacing, float first, float white);

}  // namespace gems
