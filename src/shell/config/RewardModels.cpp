/*
 * Picks the reward segment that fits a player's balance, and the next chest within one. The daily
 * reward and the endless chain share Choose, which remembers the last segment in _current, so
 * their answers depend on earlier calls as well as on the balance.
 */
#include "shell/config/RewardModels.h"

#include <algorithm>

#include "foundation/logging/Logger.h"

namespace gems {
namespace {

// `current` is the place of the segment that was last in force.
template <typename Segment>
CurrentSegment<Segment> Choose(const std::vector<Segment>& segments, int64_t balance, int& current,
                               std::string_view emptyText, std::string_view unmatchedText) {
  if (segments.empty()) {
    Logger::LogError(emptyText);
    return {};
  }
  bool changed = false;
  if (const Segment* found = FindSegmentForBalance(segments, balance)) {
    const int place = static_cast<int>(found - segments.data());
    // Stores the new place and compares it with the old one in one step, so a change is reported
    // once.
    changed = place != std::exchange(current, place);
  } else {
    Logger::LogWarning(unmatchedText);
  }
  // When no segment matches, the last one stays in force, unchanged; a negative place means there
  // is none.
  return {changed, current < 0 ? nullptr : &segments[current]};
}

}  // namespace

CurrentSegment<DailyRewardSegmentModel> DailyRewardModel::GetCurrentSegment(int64_t balance) const {
  return Choose(Segments, balance, _current, "DailyReward segments are null or empty",
                "No valid DailyReward segment found for current balance");
}

int DailyRewardModel::GetVariantDayCount(int64_t balance) const {
  const DailyRewardSegmentModel* segment = GetCurrentSegment(balance).segment;
  return segment ? static_cast<int>(segment->Days.size()) : 0;
}

CurrentSegment<EndlessChainSegmentModel> EndlessChainModel::GetCurrentSegment(int64_t balance) const {
  return Choose(Segments, balance, _current, "EndlessChain segments are null or empty",
                "No valid segment found for current balance");
}

int LuckyChestModel::GetNextIndex(int64_t balance, int lastChestIndex) const {
  const int last = static_cast<int>(GetCurrentSegment(balance).Rewards.size()) - 1;
  // With three rewards, -1 gives 0, 1 gives 2, and 2 or more stays at 2, so the last chest
  // repeats.
  return lastChestIndex >= last ? last : std::max(0, lastChestIndex + 1);
}

// Without rewards, at() throws.
const ProductItem& LuckyChestModel::GetReward(int64_t balance, int lastChestIndex) const {
  return GetCurrentSegment(balance).Rewards.at(GetNextIndex(balance, lastChestIndex));
}

}  // namespace gems
