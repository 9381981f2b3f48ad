#pragma once

#include <span>
#include <vector>

#include "platform/canvas/Graphic.h"

namespace gems {

// A smooth line through some points, and what lies between it and a level below or above, such as the way of
// a flight or a price. In the node's own units, around its pivot. Line and area have colours of their own, so
// that one can be seen without the other; `color` applies to both.
class UILineRenderer : public Graphic {
 public:
  UILineRenderer() { touchable = false; }

  std::vector<Vec2> points;
  Color lineColor;
  float lineThickness = 2;
  int lineSmoothness = 10;  // straight pieces from one point to the next

  bool fillArea = false;
  float fillBaseY = 0;
  // At the line, and at the level.
  Color fillColor{0.5f, 0.5f, 0.5f, 1}, bottomFillColor{0.5f, 0.5f, 0.5f, 1};

  // The line as it is drawn: so many points for each piece of the way, and the last one.
  static std::vector<Vec2> InterpolatePoints(const std::vector<Vec2>& points, int smoothness);
  // From p1 at 0 to p2 at 1.
  static Vec2 CatmullRom(Vec2 p0, Vec2 p1, Vec2 p2, Vec2 p3, float t);

  void Draw(Painter& painter, const Rect& rect) override;
  float Reach() const override { return kAnywhere; }

 private:
  void DrawFilledArea(Painter& painter, std::span<const Vec2> line) const;
};

}  // namespace gems
