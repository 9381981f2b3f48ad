#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "foundation/draws/CachedRandomDistribution.h"

namespace gems {

// Decides how many gems the player finds before the bomb, wherever he taps. The draws go on after a restart.
class RevealDraws {
 public:
  struct Odds {
    std::vector<float> probabilities;  // of no gem, of one...
    int gemCount = 0, cellCount = 0;
    std::string key;  // under which the draws are kept
    int sampleCount = 0;
  };
  explicit RevealDraws(Odds odds) : _odds(std::move(odds)) {}

  // Bombs that have left the board make gems more likely.
  int GetAllowedReveals(int explodedBombCount);

 private:
  std::unique_ptr<CachedRandomDistribution> CreateDistribution(int explodedBombCount) const;

  Odds _odds;
  std::map<int, std::unique_ptr<CachedRandomDistribution>> _distributions;  // by exploded bombs
};

// The same weights for a board with fewer cells and as many gems.
std::vector<float> BoostedProbabilities(std::vector<float> probabilities, int cellCount, int activeCellCount);

}  // namespace gems
