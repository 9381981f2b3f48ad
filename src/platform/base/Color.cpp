/*
 * Turns a colour name or a "#" text into a Color, or into nothing when it is neither.
 */
#include "platform/base/Color.h"

#include <string>
#include <utility>

namespace gems {

std::optional<Color> Color::Parse(std::string_view text) {
  // Names must match exactly, in lower case.
  static constexpr std::pair<std::string_view, uint32_t> kNames[] = {
      {"white", 0xFFFFFF}, {"black", 0x000000},  {"red", 0xFF0000},    {"green", 0x008000},
      {"blue", 0x0000FF},  {"yellow", 0xFFEB04}, {"orange", 0xFFA500}, {"purple", 0x800080},
      {"grey", 0x808080},  {"gray", 0x808080},   {"cyan", 0x00FFFF},   {"lime", 0x00FF00}};
  for (const auto& [name, rgb] : kNames) {
    if (name == text) return Hex(rgb);
  }

  if (!text.starts_with('#')) return std::nullopt;
  std::string digits(text.substr(1));
  // Checked before std::stoul, which would throw on text without digits and stop quietly at a
  // stray letter.
  if (digits.find_first_not_of("0123456789abcdefABCDEF") != std::string::npos) return std::nullopt;
  if (digits.size() == 3 || digits.size() == 4) {
    std::string doubled;
    for (char digit : digits) doubled.append(2, digit);
    digits = doubled;
  }
  if (digits.size() == 6) digits += "FF";
  if (digits.size() != 8) return std::nullopt;
  const auto rgba = static_cast<uint32_t>(std::stoul(digits, nullptr, 16));
  // "#FA4" has become FFAA44FF by now: the upper 24 bits are the colour, the low byte 255 gives
  // alpha 1.
  return Hex(rgba >> 8, static_cast<float>(rgba & 255) / 255.0f);
}

}  // namespace gems
