/*
 * Breaks an amount into chips greedily, from the largest denomination down, with the counts in the
 * order of the given list.
 */
#include "frame/bets/BetUtils.h"

#include <algorithm>
#include <numeric>

namespace gems::BetUtils {

std::vector<size_t> LargestFirst(std::span<const int64_t> denominations) {
  std::vector<size_t> order(denominations.size());
  std::iota(order.begin(), order.end(), size_t{0});
  std::ranges::stable_sort(order, std::greater(), [&](size_t i) { return denominations[i]; });
  return order;
}

std::vector<int64_t> Distribute(std::span<const int64_t> denominations, int64_t total) {
  std::vector<int64_t> counts(denominations.size());
  for (const size_t i : LargestFirst(denominations)) {
    // The order is descending, so the first denomination of 0 or less ends the work before it
    // could be a divisor. With {5, 100, 25}, 180 gives {1, 1, 3}.
    if (denominations[i] <= 0 || total <= 0) break;
    counts[i] = total / denominations[i];
    total %= denominations[i];
  }
  return counts;
}

}  // namespace gems::BetUtils
