#pragma once

#include <cstdint>
#include <span>
#include <vector>

namespace gems::BetUtils {

// How many chips of each denomination make up the amount when the largest are taken first. What is left over
// is smaller than every chip.
std::vector<int64_t> Distribute(std::span<const int64_t> denominations, int64_t total);

// Their indices from the largest to the smallest; equal ones in the order of the list.
std::vector<size_t> LargestFirst(std::span<const int64_t> denominations);

}  // namespace gems::BetUtils
