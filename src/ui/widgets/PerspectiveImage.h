#pragma once

#include <optional>

#include "platform/canvas/Image.h"

namespace gems {

// Maps the unit square onto four corners as a camera would see it: what is further away is smaller.
struct ProjectiveTransform {
  float m00 = 1, m01 = 0, m02 = 0;
  float m10 = 0, m11 = 1, m12 = 0;
  float m20 = 0, m21 = 0, m22 = 1;

  // None when three of them lie on a line.
  static std::optional<ProjectiveTransform> CreateUnitSquareToQuad(Vec2 bottomLeft, Vec2 bottomRight,
                                                                   Vec2 topRight, Vec2 topLeft);
  // None on the horizon.
  std::optional<Vec2> MultiplyPoint(Vec2 point) const;
  std::optional<ProjectiveTransform> Inverse() const;
};

// A picture on a card or panel that is tilted away from the viewer. Its corners can be moved one by one; they
// are shares of the rectangle, and may lie outside. Borders, tiles and fills work as usual, but for radial ones.
class PerspectiveImage : public Image {
 public:
  using Image::Image;

  Vec2 bottomLeft{0, 0}, topLeft{0, 1}, topRight{1, 1}, bottomRight{1, 0};
  int subdivisions = 6;        // from 1 to 24, of each part or tile along each side
  bool correctRaycast = true;  // touches are looked up where the picture is seen

  void ResetPerspective();
  // Where a point of the flat picture is seen; both are shares of the rectangle.
  Vec2 Map(Vec2 point) const;

  void Draw(Painter& painter, const Rect& rect) override;
  bool IsHit(Vec2 at) const override;

 private:
  std::optional<ProjectiveTransform> Perspective() const {
    return ProjectiveTransform::CreateUnitSquareToQuad(bottomLeft, bottomRight, topRight, topLeft);
  }
};

}  // namespace gems
