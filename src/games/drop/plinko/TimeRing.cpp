/*
 * Draws the given share of a ring as a line through up to 41 points.
 */
#include "games/drop/plinko/TimeRing.h"

#include "platform/draw/Painter.h"

namespace gems {

void TimeRing::Draw(Painter& painter, const Rect& rect) {
  constexpr int kSteps = 40;
  const int steps = static_cast<int>(std::ceil(Clamp01(share) * kSteps));
  if (steps == 0) return;
  // Half the line's width is taken off so that the stroke stays inside the rectangle.
  const float radius = (std::min(rect.width(), rect.height()) - width) / 2;
  std::vector<Vec2> points;
  for (int i = 0; i <= steps; ++i) {
    // The last point stops at the share itself: 0.33 needs 14 steps, and the last ends at 0.33,
    // not 0.35.
    const float angle = std::min(static_cast<float>(i) / kSteps, share) * 2 * kPi;
    points.push_back(rect.center() + Vec2{std::sin(angle), std::cos(angle)} * radius);
  }
  painter.Line(points, width, Color::White());
}

}  // namespace gems
