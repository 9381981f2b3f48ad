/*
 * Checks a shuffle that leaves no item in its place, on lists small enough to know the possible
 * results.
 */
#include "foundation/util/ListExtensions.h"

#include <gtest/gtest.h>

namespace gems {
namespace {

TEST(ShuffleWithDerangement, MovesEveryCup) {
  std::vector<int> one = {0}, two = {0, 1};
  ListExtensions::ShuffleWithDerangement(one);
  ListExtensions::ShuffleWithDerangement(two);
  // A single item has nowhere else to go and stays.
  EXPECT_EQ(one, std::vector({0}));
  EXPECT_EQ(two, std::vector({1, 0}));

  for (int round = 0; round < 50; ++round) {
    std::vector<int> three = {0, 1, 2};
    ListExtensions::ShuffleWithDerangement(three);
    // Three items have just these two orders in which each one moves.
    EXPECT_TRUE(three == std::vector({1, 2, 0}) || three == std::vector({2, 0, 1}));

    std::vector<int> six = {0, 1, 2, 3, 4, 5};
    ListExtensions::ShuffleWithDerangement(six);
    for (int place = 0; place < 5; ++place) EXPECT_NE(six[place], place);
    // Sorting shows that no item was lost or doubled.
    std::ranges::sort(six);
    EXPECT_EQ(six, std::vector({0, 1, 2, 3, 4, 5}));
  }
}

}  // namespace
}  // namespace gems
