/*
 * Converts text between UTF-8 and UTF-16 one character at a time, splitting characters from
 * 0x10000 up into two surrogates and joining such pairs on the way back.
 */
#include "foundation/util/Utf16.h"

#include "platform/base/Utf8.h"

namespace gems {

std::u16string ToUtf16(std::string_view text) {
  std::u16string units;
  units.reserve(text.size());
  while (!text.empty()) {
    const char32_t code = TakeCharacter(text);
    if (code < 0x10000) {
      units += static_cast<char16_t>(code);
    } else {
      // 0xD7C0 is 0xD800 less 0x10000 >> 10, so 0x1F600 gives 0xD83D here and 0xDE00 below.
      units += static_cast<char16_t>(0xD7C0 + (code >> 10));
      units += static_cast<char16_t>(0xDC00 + (code & 0x3FF));
    }
  }
  return units;
}

std::string ToUtf8(std::u16string_view text) {
  std::string bytes;
  bytes.reserve(text.size());
  for (size_t i = 0; i < text.size(); ++i) {
    char32_t code = text[i];
    // The length check lets a high surrogate at the very end fall through to 0xFFFD.
    if (IsHighSurrogate(code) && i + 1 < text.size() && IsLowSurrogate(text[i + 1])) {
      code = JoinSurrogates(code, text[++i]);
    } else if (IsHighSurrogate(code) || IsLowSurrogate(code)) {
      code = 0xFFFD;
    }
    AppendCharacter(bytes, code);
  }
  return bytes;
}

}  // namespace gems
