#pragma once

#include <array>
#include <cmath>
#include <concepts>
#include <cstdint>
#include <limits>
#include <string>

namespace gems {

// A small, fast generator (xoshiro256**). It also feeds the standard algorithms: std::ranges::shuffle(cards,
// random). Chances of the games and shuffles come from here; keys and salts never do.
class Random {
 public:
  using result_type = uint64_t;

  // What everybody uses who needs no generator of their own; for the main thread only. Tests and replayed
  // sessions call Seed on it, so a new generator that should follow them starts from a number of this one:
  // Random own(Random::Default()());
  static Random& Default();

  // Starts somewhere else on every run.
  Random();
  explicit Random(uint64_t seed) { Seed(seed); }
  void Seed(uint64_t seed);

  // At least 0 and below 1.
  double Fraction() { return static_cast<double>((*this)() >> 11) * 0x1p-53; }

  // Both ends can come up.
  float Between(float first, float last) {
    constexpr float kSteps = (1 << 24) - 1;
    return std::lerp(first, last, static_cast<float>((*this)() >> 40) / kSteps);
  }

  // A whole number from `first` up to, not including, `end`. An empty range gives `first`.
  template <std::integral Int>
  Int Whole(Int first, Int end) {
    if (end <= first) return first;
    const auto count = static_cast<uint64_t>(end) - static_cast<uint64_t>(first);
    return static_cast<Int>(static_cast<uint64_t>(first) + Below(count));
  }

  // A random identifier (version 4): 32 lower-case hexadecimal digits.
  std::string Guid();

  uint64_t operator()();
  static constexpr uint64_t min() { return 0; }
  static constexpr uint64_t max() { return std::numeric_limits<uint64_t>::max(); }

 private:
  uint64_t Below(uint64_t count);

  std::array<uint64_t, 4> _state;
};

}  // namespace gems
