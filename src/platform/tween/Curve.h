#pragma once

#include <vector>

#include "platform/base/Math.h"

namespace gems {

// A free curve through keys. Between two of them it is a cubic that leaves the first with its `out` slope and
// arrives at the second with its `in` slope; before the first and after the last it stays level.
//
// Payouts are read from such curves: there is nothing in here that another processor could round otherwise.
class Curve {
 public:
  struct Key {
    float time = 0, value = 0;
    float in = 0, out = 0;
  };

  explicit Curve(std::vector<Key> keys);
  // Straight from point to point.
  static Curve Straight(const std::vector<Vec2>& points);
  // From (0, 0) to (1, 1).
  static Curve Line() { return Straight({{0, 0}, {1, 1}}); }
  static Curve SlowAtBothEnds() { return Curve({{0, 0}, {1, 1}}); }

  float At(float time) const;
  const std::vector<Key>& keys() const { return _keys; }

 private:
  std::vector<Key> _keys;
};

}  // namespace gems
