#pragma once

#include <array>
#include <bit>
#include <cmath>
#include <cstdint>

namespace gems {

// Decides at which scale to make the pixels of something that may be in the middle of a tween. While the
// scale changes, a few fixed sizes serve; when it has stayed for a moment, the exact one is worth making.
class SizeSteps {
 public:
  void NextFrame() { ++_frame; }

  float For(float scale) {
    if (std::abs(scale - 1) < 0.002f || scale <= 0) return 1;
    // The leading bits of a number: scales that differ by less than half a percent count as the same.
    const uint32_t key = std::bit_cast<uint32_t>(scale) >> 15;
    Seen& seen = _seen[key % _seen.size()];
    if (seen.key != key || _frame - seen.last > 1) seen = {key, scale, _frame, _frame};
    seen.last = _frame;
    if (seen.last - seen.since >= kStays) return seen.scale;
    if (scale <= 1.2f) return 1;
    return std::exp2(std::ceil(std::log2(scale) * 2) / 2);
  }

 private:
  static constexpr uint32_t kStays = 10;  // frames
  struct Seen {
    uint32_t key = 0;
    float scale = 1;
    uint32_t since = 0, last = 0;
  };
  std::array<Seen, 64> _seen;
  uint32_t _frame = 2;
};

}  // namespace gems
