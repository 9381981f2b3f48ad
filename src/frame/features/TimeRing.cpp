/*
 * Draws the lit part of an outline. WayAround builds the closed path, FirstPart cuts it to the
 * share that is left, and Draw strokes it twice, faint and wide below, full and narrow on top.
 */
#include "frame/features/TimeRing.h"

#include "platform/draw/Painter.h"

namespace gems {
namespace {

// Takes the share of the whole length and uses it up step by step. With steps of 10 and 30 and a
// share of 0.5, 20 is sought: the first step leaves 10, so the path ends a third of the way along
// the second.
std::vector<Vec2> FirstPart(std::vector<Vec2> way, float share) {
  float left = 0;
  for (size_t i = 1; i < way.size(); ++i) left += Distance(way[i - 1], way[i]);
  left *= share;
  for (size_t i = 1; i < way.size(); ++i) {
    const float step = Distance(way[i - 1], way[i]);
    // Points can coincide, and a step of 0 must not become the divisor.
    if (step >= left && step > 0) {
      way[i] = Lerp(way[i - 1], way[i], left / step);
      way.resize(i + 1);
      return way;
    }
    left -= step;
  }
  return way;
}

}  // namespace

std::vector<Vec2> TimeRing::WayAround(const Rect& rect) const {
  std::vector<Vec2> way;
  if (!corners.empty()) {
    for (const Vec2 corner : corners) way.push_back(rect.min + corner * rect.size());
  } else {
    constexpr int kSteps = 16;  // of each round end
    const Vec2 half = rect.size() / 2;
    const float radius = std::min(half.x, half.y);
    way.push_back(rect.center() + Vec2{0, radius});
    // The side of -1 mirrors both axes, so the right end runs downwards and the left one upwards,
    // which keeps the path clockwise.
    for (const float side : {1.0f, -1.0f}) {
      const Vec2 end = rect.center() + Vec2{side * (half.x - radius), 0};
      for (int i = 0; i <= kSteps; ++i) {
        const float angle = kPi * static_cast<float>(i) / kSteps;
        way.push_back(end + Vec2{std::sin(angle), std::cos(angle)} * (side * radius));
      }
    }
  }
  way.push_back(way.front());
  return way;
}

void TimeRing::Draw(Painter& painter, const Rect& rect) {
  if (share <= 0) return;
  const std::vector<Vec2> lit = FirstPart(WayAround(rect), Clamp01(share));
  painter.Line(lit, width * 2.6f, Color::White().WithAlpha(0.25f));
  painter.Line(lit, width, Color::White());
}

}  // namespace gems
