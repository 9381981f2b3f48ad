#pragma once

#include "foundation/draws/CachedRandomDistribution.h"
#include "games/drop/plinko/PlinkoModel.h"

namespace gems {

// The slots in which chips will land, drawn before they fall. Every board and risk has a saved sequence of
// its own, so that outcomes go on where they were after a restart.
class SlotDraws {
 public:
  void Choose(const PlinkoModel& model, int boardIndex, int riskIndex, int64_t playCount);
  // Players with more plays have other weights: choose again.
  bool AreUsedUp() const { return _remaining <= 0; }
  int Next();

 private:
  std::string _key;
  MultipleCachedRandomDistribution _sequences;
  int64_t _remaining = 0;
};

}  // namespace gems
