/*
 * Converts between UTF-8 bytes and single code points, in both directions. Reading consumes bytes
 * from the front of the caller's view, so a loop that runs until the view is empty walks the whole
 * text; writing appends one to four bytes to a string.
 */
#include "platform/base/Utf8.h"

namespace gems {

// The text must not be empty, as its first byte is read unasked. At least that byte is taken, even
// from broken input.
char32_t TakeCharacter(std::string_view& text) {
  constexpr char32_t kReplacement = 0xFFFD;
  constexpr char32_t kSmallest[] = {0, 0x80, 0x800, 0x10000};  // by number of further bytes
  const auto first = static_cast<unsigned char>(text.front());
  text.remove_prefix(1);
  if (first < 0x80) return first;
  const size_t more = first >= 0xF0 ? 3 : first >= 0xE0 ? 2 : 1;
  if (first < 0xC0 || first > 0xF4) return kReplacement;
  char32_t character = first & (0x3Fu >> more);
  for (size_t i = 0; i < more; ++i) {
    // The byte that breaks a sequence stays in the text, so the next call can read it as a start
    // of its own.
    if (text.empty() || (static_cast<unsigned char>(text.front()) & 0xC0) != 0x80) return kReplacement;
    character = character << 6 | (static_cast<unsigned char>(text.front()) & 0x3F);
    text.remove_prefix(1);
  }
  const bool surrogate = character >= 0xD800 && character < 0xE000;
  return character < kSmallest[more] || character > 0x10FFFF || surrogate ? kReplacement : character;
}

void AppendCharacter(std::string& text, char32_t character) {
  const auto append = [&](char32_t byte) { text += static_cast<char>(byte); };
  const auto appendRest = [&](int shift) { append(0x80 | (character >> shift & 0x3F)); };
  if (character < 0x80) {
    append(character);
  } else if (character < 0x800) {
    append(0xC0 | character >> 6);
    appendRest(0);
  } else if (character < 0x10000) {
    append(0xE0 | character >> 12);
    appendRest(6);
    appendRest(0);
  } else {
    append(0xF0 | character >> 18);
    appendRest(12);
    appendRest(6);
    appendRest(0);
  }
}

}  // namespace gems
