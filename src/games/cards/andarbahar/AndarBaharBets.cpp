/*
 * Turns the number of cards a round takes into everything that is paid. The options are built once
 * as a flat list, sides first and ranges after them, and the other functions rely on that order
 * when they get an option's index. A draw picks a range and whether the player's side wins, then a
 * count that fits both.
 */
#include "games/cards/andarbahar/AndarBaharBets.h"

#include "foundation/util/EnumerableUtils.h"
#include "platform/data/Amounts.h"
#include "platform/data/Format.h"

namespace gems {
namespace {

constexpr int kSampleCount = 1000;

// A side is compared with the side of the last card, a range with the count itself. For count 7
// the options 0 and 1 see 0, which is Andar, and the ranges see 7.
int ResultFor(size_t option, int count) {
  return option < kAndarBaharSides.size() ? static_cast<int>(AndarBaharSideOf(count)) : count;
}

}  // namespace

std::vector<BetsWithOption> AndarBaharOptions(const AndarBaharSegmentModel& segment) {
  std::vector<BetsWithOption> options;
  for (size_t side = 0; side < kAndarBaharSides.size(); ++side) {
    options.emplace_back(segment.MultipliersOfSides[side],
                         EqualOptionDetail{static_cast<int>(side), std::string(kAndarBaharSides[side])});
  }
  for (const RangeBet& range : segment.RangeBets) {
    options.emplace_back(range.Multiplier, RangeOptionDetail(range.Min, range.Max));
  }
  return options;
}

bool HasAndarBaharOptionWon(const std::vector<BetsWithOption>& options, size_t option, int count) {
  return options[option].HasWon(ResultFor(option, count));
}

int64_t AndarBaharRewardOf(const std::vector<BetsWithOption>& options, size_t option, int count) {
  return options[option].GetReward(ResultFor(option, count));
}

AndarBaharPayout AndarBaharPayoutOf(const std::vector<BetsWithOption>& options, int count) {
  AndarBaharPayout payout;
  for (size_t i = 0; i < options.size(); ++i) {
    const int64_t reward = AndarBaharRewardOf(options, i, count);
    payout.reward = AddSaturated(payout.reward, reward);
    // Only options that pay something add their multiplier, so the sum matches the reward.
    if (reward > 0) payout.multiplier += options[i].Multiplier();
  }
  return payout;
}

bool CanStopAndarBahar(const std::vector<BetsWithOption>& options, const AndarBaharSegmentModel& segment,
                       int highestCount) {
  // Rounds up to the end of the pair, because a stop waits until both sides are level. After card
  // 3 this is 4: chips on a range from 4 on forbid the stop, chips on one from 5 on don't.
  const int endOfPair = highestCount + highestCount % 2;
  for (size_t i = 0; i < segment.RangeBets.size(); ++i) {
    const bool hasChips = options[kAndarBaharSides.size() + i].TotalBet() > 0;
    if (hasChips && endOfPair >= segment.RangeBets[i].Min) return false;
  }
  return true;
}

AndarBaharDraws::AndarBaharDraws(const AndarBaharSegmentModel& segment, int segmentIndex)
    : _ranges(segment.RangeBets) {
  const float chance = segment.WinChanceOnSides;
  _sideWinDistribution = DistributorCreation::CreateCachedRandomDistribution(
      {1 - chance, chance}, kSampleCount, Format("andarbahar_side_{0}", segmentIndex), 1);
  std::vector<float> weights;
  // The weights keep the order of _ranges, since NextCount uses the drawn index to look up the
  // range.
  for (const RangeBet& range : _ranges) weights.push_back(range.Probability);
  _rangeDistribution = DistributorCreation::CreateCachedRandomDistribution(
      weights, kSampleCount, Format("andarbahar_range_{0}_{1}", segmentIndex, _ranges.size()), 1);
}

int AndarBaharDraws::NextCount(AndarBaharSide playersSide) {
  const bool hasPlayersSideWon = _sideWinDistribution->GetValue() == 1;
  const RangeBet& range = _ranges[_rangeDistribution->GetValue()];
  std::vector<int> counts;
  for (int count = range.Min; count <= range.Max; ++count) {
    // Odd counts belong to Andar. In a range from 1 to 5 a win for Andar leaves 1, 3 and 5, a loss
    // 2 and 4. A valid range has Min below Max, so at least one count is left.
    if ((AndarBaharSideOf(count) == playersSide) == hasPlayersSideWon) counts.push_back(count);
  }
  return EnumerableUtils::PickRandom(counts);
}

}  // namespace gems
