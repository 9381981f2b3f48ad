#pragma once

#include <algorithm>
#include <chrono>
#include <cmath>

namespace gems {

// All waits and animations take Seconds, so 0.2s, 500ms and 3s can be written as they are.
using Seconds = std::chrono::duration<float>;
using namespace std::chrono_literals;

// A float's 0.2 is a little more than a fifth of a second, and twelve frames of a sixtieth must get there.
inline double ExactSeconds(Seconds time) {
  return std::round(std::max(0.0, double{time.count()}) * 1e6) / 1e6;
}
// Sums of frames may fall short of a time by less than this.
inline constexpr double kHair = 1e-9;

}  // namespace gems
