#pragma once

#include <cmath>
#include <concepts>
#include <cstdint>
#include <limits>

namespace gems {

// Arithmetic of amounts. Values come from configuration and saved data, so nothing here can overflow: a
// result that does not fit is the nearest number that does.

// Cuts the fraction off. Not-a-number gives 0.
template <std::integral Integer = int64_t, std::floating_point Real>
constexpr Integer ToInteger(Real value) {
  using Limits = std::numeric_limits<Integer>;
  // One more than the largest integer, which itself often has no exact floating-point form.
  constexpr Real end = static_cast<Real>(Limits::max() / 2 + 1) * 2;
  if (value != value) return 0;
  if (value >= end) return Limits::max();
  if (value <= static_cast<Real>(Limits::min())) return Limits::min();
  return static_cast<Integer>(value);
}

// Halves go to the even neighbour: 2.5 gives 2, 3.5 gives 4.
template <std::integral Integer = int64_t, std::floating_point Real>
Integer ToIntegerRounded(Real value) {
  return ToInteger<Integer>(std::nearbyint(value));
}

constexpr int64_t AddSaturated(int64_t a, int64_t b) {
  int64_t sum = 0;
  if (!__builtin_add_overflow(a, b, &sum)) return sum;
  return a > 0 ? INT64_MAX : INT64_MIN;
}

constexpr int64_t SubtractSaturated(int64_t a, int64_t b) {
  int64_t difference = 0;
  if (!__builtin_sub_overflow(a, b, &difference)) return difference;
  return a >= 0 ? INT64_MAX : INT64_MIN;
}

constexpr int64_t MultiplySaturated(int64_t a, int64_t b) {
  int64_t product = 0;
  if (!__builtin_mul_overflow(a, b, &product)) return product;
  return (a > 0) == (b > 0) ? INT64_MAX : INT64_MIN;
}

// Amount times multiplier. The product is a float before it is rounded: 1000 x 1.15 is 1150, where a double
// would hold 1149.99998. Above 16,777,216 a float no longer tells neighbouring amounts apart, so not even
// multiplier 1 gives every amount back unchanged.
inline float Times(int64_t amount, float multiplier) {
  const float product = static_cast<float>(amount) * multiplier, whole = std::nearbyint(product);
  // 2.34 is held as 2.3399999, so 100 times it lies right beside 234, and would be cut off to 233.
  return std::nextafter(product, whole) == whole ? whole : product;
}

// Halves go to the even neighbour.
inline int64_t TimesRounded(int64_t amount, float multiplier) {
  return ToIntegerRounded(Times(amount, multiplier));
}
inline int64_t TimesTruncated(int64_t amount, float multiplier) {
  return ToInteger(Times(amount, multiplier));
}
inline int64_t TimesRoundedUp(int64_t amount, float multiplier) {
  return ToInteger(std::ceil(Times(amount, multiplier)));
}

// A multiplier as it is written, cut to hundredths, for games that pay exactly that.
inline float InHundredths(float multiplier) { return std::floor(Times(100, multiplier)) / 100; }

}  // namespace gems
