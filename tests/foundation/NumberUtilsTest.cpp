/*
 * Compares amounts with their shortened texts, written with a dot between thousands and a comma
 * before decimals. The formats need a StringTable to be alive.
 */
#include "foundation/util/NumberUtils.h"

#include <gtest/gtest.h>

#include <limits>

#include "platform/data/Resources.h"
#include "platform/data/Strings.h"

namespace gems::NumberUtils {
namespace {

TEST(NumberUtils, AmountsAreShortenedFromAHundredThousandOn) {
  const Resources resources({"resources"});
  const StringTable texts(resources);
  // The unit is chosen before rounding, so 999,999 becomes 1000K and not 1M. Halves round away
  // from zero: 1.125 gives 1,13. The smallest int64_t has no positive counterpart, so simply
  // negating it would overflow.
  const struct {
    int64_t amount;
    const char* text;
  } cases[] = {
      {0, "0"},
      {-1500, "-1.500"},
      {99'999, "99.999"},
      {100'000, "100K"},
      {999'999, "1000K"},
      {1'005'000, "1,01M"},
      {1'125'000, "1,13M"},
      {-2'500'000'000, "-2,5B"},
      {1'000'000'000'000, "1T"},
      {std::numeric_limits<int64_t>::min(), "-9223372,04T"},
  };
  for (const auto& [amount, text] : cases) EXPECT_EQ(ToAbbreviatedValue(amount), text);
  EXPECT_EQ(ToAbbreviatedValue(2000, true), "$2.000");
  EXPECT_EQ(ToValue(99'999'999), "99.999.999") << "where there is room";
  EXPECT_EQ(ToValue(123'456'789), "123,46M");
}

TEST(NumberUtils, WithoutTextsAnAmountIsEmptyRatherThanFatal) { EXPECT_EQ(ToAbbreviatedValue(100'000), ""); }

}  // namespace
}  // namespace gems::NumberUtils
