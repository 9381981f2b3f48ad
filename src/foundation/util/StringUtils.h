#pragma once

#include <concepts>
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "platform/data/EnumNames.h"
#include "platform/data/Format.h"
#include "platform/data/Json.h"
#include "platform/objects/Object.h"

namespace gems {

class Text;
struct TextStyle;

enum class StringComparison : uint8_t { Ordinal, OrdinalIgnoreCase };

// In the order of their two-letter names: Cc, Cf, Cn, ...
enum class UnicodeCategory : uint8_t {
  Control,
  Format,
  Unassigned,
  PrivateUse,
  Surrogate,
  LowercaseLetter,
  ModifierLetter,
  OtherLetter,
  TitlecaseLetter,
  UppercaseLetter,
  SpacingMark,
  EnclosingMark,
  NonSpacingMark,
  DecimalNumber,
  LetterNumber,
  OtherNumber,
  ConnectorPunctuation,
  DashPunctuation,
  ClosePunctuation,
  FinalPunctuation,
  InitialPunctuation,
  OtherPunctuation,
  OpenPunctuation,
  CurrencySymbol,
  ModifierSymbol,
  MathSymbol,
  OtherSymbol,
  LineSeparator,
  ParagraphSeparator,
  SpaceSeparator,
};

// Lengths and positions are counted in UTF-16 units, see Utf16.h. No result ends in half a character.
namespace StringUtils {

// Numbers

// "1.234.567": amounts have the same separators in every language.
std::string ToDotNumber(double number);
template <std::integral Integer>
std::string ToDotNumber(Integer number, bool addDollarSign = false) {
  return (addDollarSign ? "$" : "") + FormatNumber(number, "#,0", kAmountStyle);
}
// At least `digits` digits, and never fewer characters than the plain number has: -5 with 3 is "-005".
std::string WithLeadingZeros(int source, int digits);
// Empty for 0 and less.
std::string ToRomanNumeral(int number);
// Fills the format with the whole seconds as {0} and the hundredths as {1}, which can then look different.
std::string RichTimeText(float time, std::string_view format);
// "$" for "USD"; a currency without a known symbol keeps its code.
std::string ToCurrencySymbol(std::string_view currencyCode);

// Versions: "1.10" is above "1.9"

// One number for up to four parts of 0 to 65535 each.
uint64_t ToVersionCode(std::string_view versionText);
bool NeedsUpdate(std::string_view current, std::string_view latest);
// Compares any number of parts.
bool IsBiggerVersion(std::string_view currentVersion, std::string_view checkVersion, char splitChar);

// Lines

// Breaks at white space; only a word that is longer than a whole line is cut.
std::vector<std::string> WrapText(std::string_view str, int maxLength);
std::string WrapTextStr(std::string_view str, int maxLength);
std::string GetLine(std::string_view str, int maxLength);

// The same by the width at which a style shows the text.
std::vector<std::string> WrapText(std::string_view str, float maxAdvance, const TextStyle& style);
std::string WrapTextStr(std::string_view str, float maxAdvance, const TextStyle& style);
std::string GetLine(std::string_view input, float maxAdvance, const TextStyle& style);
float HorizontalAdvance(std::string_view input, const TextStyle& style, int quantity = 1);
// What each UTF-16 unit adds to the width; a space counts with the letter that follows it.
std::vector<float> AdvancesByCharacter(std::string_view input, const TextStyle& style);
// The character of each UTF-16 unit; one that takes two is 0 at the first and itself at the second.
std::vector<uint32_t> ToUint(std::string_view input);

// Upper and lower case

template <typename Enum>
std::string ToLowerEnglish(Enum value);
std::string ToLower(std::string_view text);
// "Level2Up" gives "level_2up", "MAXValue" gives "max_value".
std::string ToSnakeCase(std::string_view input);
// The first letter large, all others small.
std::string UppercaseFirst(std::string_view s);
std::string UppercaseIndexed(std::string_view source, int upperIndex);
std::string UppercaseWords(std::string_view s);

// Parts of a text

std::string GetLastChars(std::string_view source, int tailLength);
std::string TruncateLongString(std::string_view str, int maxLength);
void TrimEnd(std::string& builder, char letter);
// Every run of white space becomes one space, and none is left in front.
std::string RemoveWhiteSpaces(std::string_view text);
// Drops emoji and other rare characters, which not every font has.
std::string RemoveNonAsciiText(std::string_view text);

bool Contains(std::string_view str, std::string_view substring, StringComparison comparison);
// Matches don't overlap.
std::vector<int> AllIndexOf(std::string_view text, std::string_view str, StringComparison comparison);
// Looks at square brackets only.
bool IsBracketsBalanced(std::string_view input);
float RatioByCategory(std::string_view text, UnicodeCategory category);

// Other forms of a text

std::string ConvertStringToPassword(std::string_view text);
std::string GetRandomString(int count);
// Turns "\u00e9" into the character it stands for.
std::string DecodeEncodedNonAsciiCharacters(std::string_view value);
// The UTF-16 units, low byte first.
std::string ToHexString(std::string_view str);
std::string FromHexString(std::string_view hexString);
// 64 upper-case digits; empty for an empty text.
std::string ToSha256Hash(std::string_view text);
// "{name=value,other=2}"
std::string DictionaryToString(const Json::Object& dic);

// Labels

// For templates that have a label for text with tags, one without, or both: only the first of them is shown.
void TextSetter(const Ref<Text>& richText, const Ref<Text>& plainText);
// An empty text changes nothing.
void SetTextNewsFeed(const Ref<Text>& plainText, const Ref<Text>& richText, std::string_view text);

template <typename Enum>
std::string ToLowerEnglish(Enum value) {
  const std::string_view name = NameOf(value);
  return name.empty() ? std::to_string(static_cast<int64_t>(value)) : ToLower(name);
}

}  // namespace StringUtils
}  // namespace gems
