/*
 * Filters names character by character. What is typed is cut down to ASCII letters, digits, '_'
 * and '-'; what the cloud sends may be in any script and loses the part from the first '#' on,
 * characters that can't be seen, and whatever follows the fiftieth.
 */
#include "features/leaderboard/DisplayName.h"

#include <algorithm>
#include <initializer_list>

#include "foundation/util/StringUtils.h"
#include "platform/base/Utf8.h"

namespace gems {
namespace {

bool IsAnyOf(char32_t character, std::initializer_list<UnicodeCategory> categories) {
  std::string text;
  AppendCharacter(text, character);
  return std::ranges::any_of(
      categories, [&](UnicodeCategory category) { return StringUtils::RatioByCategory(text, category) > 0; });
}

bool IsPlain(char c) {
  return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || (c >= '0' && c <= '9') || c == '_' || c == '-';
}

}  // namespace

bool DisplayName::CanHold(char32_t character) {
  using enum UnicodeCategory;
  return !IsAnyOf(character, {Surrogate, ModifierSymbol, OtherSymbol});
}

std::string DisplayName::Cleaned(std::string_view typed) {
  std::string name = StringUtils::RemoveWhiteSpaces(typed);
  StringUtils::TrimEnd(name, ' ');
  // Has to come before the erase, which would drop the spaces.
  std::ranges::replace(name, ' ', '_');
  // Goes byte by byte. The bytes of a longer UTF-8 character are all outside the plain ranges, so
  // "Zoë" becomes "Zo".
  std::erase_if(name, [](char c) { return !IsPlain(c); });
  return name;
}

std::string DisplayName::Shown(std::string_view fromCloud) {
  constexpr int kMost = 50;
  using enum UnicodeCategory;
  std::string shown;
  std::string_view rest = fromCloud.substr(0, fromCloud.find('#'));
  // Counts what is read, not what is kept, so unseen characters use up the fifty too.
  for (int i = 0; i < kMost && !rest.empty(); ++i) {
    const char32_t character = TakeCharacter(rest);
    if (!IsAnyOf(character, {Control, Format, LineSeparator, ParagraphSeparator}))
      AppendCharacter(shown, character);
  }
  return shown;
}

}  // namespace gems
