/*
 * Checks the arithmetic of gem amounts: products with a float multiplier must match the decimal
 * number a player reads, in three ways of rounding, and results too large for their type must stop
 * at its limit.
 */
#include "platform/data/Amounts.h"

#include <gtest/gtest.h>

namespace gems {
namespace {

TEST(Amounts, PayWhatTheGameShows) {
  const struct {
    int64_t amount;
    float multiplier;
    // Halves are rounded to the even neighbour: 25 x 1.1 = 27.5 gives 28, but 35 x 1.1 = 38.5
    // gives 38. Truncation goes towards zero and rounding up towards plus infinity, so -7.5
    // becomes -7 in both.
    int64_t rounded, truncated, roundedUp;
  } rows[] = {
      {1000, 1.15f, 1150, 1150, 1150},  // In double precision 1149.
      {1000, 1.3f, 1300, 1300, 1300},  {25, 1.1f, 28, 27, 28},         {35, 1.1f, 38, 38, 39},
      {250, 1.01f, 252, 252, 253},     {15, 1.5f, 22, 22, 23},         {3, 2.5f, 8, 7, 8},
      {100, 2.34f, 234, 234, 234},     {100, 10.1f, 1010, 1010, 1010}, {25, 1.9f, 48, 47, 48},
      {-3, 2.5f, -8, -7, -7},          {0, 1000.0f, 0, 0, 0},
  };
  for (const auto& row : rows) {
    SCOPED_TRACE(testing::Message() << row.amount << " x " << row.multiplier);
    EXPECT_EQ(TimesRounded(row.amount, row.multiplier), row.rounded);
    EXPECT_EQ(TimesTruncated(row.amount, row.multiplier), row.truncated);
    EXPECT_EQ(TimesRoundedUp(row.amount, row.multiplier), row.roundedUp);
  }
}

TEST(Amounts, StayAtTheLimitInsteadOfOverflowing) {
  EXPECT_EQ(AddSaturated(INT64_MAX, 1), INT64_MAX);
  EXPECT_EQ(AddSaturated(INT64_MIN, -1), INT64_MIN);
  // The true result is 2^63, one more than the type can hold.
  EXPECT_EQ(SubtractSaturated(0, INT64_MIN), INT64_MAX);
  EXPECT_EQ(SubtractSaturated(-2, INT64_MAX), INT64_MIN);
  EXPECT_EQ(MultiplySaturated(INT64_MIN, -1), INT64_MAX);
  EXPECT_EQ(MultiplySaturated(INT64_MAX, -2), INT64_MIN);
  EXPECT_EQ(TimesRounded(INT64_MAX, 2), INT64_MAX);
  EXPECT_EQ(TimesRoundedUp(1, -INFINITY), INT64_MIN);
  EXPECT_EQ(TimesTruncated(0, INFINITY), 0);  // not a number
  // This double is 2^63, just past the limit; a plain cast of it would be undefined behaviour.
  EXPECT_EQ(ToInteger(9223372036854775808.0), INT64_MAX);
  EXPECT_EQ(ToInteger<int32_t>(2147483647.5), INT32_MAX);
  EXPECT_EQ(ToInteger<int32_t>(-3e9f), INT32_MIN);
  EXPECT_EQ(ToInteger<uint8_t>(-1.0f), 0);
}

}  // namespace
}  // namespace gems
