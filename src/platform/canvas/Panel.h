#pragma once

#include <vector>

#include "platform/canvas/Graphic.h"
#include "platform/draw/Painter.h"

namespace gems {

// The body of a button, a card, a bar: generated shapes on top of each other, sharp at any size. A theme
// describes each kind of body once:
//
//   return {{.kind = Panel::Soft, .fill = abyss.WithAlpha(0.7f), .shift = {0, -12}, .blur = 26},
//           {.fill = lip, .shift = {0, -8}},
//           {.fill = {top, bottom}},
//           {.kind = Panel::Rim, .fill = {light.WithAlpha(0.12f), light.WithAlpha(0.75f)}}};
class Panel : public Graphic {
 public:
  enum Kind : uint8_t {
    Box,
    Rim,   // the box's outline, inside its edge
    Soft,  // the box out of focus: a shadow, or a light when additive
    Glow,  // a round light that fills the rectangle
  };
  struct Layer {
    Kind kind = Box;
    Gradient fill;
    Stretch inset;  // from the node's rectangle; the corners get as much smaller
    Vec2 shift;
    float width = 3;  // of a rim
    float blur = 26;  // of a soft box
    bool additive = false;
  };
  using Layers = std::vector<Layer>;

  // The corners of a pill are as round as they can be.
  static constexpr float kPill = 10000;

  // A plain box in its `color`.
  explicit Panel(float radius = 0);
  Panel(float radius, Layers layers) : radius(radius), layers(std::move(layers)) {}

  float radius;
  Layers layers;  // the first is at the back

  void Draw(Painter& painter, const Rect& rect) override;
  float Reach() const override;
};

}  // namespace gems
