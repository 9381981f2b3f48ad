/*
 * Measures a drawn line once, adding up its length to each point, and then answers lookups by x.
 * The points must be ordered by x, because the search is binary. The curve for even speed is built
 * from the same lengths.
 */
#include "games/specialty/ormisk/ArcTable.h"

#include <algorithm>

namespace gems {

ArcTable::ArcTable(std::vector<Vec2> line) : _line(std::move(line)), _arcs(_line.size()) {
  for (size_t i = 1; i < _line.size(); ++i) _arcs[i] = _arcs[i - 1] + Distance(_line[i - 1], _line[i]);
}

// Needs two points or more, which the callers check. Searching only the inner points leaves a
// neighbour on both sides, even for an x beyond the ends.
ArcTable::Spot ArcTable::Find(float x) const {
  const auto next =
      std::upper_bound(_line.begin() + 1, _line.end() - 1, x, [](float at, Vec2 p) { return at < p.x; });
  const Vec2 from = *(next - 1), to = *next;
  return {static_cast<size_t>(next - _line.begin() - 1),
          to.x > from.x ? Clamp01((x - from.x) / (to.x - from.x)) : 0};
}

float ArcTable::ArcFromX(float x) const {
  if (_line.size() < 2) return 0;
  const Spot spot = Find(x);
  return Lerp(_arcs[spot.piece], _arcs[spot.piece + 1], spot.share);
}

float ArcTable::InterpolateY(float x) const {
  if (_line.size() < 2) return 0;
  const Spot spot = Find(x);
  return Lerp(_line[spot.piece].y, _line[spot.piece + 1].y, spot.share);
}

Curve ArcTable::AtOneSpeed(float startX, float endX, int sampleInterval) const {
  const float start = ArcFromX(startX), end = ArcFromX(endX);
  if (end <= start || endX <= startX) return Curve::Line();

  std::vector<Curve::Key> keys{{0, 0}};
  for (size_t i = 0; i < _line.size(); i += static_cast<size_t>(std::max(sampleInterval, 1))) {
    if (_arcs[i] <= start || _arcs[i] >= end) continue;
    // For the line (0,0), (3,4), (6,4) the lengths are 0, 5 and 8, so half the width is reached at
    // 5 / 8 = 0.625 of the time.
    keys.push_back({(_arcs[i] - start) / (end - start), Clamp01((_line[i].x - startX) / (endX - startX))});
  }
  keys.push_back({1, 1});

  for (size_t i = 0; i < keys.size(); ++i) {
    const Curve::Key &before = keys[i > 0 ? i - 1 : 0], &after = keys[std::min(i + 1, keys.size() - 1)];
    // The slope between both neighbours; the first and last key use their only one.
    keys[i].in = keys[i].out = (after.value - before.value) / (after.time - before.time);
  }
  return Curve(std::move(keys));
}

}  // namespace gems
