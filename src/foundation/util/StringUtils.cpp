/*
 * Formats, compares, wraps, recases and encodes text. Where characters matter, the UTF-8 input is
 * turned into UTF-16, worked on and turned back, so lengths and positions count UTF-16 units and
 * an emoji outside the basic plane counts as two. DividesCharacter lets the functions that cut
 * text keep such pairs whole. Wrapping runs through Wrap, which splits paragraphs and asks one of
 * two FirstLine functions, by length or by drawn width, for each line. The locale and the regular
 * expressions are built at first use and then kept.
 */
#include "foundation/util/StringUtils.h"

#include <fmt/format.h>
#include <fmt/ranges.h>
#include <hb.h>
#include <openssl/evp.h>
#include <wctype.h>

#include <algorithm>
#include <array>
#include <charconv>
#include <functional>
#include <regex>
#include <stdexcept>

#include "foundation/util/CurrencySymbols.h"
#include "foundation/util/Utf16.h"
#include "platform/base/Random.h"
#include "platform/canvas/Text.h"

namespace gems::StringUtils {
namespace {

// The cast needs both enumerations to be numbered alike; the assertion checks this at one value.
UnicodeCategory CategoryOf(char16_t unit) {
  static_assert(static_cast<int>(UnicodeCategory::SpaceSeparator) ==
                HB_UNICODE_GENERAL_CATEGORY_SPACE_SEPARATOR);
  return static_cast<UnicodeCategory>(hb_unicode_general_category(hb_unicode_funcs_get_default(), unit));
}

bool IsWhiteSpace(char16_t unit) {
  const bool isControl = (unit >= u'\t' && unit <= u'\r') || unit == 0x85;
  // Relies on the line, paragraph and space separators being the last categories in the numbering.
  // Tabs and line breaks are in the control category, hence the separate test. A no-break space
  // counts as white space too.
  return isControl || CategoryOf(unit) >= UnicodeCategory::LineSeparator;
}

// Letter case of all languages, whatever the process's locale is.
locale_t Letters() {
  // newlocale gives null where the system lacks this locale; the "C" locale then steps in, so that
  // the case functions still get a valid one.
  static const locale_t all = newlocale(LC_CTYPE_MASK, "C.UTF-8", nullptr);
  static const locale_t letters = all ? all : newlocale(LC_CTYPE_MASK, "C", nullptr);
  return letters;
}
// Maps one unit to one unit, so a text keeps its length and its positions when its case changes.
char16_t Upper(char16_t unit) { return static_cast<char16_t>(towupper_l(unit, Letters())); }
char16_t Lower(char16_t unit) { return static_cast<char16_t>(towlower_l(unit, Letters())); }

std::u16string_view TrimmedEnd(std::u16string_view text) {
  while (!text.empty() && IsWhiteSpace(text.back())) text.remove_suffix(1);
  return text;
}
std::u16string_view Trimmed(std::u16string_view text) {
  while (!text.empty() && IsWhiteSpace(text.front())) text.remove_prefix(1);
  return TrimmedEnd(text);
}

// True when a cut at `position` would separate the two halves of a surrogate pair. The start and
// the end of the text divide nothing.
bool DividesCharacter(std::u16string_view text, size_t position) {
  return position > 0 && position < text.size() && IsHighSurrogate(text[position - 1]) &&
         IsLowSurrogate(text[position]);
}

std::u16string_view FirstChars(std::u16string_view text, int length) {
  size_t end = std::min(text.size(), static_cast<size_t>(std::max(length, 0)));
  // Steps back rather than keep half a pair, so the result may be one unit shorter than asked, and
  // is empty for length 1 before an emoji.
  if (DividesCharacter(text, end)) --end;
  return text.substr(0, end);
}

std::u16string_view FirstLine(std::u16string_view text, int maxLength) {
  if (std::ssize(text) <= maxLength) return text;
  // Starts at the unit just behind a full line, since a space there is a good place to break:
  // "hello world" with 5 gives "hello". The index exists because the text is longer than
  // `maxLength`.
  for (int i = std::max(maxLength, 0); i >= 0; --i) {
    if (IsWhiteSpace(text[i])) return TrimmedEnd(text.substr(0, static_cast<size_t>(i)));
  }
  return FirstChars(text, maxLength);
}

std::u16string_view FirstLine(std::u16string_view text, float maxAdvance, const TextStyle& style) {
  // Measures the whole beginning of the text each time instead of adding up single characters,
  // whose widths may depend on their neighbours.
  const auto width = [&](size_t end) { return TextWidth(ToUtf8(text.substr(0, end)), style); };
  if (width(text.size()) <= maxAdvance) return text;
  // Goes backwards, so the first break that fits gives the longest line.
  for (size_t i = text.size(); i-- > 0;) {
    if (IsWhiteSpace(text[i]) && width(i) <= maxAdvance) return TrimmedEnd(text.substr(0, i));
  }
  // Reached when no break fits, as with one long word, which is then cut between characters. If
  // even one is too wide, the length passed on is -1 and the line is empty; Wrap deals with that.
  int length = 0;
  while (length < std::ssize(text) && width(static_cast<size_t>(length) + 1) < maxAdvance) ++length;
  return FirstChars(text, length - 1);  // stays a character away from the edge
}

std::vector<std::string_view> Split(std::string_view text, char splitter) {
  std::vector<std::string_view> parts;
  for (size_t start = 0;;) {
    const size_t end = text.find(splitter, start);
    // Empty parts are kept: "1..2" gives three, and an empty text gives one. Without a further
    // splitter the count is larger than what is left, and substr stops at the end.
    parts.push_back(text.substr(start, end - start));
    if (end == std::string_view::npos) return parts;
    start = end + 1;
  }
}

// At least one character goes on a line, however narrow it is.
template <typename TakeLine>
std::vector<std::string> Wrap(std::string_view str, const TakeLine& firstLine) {
  std::vector<std::string> lines;
  if (str.empty()) return lines;
  for (std::string_view paragraph : Split(str, '\n')) {
    const std::u16string text = ToUtf16(paragraph);
    std::u16string_view rest = Trimmed(text);
    // The body runs once even for an empty paragraph, so a blank line between two others is kept
    // as an empty line.
    do {
      std::u16string_view line = firstLine(rest);
      // Without this an empty line would take nothing off `rest` and the loop would not end. A
      // surrogate pair is taken as two units.
      if (line.empty()) line = rest.substr(0, DividesCharacter(rest, 1) ? 2 : 1);
      lines.push_back(ToUtf8(line));
      rest = Trimmed(rest.substr(line.size()));
    } while (!rest.empty());
  }
  return lines;
}

// Accepts a number only when it uses up the whole text, so "1a", "" and " 1" fail, as do values
// too large for the type and, for unsigned types, "-1".
template <typename Number>
bool ParseWhole(std::string_view text, Number& number) {
  const char* end = text.data() + text.size();
  const auto [rest, error] = std::from_chars(text.data(), end, number);
  return error == std::errc{} && rest == end;
}

// Both sides of a comparison must go through here with the same `comparison`, or one would be in
// capitals and the other not.
std::u16string Comparable(std::string_view text, StringComparison comparison) {
  std::u16string units = ToUtf16(text);
  if (comparison == StringComparison::OrdinalIgnoreCase) std::ranges::transform(units, units.begin(), Upper);
  return units;
}

// Takes bare digits in either case; an empty text, a sign or a "0x" in front throws.
uint16_t ParseHex(std::string_view digits) {
  uint16_t number = 0;
  const char* end = digits.data() + digits.size();
  const auto [rest, error] = std::from_chars(digits.data(), end, number, 16);
  if (error != std::errc{} || rest != end) {
    throw std::invalid_argument(fmt::format("\"{}\" is no hexadecimal number.", digits));
  }
  return number;
}

}  // namespace

std::string ToDotNumber(double number) { return FormatNumber(number, "#,0", kAmountStyle); }

std::string WithLeadingZeros(int source, int digits) {
  const int length = std::max(digits, static_cast<int>(fmt::formatted_size("{}", source)));
  // The sign is written apart, so the zeros come after it: -5 with three digits is "-005". The
  // wider type is needed because the smallest int has no positive counterpart.
  return fmt::format("{}{:0{}}", source < 0 ? "-" : "", std::abs(int64_t{source}), length);
}

std::string ToRomanNumeral(int number) {
  // The order from large to small and the pairs such as 900 and 4 make plain subtraction enough:
  // 1994 gives M, CM, XC, IV. Zero and negative numbers give an empty text.
  static constexpr std::pair<int, std::string_view> kNumerals[] = {
      {1000, "M"}, {900, "CM"}, {500, "D"}, {400, "CD"}, {100, "C"}, {90, "XC"}, {50, "L"},
      {40, "XL"},  {10, "X"},   {9, "IX"},  {5, "V"},    {4, "IV"},  {1, "I"}};
  std::string text;
  for (const auto& [value, numeral] : kNumerals) {
    for (; number >= value; number -= value) text += numeral;
  }
  return text;
}

std::string RichTimeText(float time, std::string_view format) {
  // Two decimals are forced so that there are two parts to hand over: 12.5 becomes "12.50", and
  // the format gets "12" and "50".
  const std::string text = FormatNumber(time, "0.00");
  const size_t point = text.find('.');
  return Format(format, text.substr(0, point), text.substr(point + 1));
}

std::string ToCurrencySymbol(std::string_view currencyCode) {
  std::string code(currencyCode);
  std::ranges::transform(code, code.begin(), Upper);
  const auto* found = std::ranges::find(kCurrencySymbols, code, &CurrencySymbol::code);
  // An unknown code comes back as it was passed in, not in capitals.
  return std::string(found == std::end(kCurrencySymbols) ? currencyCode : found->symbol);
}

uint64_t ToVersionCode(std::string_view versionText) {
  if (Trimmed(ToUtf16(versionText)).empty()) {
    throw std::invalid_argument("Version string is null or empty (versionText)");
  }
  const auto parts = Split(versionText, '.');
  constexpr size_t kMaxParts = 4;
  if (parts.size() > kMaxParts) throw std::invalid_argument("Maximum of four numeric components supported.");

  uint64_t code = 0;
  for (size_t i = 0; i < kMaxParts; ++i) {
    uint16_t number = 0;
    if (i < parts.size() && !ParseWhole(parts[i], number)) {
      throw std::invalid_argument(
          fmt::format("Segment '{}' is not a valid non-negative integer (0-65535).", parts[i]));
    }
    code = code << 16 | number;
  }
  return code;
}

// Compares numbers, so "1.9" is older than "1.10". Either text throws if it is blank, malformed or
// has more than four parts.
bool NeedsUpdate(std::string_view current, std::string_view latest) {
  return ToVersionCode(current) < ToVersionCode(latest);
}

// Tells whether `checkVersion` is the bigger one. Unlike ToVersionCode it takes any number of
// parts, each up to 32 bits.
bool IsBiggerVersion(std::string_view currentVersion, std::string_view checkVersion, char splitChar) {
  const auto numbers = [&](std::string_view version) {
    std::vector<uint32_t> parts;
    for (std::string_view part : Split(version, splitChar)) {
      // The new element is added first and then filled in through the reference.
      if (!ParseWhole(part, parts.emplace_back())) {
        throw std::invalid_argument(fmt::format("\"{}\" is no version.", version));
      }
    }
    while (!parts.empty() && parts.back() == 0) parts.pop_back();  // "1.0" is "1"
    return parts;
  };
  // Vectors compare part by part, and a beginning of the other counts as smaller: 1.2 < 1.2.1 <
  // 1.10.
  return numbers(currentVersion) < numbers(checkVersion);
}

std::vector<std::string> WrapText(std::string_view str, int maxLength) {
  if (maxLength <= 0) return {};
  return Wrap(str, [&](std::u16string_view text) { return FirstLine(text, maxLength); });
}

std::string WrapTextStr(std::string_view str, int maxLength) {
  return fmt::format("{}", fmt::join(WrapText(str, maxLength), "\n"));
}

std::string GetLine(std::string_view str, int maxLength) {
  return ToUtf8(FirstLine(ToUtf16(str), maxLength));
}

std::vector<std::string> WrapText(std::string_view str, float maxAdvance, const TextStyle& style) {
  return Wrap(str, [&](std::u16string_view text) { return FirstLine(text, maxAdvance, style); });
}

std::string WrapTextStr(std::string_view str, float maxAdvance, const TextStyle& style) {
  return fmt::format("{}", fmt::join(WrapText(str, maxAdvance, style), "\n"));
}

std::string GetLine(std::string_view input, float maxAdvance, const TextStyle& style) {
  return ToUtf8(FirstLine(ToUtf16(input), maxAdvance, style));
}

float HorizontalAdvance(std::string_view input, const TextStyle& style, int quantity) {
  return TextWidth(input, style) * static_cast<float>(quantity);
}

std::vector<float> AdvancesByCharacter(std::string_view input, const TextStyle& style) {
  const std::u16string text = ToUtf16(input);
  std::vector<float> advances;
  float width = 0;
  for (size_t end = 1; end <= text.size(); ++end) {
    const float before = width;
    // Half a pair can't be measured, so the first half gets 0 and the second the width of the
    // whole character. The list thus has one entry for each UTF-16 unit, and its sum is the width
    // of the text.
    if (!DividesCharacter(text, end))
      width = TextWidth(ToUtf8(std::u16string_view(text).substr(0, end)), style);
    advances.push_back(width - before);
  }
  return advances;
}

std::vector<uint32_t> ToUint(std::string_view input) {
  std::vector<uint32_t> codes;
  char32_t high = 0;
  for (char32_t unit : ToUtf16(input)) {
    // Keeps one entry for each unit, so indexes match the UTF-16 text: U+1F600 gives 0 and then
    // 0x1F600, joined from the unit remembered in `high`.
    codes.push_back(IsHighSurrogate(unit) ? 0 : IsLowSurrogate(unit) ? JoinSurrogates(high, unit) : unit);
    high = unit;
  }
  return codes;
}

std::string ToLower(std::string_view text) {
  std::u16string units = ToUtf16(text);
  std::ranges::transform(units, units.begin(), Lower);
  return ToUtf8(units);
}

std::string ToSnakeCase(std::string_view input) {
  static const std::regex wordEnd("([a-z])([A-Z0-9])|([0-9])([A-Z])");
  static const std::regex capitalsEnd("([A-Z]+)([A-Z][a-z0-9])");
  // One alternative matches at a time and the groups of the other are empty, so one replacement
  // serves both. "parseHTMLPage" becomes "parse_HTMLPage" here, and the second expression splits
  // it into "parse_HTML_Page" before it is lowered.
  const std::string words = std::regex_replace(std::string(input), wordEnd, "$1$3_$2$4");
  // Names in use have their leading underscores doubled; changing that would rename them.
  const std::string_view prefix = input.substr(0, input.find_first_not_of('_'));
  return std::string(prefix) + ToLower(std::regex_replace(words, capitalsEnd, "$1_$2"));
}

std::string UppercaseFirst(std::string_view s) { return UppercaseIndexed(ToLower(s), 0); }

std::string UppercaseIndexed(std::string_view source, int upperIndex) {
  std::u16string units = ToUtf16(source);
  // An index outside the text changes nothing.
  if (upperIndex < 0 || upperIndex >= std::ssize(units)) return std::string(source);
  char16_t& letter = units[upperIndex];
  letter = Upper(letter);
  return ToUtf8(units);
}

std::string UppercaseWords(std::string_view s) {
  std::u16string units = ToUtf16(s);
  // Begins as a space so that the first letter counts as the start of a word. Other separators
  // start none: "new-york CITY" becomes "New-york City".
  char16_t previous = u' ';
  for (char16_t& unit : units) {
    unit = previous == u' ' ? Upper(unit) : Lower(unit);
    previous = unit;
  }
  return ToUtf8(units);
}

std::string GetLastChars(std::string_view source, int tailLength) {
  const std::u16string units = ToUtf16(source);
  size_t start = units.size() - std::min(units.size(), static_cast<size_t>(std::max(tailLength, 0)));
  // Moves forward past the second half of a pair, so the tail may be one unit shorter than asked,
  // but not longer.
  if (DividesCharacter(units, start)) ++start;
  return ToUtf8(std::u16string_view(units).substr(start));
}

std::string TruncateLongString(std::string_view str, int maxLength) {
  return ToUtf8(FirstChars(ToUtf16(str), maxLength));
}

void TrimEnd(std::string& builder, char letter) {
  // Takes off one letter at most: "a,," becomes "a,".
  if (builder.ends_with(letter)) builder.pop_back();
}

std::string RemoveWhiteSpaces(std::string_view text) {
  std::u16string kept;
  for (char16_t unit : ToUtf16(text)) {
    if (!IsWhiteSpace(unit)) {
      kept += unit;
    } else if (!kept.empty() && kept.back() != u' ') {
      kept += u' ';
    }
  }
  return ToUtf8(kept);
}

std::string RemoveNonAsciiText(std::string_view text) {
  std::u16string units = ToUtf16(text);
  // Takes out what UTF-16 stores as surrogates, such as many emoji; letters like "é" stay.
  std::erase_if(units, [](char16_t unit) { return IsHighSurrogate(unit) || IsLowSurrogate(unit); });
  return ToUtf8(units);
}

bool Contains(std::string_view str, std::string_view substring, StringComparison comparison) {
  return Comparable(str, comparison).find(Comparable(substring, comparison)) != std::u16string::npos;
}

std::vector<int> AllIndexOf(std::string_view text, std::string_view str, StringComparison comparison) {
  std::vector<int> positions;
  const std::u16string units = Comparable(text, comparison), wanted = Comparable(str, comparison);
  // An empty text would be found at the same place again and again, and the loop would not end.
  if (wanted.empty()) return positions;
  // Goes on behind each match, so matches don't overlap: "aa" in "aaaa" is found at 0 and 2.
  for (size_t at = units.find(wanted); at != units.npos; at = units.find(wanted, at + wanted.size())) {
    positions.push_back(static_cast<int>(at));
  }
  return positions;
}

bool IsBracketsBalanced(std::string_view input) {
  int open = 0;
  for (char letter : input) {
    if (letter == '[') ++open;
    // A closing bracket without an open one fails at once; counting alone would let "][" pass.
    if (letter == ']' && --open < 0) return false;
  }
  return open == 0;
}

float RatioByCategory(std::string_view text, UnicodeCategory category) {
  const std::u16string units = ToUtf16(text);
  return static_cast<float>(std::ranges::count(units, category, CategoryOf)) /
         static_cast<float>(units.size());
}

std::string ConvertStringToPassword(std::string_view text) { return std::string(ToUtf16(text).size(), '*'); }

std::string GetRandomString(int count) {
  constexpr std::string_view kAlphabet = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789";
  std::string text(static_cast<size_t>(std::max(count, 0)), ' ');
  for (char& letter : text) letter = kAlphabet[Random::Default().Whole<size_t>(0, kAlphabet.size())];
  return text;
}

std::string DecodeEncodedNonAsciiCharacters(std::string_view value) {
  static const std::regex code(R"(\\u([a-zA-Z0-9]{4}))");
  std::u16string decoded;
  // The matches point into this copy, so it has to outlive the loop.
  const std::string text(value);
  auto plainStart = text.begin();
  for (std::sregex_iterator match(text.begin(), text.end(), code), end; match != end; ++match) {
    decoded += ToUtf16({plainStart, (*match)[0].first});
    decoded += static_cast<char16_t>(ParseHex({(*match)[1].first, (*match)[1].second}));
    plainStart = (*match)[0].second;
  }
  return ToUtf8(decoded + ToUtf16({plainStart, text.end()}));
}

// Writes each UTF-16 unit as four digits, low byte first: "A" becomes "4100". FromHexString reads
// the same order.
std::string ToHexString(std::string_view str) {
  std::string digits;
  for (char16_t unit : ToUtf16(str))
    fmt::format_to(std::back_inserter(digits), "{:02X}{:02X}", unit & 0xFF, unit >> 8);
  return digits;
}

std::string FromHexString(std::string_view hexString) {
  std::u16string units;
  // Fewer than four digits left at the end are ignored.
  for (; hexString.size() >= 4; hexString.remove_prefix(4)) {
    units += static_cast<char16_t>(ParseHex(hexString.substr(0, 2)) | ParseHex(hexString.substr(2, 2)) << 8);
  }
  return ToUtf8(units);
}

// Hashes the UTF-8 bytes and gives 64 capital hexadecimal digits. An empty text gives an empty
// result, not the hash of nothing.
std::string ToSha256Hash(std::string_view text) {
  if (text.empty()) return {};
  std::array<unsigned char, 32> digest;
  if (!EVP_Digest(text.data(), text.size(), digest.data(), nullptr, EVP_sha256(), nullptr)) {
    throw std::runtime_error("The hash could not be made.");
  }
  return fmt::format("{:02X}", fmt::join(digest, ""));
}

std::string DictionaryToString(const Json::Object& dic) {
  std::vector<std::string> entries;
  for (const auto& [name, value] : dic) {
    const std::string* text = value.AsString();
    // Null leaves nothing behind the "=", and strings go in without quotes; other values use their
    // own text. The result looks like {a=1,b=}.
    entries.push_back(name + "=" + (value.IsNull() ? "" : text ? *text : value.Text()));
  }
  return fmt::format("{{{}}}", fmt::join(entries, ","));
}

// The rich text wins: the plain one is shown only when there is no rich one. Either may be
// missing.
void TextSetter(const Ref<Text>& richText, const Ref<Text>& plainText) {
  if (richText) richText->node().SetActive(true);
  if (plainText) plainText->node().SetActive(!richText);
}

// An empty text leaves both objects as they are, with their old content and visibility. Otherwise
// at least one of the two has to be given, since the text is set without a further check.
void SetTextNewsFeed(const Ref<Text>& plainText, const Ref<Text>& richText, std::string_view text) {
  if (text.empty()) return;
  (richText ? richText : plainText)->SetText(text);
  TextSetter(richText, plainText);
}

}  // namespace gems::StringUtils
