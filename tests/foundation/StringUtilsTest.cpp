/*
 * Runs the text helpers against tables of inputs and expected results: conversion, versions, line
 * breaks, letter case, cutting, numbers and search. Texts are UTF-8, but lengths and positions
 * count UTF-16 units, so the gem sign U+1F48E counts as two and must not be split. Many cases
 * exist just for that.
 */
#include "foundation/util/StringUtils.h"

#include <gtest/gtest.h>

#include <functional>
#include <stdexcept>

#include "foundation/util/Utf16.h"
#include "platform/draw/TextLayout.h"

namespace gems {

enum class AdvertSpot { MainLobby, Nameless = 7 };
template <>
struct EnumNames<AdvertSpot> {
  // Nameless is left out on purpose of the test: a value without an entry is written as its
  // number, 7, while MainLobby takes its spelling from here.
  static constexpr std::pair<AdvertSpot, std::string_view> table[] = {{AdvertSpot::MainLobby, "Main_Lobby"}};
};

namespace StringUtils {
namespace {

using Lines = std::vector<std::string>;

TEST(StringUtils, TextsSurviveTheWayThroughUtf16) {
  const std::string text = "a\u00e9\u20ac\U0001F48E";
  // Three characters of one unit each and a gem of two make five.
  EXPECT_EQ(ToUtf16(text).size(), 5u);
  EXPECT_EQ(ToUtf8(ToUtf16(text)), text);
  // A broken sequence gives one replacement character, however many bytes it has: the three bytes
  // of the cut-off gem give one, and so do the three of the encoded surrogate. The characters
  // after it survive.
  EXPECT_EQ(ToUtf8(ToUtf16("\xC3(\xF0\x9F\x92|\xFF\xED\xA0\x80")), "\uFFFD(\uFFFD|\uFFFD\uFFFD");
}

TEST(StringUtils, VersionsCompareByPart) {
  EXPECT_EQ(ToVersionCode("1.2.3"), ToVersionCode("1.2.3.0"));
  // Each part takes 16 bits, the first one the highest; missing parts count as zero.
  EXPECT_EQ(ToVersionCode("1.2.3.4"), 0x0001'0002'0003'0004u);
  // Parts compare as numbers, so 10 is above 9. The answer is true when the second version is the
  // higher one.
  EXPECT_TRUE(NeedsUpdate("1.9", "1.10"));
  EXPECT_FALSE(NeedsUpdate("2.0", "1.99"));
  // 65535 in the first part sets the topmost bit of the code, so the comparison has to be
  // unsigned.
  EXPECT_TRUE(NeedsUpdate("1.0", "65535.0"));
  EXPECT_TRUE(IsBiggerVersion("1.2", "1.2.1", '.'));
  EXPECT_FALSE(IsBiggerVersion("1.2.1", "1.2", '.'));
  EXPECT_FALSE(IsBiggerVersion("1-2", "1-2-0", '-'));
  EXPECT_THROW(IsBiggerVersion("", "1", '.'), std::invalid_argument);
}

TEST(StringUtils, AMalformedVersionSaysWhatIsWrong) {
  const struct {
    const char *version, *problem;
  } cases[] = {
      {" ", "Version string is null or empty (versionText)"},
      {"1.2.3.4.5", "Maximum of four numeric components supported."},
      {"1.-2", "Segment '-2' is not a valid non-negative integer (0-65535)."},
      {"1.70000", "Segment '70000' is not a valid non-negative integer (0-65535)."},
      {"1..2", "Segment '' is not a valid non-negative integer (0-65535)."},
  };
  for (const auto& [version, problem] : cases) {
    try {
      ToVersionCode(version);
      // Reached only if nothing was thrown; without it a version accepted by mistake would pass
      // unnoticed.
      ADD_FAILURE() << version;
    } catch (const std::invalid_argument& error) {
      EXPECT_STREQ(error.what(), problem);
    }
  }
}

TEST(StringUtils, LinesBreakBetweenWords) {
  const struct {
    const char* text;
    int maxLength;
    Lines lines;
  } cases[] = {
      {"aaa bbb ccc", 7, {"aaa bbb", "ccc"}},
      {"abcdefghij", 4, {"abcd", "efgh", "ij"}},
      {"a\n\nb", 5, {"a", "", "b"}},
      {"  a  \u00a0 b", 2, {"a", "b"}},
      {"\U0001F48E\U0001F48E", 3, {"\U0001F48E", "\U0001F48E"}},
      {"\U0001F48Ea", 1, {"\U0001F48E", "a"}},
      {"", 5, {}},
      {"a", 0, {}},
  };
  // Lengths are in UTF-16 units: two gems need 4, so a limit of 3 puts each on its own line, and a
  // limit of 1 still keeps a gem whole. The no-break space separates words like other white space,
  // empty lines between breaks stay, and a limit of 0 gives no lines.
  for (const auto& [text, maxLength, lines] : cases) EXPECT_EQ(WrapText(text, maxLength), lines) << text;
  EXPECT_EQ(WrapTextStr("aaa bbb ccc", 7), "aaa bbb\nccc");
}

TEST(StringUtils, LinesBreakByTheirWidthOnScreen) {
  const TextStyle style{.size = 40};
  // The seven narrow characters fit into the width of three wide ones, so it is the drawn width
  // that counts here.
  EXPECT_EQ(WrapText("iii iii WWW", TextWidth("WWW", style), style), (Lines{"iii iii", "WWW"}));
  // Nothing fits into a width of 1, yet each line takes one whole character, so the wrapping comes
  // to an end.
  EXPECT_EQ(WrapText("ab\U0001F48E", 1.0f, style), (Lines{"a", "b", "\U0001F48E"}));

  float sum = 0;
  for (float advance : AdvancesByCharacter("To \u00e9", style)) sum += advance;
  EXPECT_NEAR(sum, HorizontalAdvance("To \u00e9", style), 0.01f);
  // The result has one entry per UTF-16 unit: the gem fills two, a zero and then its whole code
  // point.
  EXPECT_EQ(ToUint("a\U0001F48E"), (std::vector<uint32_t>{'a', 0, 0x1F48E}));
}

TEST(StringUtils, FormsOfAText) {
  using Change = std::function<std::string(std::string_view)>;
  const Change unescape = DecodeEncodedNonAsciiCharacters;
  // A run of capitals is one word for ToSnakeCase, and a digit starts a word that the next capital
  // continues. RemoveWhiteSpaces drops leading space but shortens later runs to a single one, even
  // at the end. RemoveNonAsciiText keeps the accented letter and removes the gem. Hex texts hold
  // UTF-16 with the low byte first, so U+20AC is AC20; an odd last digit is ignored.
  const struct {
    Change change;
    const char *text, *result;
  } cases[] = {
      {ToSnakeCase, "TutorialStarted", "tutorial_started"},
      {ToSnakeCase, "MAXValue", "max_value"},
      {ToSnakeCase, "Level2Up", "level_2up"},
      {ToSnakeCase, "_PrivateField", "__private_field"},
      {ToSnakeCase, "", ""},
      {UppercaseFirst, "\u00e9T\u00c9", "\u00c9t\u00e9"},
      {UppercaseWords, "big WIN Today", "Big Win Today"},
      {RemoveWhiteSpaces, "  a\t b\n", "a b "},
      {RemoveNonAsciiText, "a\u00e9\U0001F48Eb", "a\u00e9b"},
      {unescape, "\\u00e9\\ud83d\\udc8e!", "\u00e9\U0001F48E!"},
      {ToHexString, "a\u20ac", "6100AC20"},
      {FromHexString, "6100ac20F", "a\u20ac"},
      {ToSha256Hash, "abc", "BA7816BF8F01CFEA414140DE5DAE2223B00361A396177A9CB410FF61F20015AD"},
      {ToSha256Hash, "", ""},
      {ToCurrencySymbol, "eur", "\u20ac"},
      {ToCurrencySymbol, "Xyz", "Xyz"},
  };
  for (const auto& [change, text, result] : cases) EXPECT_EQ(change(text), result) << text;
  EXPECT_THROW(unescape("\\u00zz"), std::invalid_argument);
  EXPECT_THROW(FromHexString("0x11"), std::invalid_argument);
}

TEST(StringUtils, ACutNeverDividesACharacter) {
  const std::string gems = "\U0001F48E\U0001F48E";
  // Three units would end in the middle of the second gem, so only one gem remains.
  EXPECT_EQ(TruncateLongString(gems, 3), "\U0001F48E");
  EXPECT_EQ(GetLastChars(gems, 3), "\U0001F48E");
  EXPECT_EQ(GetLastChars("abc", 2), "bc");
  EXPECT_EQ(GetLastChars("abc", 9), "abc");
}

TEST(StringUtils, NumbersAsText) {
  // Halves round away from zero here: 1234.5 becomes 1235, and the dot separates thousands.
  EXPECT_EQ(ToDotNumber(1234.5), "1.235");
  EXPECT_EQ(ToDotNumber(-1234567), "-1.234.567");
  EXPECT_EQ(ToDotNumber(int64_t{2000}, true), "$2.000");
  EXPECT_EQ(RichTimeText(12.6f, "{0}<size=60%>.{1}</size>"), "12<size=60%>.60</size>");
  EXPECT_EQ(WithLeadingZeros(7, 3), "007");
  EXPECT_EQ(WithLeadingZeros(1234, 2), "1234");
  // The sign comes on top of the requested digits.
  EXPECT_EQ(WithLeadingZeros(-5, 3), "-005");
  EXPECT_EQ(ToRomanNumeral(1994), "MCMXCIV");
  EXPECT_EQ(ToRomanNumeral(-3), "");
}

TEST(StringUtils, SearchesInsideAText) {
  // Positions are not bytes: the accented letter takes two bytes but one position. Matches don't
  // overlap, or 2 would be found as well.
  EXPECT_EQ(AllIndexOf("\u00e9AaAa", "aa", StringComparison::OrdinalIgnoreCase), (std::vector{1, 3}));
  EXPECT_EQ(AllIndexOf("abc", "", StringComparison::Ordinal), std::vector<int>{});
  EXPECT_FALSE(Contains("Gems", "gem", StringComparison::Ordinal));
  EXPECT_TRUE(Contains("Gems", "gem", StringComparison::OrdinalIgnoreCase));
  EXPECT_FLOAT_EQ(RatioByCategory("aB\u00c91", UnicodeCategory::UppercaseLetter), 0.5f);
  // Only square brackets count, so the open round one does no harm. Their order matters too, as
  // the next case has equal numbers of both.
  EXPECT_TRUE(IsBracketsBalanced("[a[b](]"));
  EXPECT_FALSE(IsBracketsBalanced("]["));
  EXPECT_FALSE(IsBracketsBalanced("[["));
}

TEST(StringUtils, NamesOfValuesForAnalytics) {
  EXPECT_EQ(ToLowerEnglish(AdvertSpot::MainLobby), "main_lobby");
  EXPECT_EQ(ToLowerEnglish(AdvertSpot::Nameless), "7");
  EXPECT_EQ(DictionaryToString({{"a", 1}, {"b", "x"}, {"c", Json()}}), "{a=1,b=x,c=}");
}

}  // namespace
}  // namespace StringUtils
}  // namespace gems
