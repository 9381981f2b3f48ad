/*
 * Evaluates a piecewise cubic through keys. The constructor sorts them by time, which the binary
 * search in At relies on.
 */
#include "platform/tween/Curve.h"

#include <algorithm>

namespace gems {

Curve::Curve(std::vector<Key> keys) : _keys(std::move(keys)) {
  // Stable, so of several keys at one time the last given stays last, and At goes on from that
  // one.
  std::stable_sort(_keys.begin(), _keys.end(), [](const Key& a, const Key& b) { return a.time < b.time; });
}

Curve Curve::Straight(const std::vector<Vec2>& points) {
  std::vector<Key> keys;
  for (Vec2 point : points) keys.push_back({point.x, point.y});
  for (size_t i = 1; i < keys.size(); ++i) {
    const float time = keys[i].time - keys[i - 1].time;
    // Two points at one time make a jump; slope 0 avoids dividing by zero.
    const float slope = time > 0 ? (keys[i].value - keys[i - 1].value) / time : 0;
    keys[i - 1].out = keys[i].in = slope;
  }
  return Curve(std::move(keys));
}

float Curve::At(float time) const {
  if (_keys.empty()) return 0;
  const auto next = std::upper_bound(_keys.begin(), _keys.end(), time,
                                     [](float t, const Key& key) { return t < key.time; });
  if (next == _keys.begin()) return _keys.front().value;
  const Key& from = *(next - 1);
  if (next == _keys.end() || time == from.time) return from.value;

  // With equal slopes the higher terms vanish, so straight pieces come out straight.
  const float length = next->time - from.time;
  // The next key is strictly later than `time`, so length is above 0.
  const float t = (time - from.time) / length;
  const float way = next->value - from.value;
  const float start = from.out * length, end = next->in * length;
  // From (0, 0) to (1, 1) with slopes 0, t = 0.25 gives 0.25 * 0.25 * (3 - 0.5) = 0.15625.
  return from.value + t * (start + t * (3 * way - 2 * start - end + t * (start + end - 2 * way)));
}

}  // namespace gems
