#pragma once

#include <cstdint>
#include <optional>
#include <string_view>

#include "platform/base/Math.h"

namespace gems {

// Straight (not premultiplied) alpha, channels from 0 to 1.
struct Color {
  float r = 1, g = 1, b = 1, a = 1;

  // Hex(0xFFA63F) is the way colours are written in the theme.
  static constexpr Color Hex(uint32_t rgb, float alpha = 1) {
    return {static_cast<float>(rgb >> 16 & 255) / 255.0f, static_cast<float>(rgb >> 8 & 255) / 255.0f,
            static_cast<float>(rgb & 255) / 255.0f, alpha};
  }
  // Texts and records say "#FFA63F", "#FA4", either with two or one more digit for alpha, or a plain name.
  static std::optional<Color> Parse(std::string_view text);
  static constexpr Color White() { return {}; }
  static constexpr Color Black() { return {0, 0, 0, 1}; }
  static constexpr Color Clear() { return {1, 1, 1, 0}; }

  constexpr Color WithAlpha(float alpha) const { return {r, g, b, alpha}; }
  constexpr Color operator*(Color o) const { return {r * o.r, g * o.g, b * o.b, a * o.a}; }
  constexpr bool operator==(const Color&) const = default;
};

constexpr Color Mix(Color a, Color b, float t) {
  return {a.r + (b.r - a.r) * t, a.g + (b.g - a.g) * t, a.b + (b.b - a.b) * t, a.a + (b.a - a.a) * t};
}

}  // namespace gems
