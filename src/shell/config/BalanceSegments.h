#pragma once

#include <cstdint>
#include <functional>
#include <ranges>
#include <stdexcept>
#include <vector>

namespace gems {

// Lists of segments say from which value on each applies: a balance, or a count of plays. In force is the one
// that begins last; of several that begin at the same value, the one listed first. None when all begin later.
template <std::ranges::forward_range Segments, typename Value, typename Start>
auto FindSegment(Segments& segments, Value value, Start start) -> decltype(&*std::ranges::begin(segments)) {
  decltype(&*std::ranges::begin(segments)) found = nullptr;
  for (auto& segment : segments) {
    const auto begin = std::invoke(start, segment);
    if (begin <= value && (!found || begin > std::invoke(start, *found))) found = &segment;
  }
  return found;
}

struct SegmentByBalance {
  int64_t MinBalance = 0;

  void Visit(auto& f) { f("min_balance", MinBalance); }
};

template <typename Segment>
const Segment* FindSegmentForBalance(const std::vector<Segment>& segments, int64_t balance) {
  return FindSegment(segments, balance, &Segment::MinBalance);
}

// For lists that are made so that a segment always applies.
template <typename Segment>
const Segment& GetSegmentForBalance(const std::vector<Segment>& segments, int64_t balance) {
  if (const Segment* segment = FindSegmentForBalance(segments, balance)) return *segment;
  throw std::logic_error("No segment begins at or below the balance.");
}

// What a record answers that remembers its segment.
template <typename Segment>
struct CurrentSegment {
  bool changed = false;              // since it was last asked
  const Segment* segment = nullptr;  // none as long as no segment has ever applied
};

}  // namespace gems
