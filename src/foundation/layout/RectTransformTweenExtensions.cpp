/*
 * Animates the margins of a stretched rectangle by turning its corner offsets into margins,
 * changing one, and writing them back. The public tweens all go through MoveEdge, one tween per
 * edge.
 */
#include "foundation/layout/RectTransformTweenExtensions.h"

namespace gems::RectTransformTweenExtensions {

Stretch GetStretchMargins(const Node& rect) {
  const Vec2 min = rect.OffsetMin(), max = rect.OffsetMax();
  // The upper offset is negative when the edge lies inside the parent, so its sign is turned: an
  // offset of -20 becomes a margin of 20.
  return {.left = min.x, .bottom = min.y, .right = -max.x, .top = -max.y};
}

namespace {

void SetMargins(Node& rect, const Stretch& margins) {
  rect.SetOffsets({margins.left, margins.bottom}, {-margins.right, -margins.top});
}

TweenOf<float> MoveEdge(Node& rect, float Stretch::*edge, float to, Seconds duration) {
  const auto get = [edge](Node& moved) { return GetStretchMargins(moved).*edge; };
  const auto set = [edge](Node& moved, float margin) {
    // The other three margins are read afresh at every step. Values kept from the start would undo
    // what the tweens of the other edges, run side by side by DOStretchMargins, have done.
    Stretch margins = GetStretchMargins(moved);
    margins.*edge = margin;
    SetMargins(moved, margins);
  };
  return Tween::To(rect, get, set, to, duration);
}

}  // namespace

Tween DOStretchMargins(Node& rect, const Stretch& margins, Seconds duration) {
  Sequence move;
  for (float Stretch::*edge : {&Stretch::left, &Stretch::bottom, &Stretch::right, &Stretch::top})
    move.Join(MoveEdge(rect, edge, margins.*edge, duration));
  return move.Id(rect);
}

TweenOf<float> DOLeft(Node& rect, float left, Seconds duration) {
  return MoveEdge(rect, &Stretch::left, left, duration);
}
TweenOf<float> DORight(Node& rect, float right, Seconds duration) {
  return MoveEdge(rect, &Stretch::right, right, duration);
}
TweenOf<float> DOTop(Node& rect, float top, Seconds duration) {
  return MoveEdge(rect, &Stretch::top, top, duration);
}
TweenOf<float> DOBottom(Node& rect, float bottom, Seconds duration) {
  return MoveEdge(rect, &Stretch::bottom, bottom, duration);
}

}  // namespace gems::RectTransformTweenExtensions
