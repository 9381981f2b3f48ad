/*
 * Settles bets on three dice and prepares the distribution of their outcomes. SicBoResultsFor
 * turns a throw into the values that a type of bet is about, and the win check and the rewards
 * both go through it, so they agree. The order of SicBoBetType matters throughout: options are
 * stored by it, from 1, and ranges of types are told apart by comparison.
 */
#include "games/tables/sicbo/SicBoBets.h"

#include <algorithm>
#include <numeric>
#include <set>

#include "platform/data/Amounts.h"
#include "platform/data/Format.h"
#include "shell/config/LocalizationUtils.h"

namespace gems {
namespace {

constexpr int kSampleCount = 1000;

// Each detail has to speak of the same value that SicBoResultsFor returns for its type: a face,
// the count of different faces, or the sum.
BetOptionDetail DetailOf(SicBoBetType type) {
  switch (type) {
    case SicBoBetType::AllDifferent: return EqualOptionDetail{3, Localized("SIC_BO.BET_DIFFERENT")};
    // Counts different faces: 5-5-2 has 2 and 5-5-5 has 1, so a triple wins this bet as well.
    case SicBoBetType::AnyDouble: return RangeOptionDetail(1, 2, Localized("SIC_BO.BET_DOUBLE"));
    case SicBoBetType::AnyTriple: return EqualOptionDetail{1, Localized("SIC_BO.BET_TRIPLE")};
    case SicBoBetType::Small: return RangeOptionDetail(4, 10, Localized("SIC_BO.BET_SMALL"));
    case SicBoBetType::Big: return RangeOptionDetail(11, 17, Localized("SIC_BO.BET_BIG"));
    case SicBoBetType::Odd: return ParityOptionDetail{false, Localized("SIC_BO.BET_ODD")};
    case SicBoBetType::Even: return ParityOptionDetail{true, Localized("SIC_BO.BET_EVEN")};
    // For single numbers the type's own value is the face to match.
    default: return EqualOptionDetail{static_cast<int>(type), ""};
  }
}

std::vector<DiceChanceItem> FairDice() {
  std::vector<DiceChanceItem> items;
  for (int first = 1; first <= 6; ++first) {
    for (int second = 1; second <= 6; ++second) {
      for (int third = 1; third <= 6; ++third) items.push_back({{first, second, third}, 1.0f / 216});
    }
  }
  return items;
}

}  // namespace

std::vector<BetsWithOption> SicBoOptions(const SicBoSegmentModel& segment) {
  std::vector<BetsWithOption> options;
  for (int i = 1; i <= kSicBoBetTypes; ++i) {
    const auto type = static_cast<SicBoBetType>(i);
    options.emplace_back(segment.GetMultiplier(type), DetailOf(type));
  }
  return options;
}

std::vector<int> SicBoResultsFor(SicBoBetType type, const SicBoDice& dice) {
  const int faces = static_cast<int>(std::set(dice.begin(), dice.end()).size());
  // Repeats stay in: with 6-6-2, the bet on six meets its number twice, and SicBoRewardOf adds its
  // reward twice.
  if (type <= SicBoBetType::Six) return {dice.begin(), dice.end()};
  if (type <= SicBoBetType::AnyTriple) return {faces};
  // A triple leaves the bets on the sum without a result: 4-4-4 makes 12, yet neither Big nor Even
  // wins.
  if (faces == 1) return {};
  return {std::accumulate(dice.begin(), dice.end(), 0)};
}

bool HasSicBoOptionWon(const BetsWithOption& option, SicBoBetType type, const SicBoDice& dice) {
  return std::ranges::any_of(SicBoResultsFor(type, dice), [&](int result) { return option.HasWon(result); });
}

int64_t SicBoRewardOf(const BetsWithOption& option, SicBoBetType type, const SicBoDice& dice) {
  int64_t reward = 0;
  for (const int result : SicBoResultsFor(type, dice))
    reward = AddSaturated(reward, option.GetReward(result));
  return reward;
}

SicBoPayout SicBoPayoutOf(const std::vector<BetsWithOption>& options, const SicBoDice& dice) {
  SicBoPayout payout;
  // The index is one less than the type, so the options must come in the order in which
  // SicBoOptions builds them.
  for (size_t i = 0; i < options.size(); ++i) {
    const int64_t reward = SicBoRewardOf(options[i], static_cast<SicBoBetType>(i + 1), dice);
    payout.reward = AddSaturated(payout.reward, reward);
    if (reward > 0) payout.multiplier += options[i].Multiplier();
  }
  return payout;
}

SicBoOutcomeSampler::SicBoOutcomeSampler(std::vector<DiceChanceItem> items, int segmentIndex) {
  // Without a list of its own, a segment gets all 6 * 6 * 6 = 216 throws with equal weight.
  if (items.empty()) items = FairDice();
  std::vector<float> weights;
  for (const DiceChanceItem& item : items) {
    // Both lists are filled in step, so a weight and its outcome share an index.
    _outcomes.push_back(item.Dice());
    weights.push_back(item.WinProbability);
  }
  _distribution = DistributorCreation::CreateCachedRandomDistribution(
      weights, kSampleCount, Format("sicbo_outcomes_{0}", segmentIndex), 1);
}

}  // namespace gems
