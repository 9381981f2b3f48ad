#pragma once

#include "foundation/draws/CachedRandomDistribution.h"
#include "games/specialty/scratch/ScratchModel.h"

namespace gems {

// What a card holds. It is decided before the card is dealt.
struct ScratchDraw {
  ScratchCardItemModel item;
  int winningCount = 0;            // so many equal amounts win on it
  std::vector<float> multipliers;  // of the cells, from left to right and from top to bottom
  std::string skin;                // content key of its picture; empty: the usual one
};

class ScratchDraws {
 public:
  // Each kind of card goes on in a sequence of its own, also after a restart.
  ScratchDraw Generate(const SegmentedScratchCardModel& segment, int riskIndex, int cardIndex);

 private:
  MultipleCachedRandomDistribution _outcomes;
};

// Completes the values of a card with others of which none occurs `matchCount` times, in random order.
void FillRemainingRandom(std::vector<float>& values, const std::vector<float>& candidates, int totalCount,
                         int matchCount);

}  // namespace gems
