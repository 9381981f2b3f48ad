#pragma once

#include <vector>

#include "platform/canvas/Graphic.h"

namespace gems {

// A piece of a ring with soft corners, as on a target or a dial. The ring's middle is that of the node; angles are
// degrees, clockwise from the top. Neighbours of the same ring leave a gap that is equally wide all along.
class RingSector : public Graphic {
 public:
  struct Shape {
    float innerRadius = 0, outerRadius = 0;
    float startAngle = 0, endAngle = 0;
    float gap = 0;      // to all sides
    float corner = 12;  // the width of the rounding
    float dusk = 1;     // light of the outer edge, beside that of the inner one
  };
  void SetShape(const Shape& shape);

  void Draw(Painter& painter, const Rect& rect) override;
  float Reach() const override { return _shape.outerRadius; }

 private:
  struct EdgePoint {
    Vec2 at, normal;
  };
  float Inset() const { return _shape.gap + _shape.corner / 2; }
  std::vector<EdgePoint> Arc(float radius, float outwards) const;

  Shape _shape;
  std::vector<EdgePoint> _outer, _inner;
};

}  // namespace gems
