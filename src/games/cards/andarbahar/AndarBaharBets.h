#pragma once

#include <array>
#include <memory>
#include <string_view>
#include <vector>

#include "foundation/draws/CachedRandomDistribution.h"
#include "frame/bets/BetsWithOption.h"
#include "games/cards/andarbahar/AndarBaharModel.h"

namespace gems {

enum class AndarBaharSide : int { Andar, Bahar };
inline constexpr std::array<std::string_view, 2> kAndarBaharSides{"ANDAR", "BAHAR"};

// That gets the card of this number, from 1 on: Andar begins.
constexpr AndarBaharSide AndarBaharSideOf(int card) {
  return card % 2 == 1 ? AndarBaharSide::Andar : AndarBaharSide::Bahar;
}

// The two sides, then the ranges.
std::vector<BetsWithOption> AndarBaharOptions(const AndarBaharSegmentModel& segment);

// Of a round that ends with the card of this number.
bool HasAndarBaharOptionWon(const std::vector<BetsWithOption>& options, size_t option, int count);
int64_t AndarBaharRewardOf(const std::vector<BetsWithOption>& options, size_t option, int count);
struct AndarBaharPayout {
  int64_t reward = 0;
  float multiplier = 0;  // of all that have won, added up
};
AndarBaharPayout AndarBaharPayoutOf(const std::vector<BetsWithOption>& options, int count);

// Whether the player may have his chips back once both sides have equally many cards. Not when he could know by
// then that one of his ranges has won or lost.
bool CanStopAndarBahar(const std::vector<BetsWithOption>& options, const AndarBaharSegmentModel& segment,
                       int highestCount);

// Draws how many cards a round takes, and with it the side that wins.
class AndarBaharDraws {
 public:
  AndarBaharDraws(const AndarBaharSegmentModel& segment, int segmentIndex);
  int NextCount(AndarBaharSide playersSide);

 private:
  std::vector<RangeBet> _ranges;
  std::unique_ptr<CachedRandomDistribution> _sideWinDistribution, _rangeDistribution;
};

}  // namespace gems
