/*
 * Checks that Random repeats its sequence for a seed and keeps to the ranges asked for, including
 * empty and extreme ones. Apart from the identifier test, the seeds are fixed, so the results are
 * the same in each run.
 */
#include "platform/base/Random.h"

#include <gtest/gtest.h>

#include <array>
#include <limits>
#include <regex>

namespace gems {
namespace {

TEST(Random, SameSeedGivesTheSameSequence) {
  Random first(7), second(7), other(8);
  for (int i = 0; i < 100; ++i) {
    const uint64_t number = first();
    EXPECT_EQ(number, second());
    EXPECT_NE(number, other());
  }
}

TEST(Random, WholeNumbersAreEvenlySpreadOverTheirRange) {
  Random random(1);
  std::array<int, 7> counts{};
  // The upper bound is excluded: -3 to 3 are seven values, moved to the indices 0 to 6, with about
  // 10,000 hits each. at() throws if a number lies outside.
  for (int i = 0; i < 70'000; ++i) ++counts.at(random.Whole(-3, 4) + 3);
  for (int count : counts) EXPECT_NEAR(count, 10'000, 500);
}

TEST(Random, WholeNumbersOfUnusualRanges) {
  Random random(1);
  // An empty or reversed range gives its lower bound.
  EXPECT_EQ(random.Whole(1, 1), 1);
  EXPECT_EQ(random.Whole(5, 2), 5);
  constexpr int64_t kMost = std::numeric_limits<int64_t>::max();
  EXPECT_EQ(random.Whole(kMost - 1, kMost), kMost - 1);
  // The width of this range doesn't fit into a signed 64-bit number.
  EXPECT_NE(random.Whole(std::numeric_limits<int64_t>::min(), kMost), random.Whole(-kMost, kMost));
}

TEST(Random, BetweenStaysInsideEvenWhereFloatsAreCoarse) {
  Random random(1);
  for (int i = 0; i < 100'000; ++i) {
    // Only about a dozen floats lie between these bounds, so rounding may reach the upper one,
    // which is allowed here.
    const float number = random.Between(0.1f, 0.1000001f);
    ASSERT_GE(number, 0.1f);
    ASSERT_LE(number, 0.1000001f);
  }
}

TEST(Random, GuidIsAVersion4Identifier) {
  Random random;
  const std::string guid = random.Guid();
  // The identifier has 32 digits and no dashes, with the version at the 13th and the variant at
  // the 17th.
  EXPECT_TRUE(std::regex_match(guid, std::regex("[0-9a-f]{12}4[0-9a-f]{3}[89ab][0-9a-f]{15}"))) << guid;
  EXPECT_NE(guid, random.Guid());
}

}  // namespace
}  // namespace gems
