#pragma once

#include <vector>

#include "platform/canvas/Graphic.h"

namespace gems {

// A line with round ends and joints, in the node's own units, around its pivot.
class Line : public Graphic {
 public:
  explicit Line(float width = 8, std::vector<Vec2> points = {}) : width(width), points(std::move(points)) {
    touchable = false;
  }

  float width;
  std::vector<Vec2> points;
  bool closed = false;
  Color from, to;  // a gradient along the line; `color` applies to all of it

  void Draw(Painter& painter, const Rect& rect) override;
  float Reach() const override { return kAnywhere; }
};

}  // namespace gems
