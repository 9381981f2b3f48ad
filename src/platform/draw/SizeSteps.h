#pragma once

#include <array>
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
    const int key = static_cast<int>(std::lround(std::log2(scale) * kFineness));
    Seen& seen = _seen[static_cast<size_t>(key) % _seen.size()];
    if (seen.key != key || _frame - seen.last > 1) seen = {key, _frame, _frame};
    seen.last = _frame;
    if (seen.last - seen.since >= kStays) return std::exp2(float(key) / kFineness);
    if (scale <= 1.2f) return 1;
    return std::exp2(std::ceil(std::log2(scale) * 2) / 2);
  }

 private:
  static constexpr float kFineness = 256;
  static constexpr uint32_t kStays = 10;  // frames
  struct Seen {
    int key = 0;
    uint32_t since = 0, last = 0;
  };
  std::array<Seen, 64> _seen;
  uint32_t _frame = 2;
};

}  // namespace gems
