#pragma once

#include <memory>
#include <optional>

#include "foundation/draws/CachedRandomDistribution.h"
#include "frame/bets/BetsWithOption.h"
#include "games/tables/sicbo/SicBoModel.h"

namespace gems {

// The options of the table in their order: that at index i is bet type i + 1.
std::vector<BetsWithOption> SicBoOptions(const SicBoSegmentModel& segment);

// What an option is asked about after a roll: each die, how many faces differ, or the sum. Some lose with any triple.
std::vector<int> SicBoResultsFor(SicBoBetType type, const SicBoDice& dice);
bool HasSicBoOptionWon(const BetsWithOption& option, SicBoBetType type, const SicBoDice& dice);
// A number pays once for each die that shows it.
int64_t SicBoRewardOf(const BetsWithOption& option, SicBoBetType type, const SicBoDice& dice);

struct SicBoPayout {
  int64_t reward = 0;
  float multiplier = 0;  // of all that have won, added up
};
SicBoPayout SicBoPayoutOf(const std::vector<BetsWithOption>& options, const SicBoDice& dice);

// Draws three dice at once.
class SicBoOutcomeSampler {
 public:
  SicBoOutcomeSampler(std::vector<DiceChanceItem> items, int segmentIndex);
  SicBoDice Roll() { return _outcomes[_distribution->GetValue()]; }

 private:
  std::vector<SicBoDice> _outcomes;
  std::unique_ptr<CachedRandomDistribution> _distribution;
};

}  // namespace gems
