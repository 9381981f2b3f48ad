/*
 * Turns an index into an angle and a point on the circle, then places and rotates a node with
 * them.
 */
#include "foundation/layout/CircularLayoutUtils.h"

namespace gems::CircularLayoutUtils {

CircularLayoutLocation GetLocation(int index, int totalCount, float radius, float offsetCoefficient,
                                   float startAngle) {
  const float step = 360 / static_cast<float>(totalCount);
  // Four places with a coefficient of 0.5: index 1 gets 90 * 0.5 + 90 = 135 degrees.
  const float angle = step * offsetCoefficient + (step * static_cast<float>(index) + startAngle);
  return {GetAnchoredPosition(angle, radius), angle};
}

Vec2 GetAnchoredPosition(float angle, float radius) {
  const float radians = angle * kDegToRad;
  // Sine for x and cosine for y put 0 at the top and turn clockwise.
  return Vec2{std::sin(radians), std::cos(radians)} * radius;
}

// Labels in the lower half are flipped: 135 gives 45, while 60 gives -60. The angle is not wrapped
// first.
float GetReadableRotation(float angle) { return angle > 90 && angle < 270 ? 180 - angle : -angle; }

void ApplyTo(Node& rect, const CircularLayoutLocation& location) { ApplyTo(rect, location, -location.Angle); }

void ApplyTo(Node& rect, const CircularLayoutLocation& location, float rotation) {
  rect.SetAnchoredPosition(location.AnchoredPosition);
  rect.SetRotation(rotation);
}

}  // namespace gems::CircularLayoutUtils
