#pragma once

#include <algorithm>
#include <numeric>
#include <ranges>
#include <utility>
#include <vector>

#include "foundation/util/EnumerableUtils.h"

namespace gems::ListExtensions {

// The last one beyond the end, the first one before the beginning: what the player has chosen may be gone with
// a new configuration.
template <typename T>
const T& AtNearest(const std::vector<T>& list, int index) {
  return list.at(std::clamp(index, 0, static_cast<int>(list.size()) - 1));
}

// Moves every element to another place and lets no two simply swap. That always works out with three; in
// longer lists the last elements may find only their own place left.
template <std::ranges::random_access_range List>
void ShuffleWithDerangement(List& list) {
  const int count = static_cast<int>(std::ranges::ssize(list));
  if (count < 2) return;
  constexpr int kNobody = -1;
  std::vector<int> cameFrom(count, kNobody);
  std::vector<int> free(count);
  std::iota(free.begin(), free.end(), 0);

  for (int element = 0; element < count; ++element) {
    std::vector<int> allowed = free;
    const auto avoid = [&](int place) {
      if (allowed.size() > 1) std::erase(allowed, place);
    };
    avoid(element);
    avoid(cameFrom[element]);
    const int place = EnumerableUtils::PickRandom(allowed);
    cameFrom[place] = element;
    std::erase(free, place);
  }

  List before = list;
  for (int place = 0; place < count; ++place) list[place] = std::move(before[cameFrom[place]]);
}

}  // namespace gems::ListExtensions
