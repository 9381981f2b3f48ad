/*
 * Checks the list helpers for shuffling, picking, swapping, joining, splitting and comparing, with
 * weight on empty, short and out-of-range input. Tests of chance seed the default Random first, so
 * their counts repeat from run to run, and then compare frequencies with what equal chances would
 * give.
 */
#include "foundation/util/EnumerableUtils.h"

#include <gtest/gtest.h>

#include <map>

namespace gems::EnumerableUtils {
namespace {

using Numbers = std::vector<int>;

TEST(EnumerableUtils, EveryOrderOfAShuffleIsEquallyLikely) {
  Random::Default().Seed(1);
  std::map<Numbers, int> orders;
  for (int i = 0; i < 6000; ++i) ++orders[Shuffled(Numbers{1, 2, 3})];
  ASSERT_EQ(orders.size(), 6u);
  // Three cards have six orders, so 6,000 shuffles should give each about 1,000; 150 is roughly
  // five standard deviations.
  for (const auto& [order, times] : orders) EXPECT_NEAR(times, 1000, 150);
}

TEST(EnumerableUtils, PicksEachOccurrenceOnce) {
  Random::Default().Seed(1);
  const Numbers cards{1, 2, 3};
  std::map<int, int> picked;
  for (int i = 0; i < 3000; ++i) {
    ++picked[PickRandom(cards)];
    const Numbers two = PickRandom(cards, 2);
    ASSERT_EQ(two.size(), 2u);
    // The cards all differ, so two equal picks would mean that one card was taken twice.
    ASSERT_NE(two[0], two[1]);
  }
  for (int card : cards) EXPECT_NEAR(picked[card], 1000, 150);

  // A filtered view has no size or index to offer, and picking from it must work all the same.
  EXPECT_EQ(PickRandom(cards | std::views::filter([](int card) { return card == 2; })), 2);
  // Asking for more than there is gives everything once.
  EXPECT_EQ(PickRandom(cards, 9).size(), 3u);
  EXPECT_TRUE(PickRandom(cards, -1).empty());
  EXPECT_THROW(static_cast<void>(PickRandom(Numbers{})), std::out_of_range);
}

TEST(EnumerableUtils, PopAndSwapRefuseWhatIsNotThere) {
  std::vector<std::string> names{"x", "y", "z"};
  // Pop takes from the front, leaving y and z for the swap.
  EXPECT_EQ(Pop(names), "x");
  Swap(names, 0, 1);
  EXPECT_EQ(names, (std::vector<std::string>{"z", "y"}));
  EXPECT_THROW(Swap(names, 0, 2), std::out_of_range);
  names.clear();
  EXPECT_THROW(Pop(names), std::out_of_range);
}

TEST(EnumerableUtils, ToStringLeavesNoSplittersAtTheEnd) {
  EXPECT_EQ(ToString(Numbers{1, 2, 3}), "1,2,3");
  // Plain joining would give "1;;"; the separators left by empty items at the end are cut off.
  EXPECT_EQ(ToString(std::vector<std::string>{"1", "", ""}, ';'), "1");
  EXPECT_EQ(ToString(Numbers{}), "");
}

TEST(EnumerableUtils, ChunkKeepsTheRest) {
  EXPECT_EQ(Chunk(Numbers{1, 2, 3, 4, 5}, 2), (std::vector<Numbers>{{1, 2}, {3, 4}, {5}}));
  // An even split must not add an empty chunk at the end.
  EXPECT_EQ(Chunk(Numbers{1, 2, 3, 4}, 2), (std::vector<Numbers>{{1, 2}, {3, 4}}));
  EXPECT_THROW(static_cast<void>(Chunk(Numbers{1}, 0)), std::invalid_argument);
}

TEST(EnumerableUtils, ContainsAllComparesSets) {
  // The repeated 2 is satisfied by a single one in the first list.
  EXPECT_TRUE(ContainsAll(Numbers{1, 2, 3}, Numbers{2, 2, 3}));
  EXPECT_TRUE(ContainsAll(Numbers{1}, Numbers{}));
  EXPECT_FALSE(ContainsAll(Numbers{1}, Numbers{1, 2}));
}

TEST(EnumerableUtils, ElementAtOrNewAnswersOutsideTheList) {
  const Numbers numbers{7, 8};
  EXPECT_EQ(ElementAtOrNew(numbers, 1), 8);
  EXPECT_EQ(ElementAtOrNew(numbers, 2), 0);
  EXPECT_EQ(ElementAtOrNew(numbers, -1), 0);
}

}  // namespace
}  // namespace gems::EnumerableUtils
