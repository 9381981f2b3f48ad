#pragma once

#include <string>
#include <string_view>

namespace gems {

// Texts are UTF-8. Where lengths and positions matter they are counted in UTF-16 units, so most characters
// are 1 long and an emoji is 2. What is invalid on the one side becomes a replacement character on the other.
std::u16string ToUtf16(std::string_view text);
std::string ToUtf8(std::u16string_view text);

constexpr bool IsHighSurrogate(char32_t unit) { return unit >= 0xD800 && unit < 0xDC00; }
constexpr bool IsLowSurrogate(char32_t unit) { return unit >= 0xDC00 && unit < 0xE000; }
constexpr char32_t JoinSurrogates(char32_t high, char32_t low) {
  return 0x10000 + ((high - 0xD800) << 10) + (low - 0xDC00);
}

}  // namespace gems
