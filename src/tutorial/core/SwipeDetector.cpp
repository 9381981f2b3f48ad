/*
 * Follows one finger from press to release and judges its way when it is lifted. With an angle,
 * the straight line from press to release counts; without one, the length travelled and the
 * waypoints passed. A way that doesn't fit changes nothing, and the next press starts afresh.
 */
#include "tutorial/core/SwipeDetector.h"

#include <algorithm>
#include <cmath>

#include "platform/canvas/touch/TouchInput.h"

namespace gems {

void SwipeDetector::OnEnable() {
  auto& input = TouchInput::Get();
  Hear(input.onDown, &SwipeDetector::OnDown);
  Hear(input.onMove, &SwipeDetector::OnMove);
  Hear(input.onUp, &SwipeDetector::OnUp);
}

void SwipeDetector::OnDisable() { _finger.reset(); }

void SwipeDetector::OnDown(const Touch& touch) {
  if (_finger) return;
  _finger = touch.finger;
  _last = touch.position;
  _length = 0;
  _reached.assign(_path.waypoints.size(), false);
  // The press itself may already reach a waypoint; it adds no length, as _last is the same point.
  OnMove(touch);
}

void SwipeDetector::OnMove(const Touch& touch) {
  if (_finger != touch.finger) return;
  _length += Distance(_last, touch.position);
  _last = touch.position;
  for (size_t i = 0; i < _reached.size(); ++i) {
    const Ref<Node>& waypoint = _path.waypoints[i];
    // A waypoint that no longer exists counts as reached.
    const bool isNear = !waypoint || Distance(waypoint->WorldCenter() * kUnitsPerWorld, touch.position) <=
                                         _path.waypointTolerance;
    if (isNear) _reached[i] = true;
    if (!_reached[i] && _path.inOrder) return;
  }
}

void SwipeDetector::OnUp(const Touch& touch) {
  if (_finger != touch.finger) return;
  OnMove(touch);
  _finger.reset();
  if (IsRight(touch)) _isDone = true;
}

bool SwipeDetector::IsRight(const Touch& end) const {
  if (!_path.angle) return _length >= _path.minDistance && std::ranges::all_of(_reached, std::identity());
  const Vec2 way = end.position - end.pressPosition;
  const float difference = std::atan2(way.y, way.x) * 180 / kPi - *_path.angle;
  // The remainder handles the jump at 180 degrees: a way at -175 with 180 asked for differs by
  // -355, which becomes 5.
  return way.Length() >= _path.minDistance &&
         std::abs(std::remainder(difference, 360.0f)) <= _path.angleTolerance;
}

}  // namespace gems
