/*
 * Draws how many gems come before the bomb. GetAllowedReveals keeps a distribution for each number
 * of exploded bombs, made by CreateDistribution when it is first needed, and BoostedProbabilities
 * adapts the weights once bombs have gone.
 */
#include "games/board/cells/RevealDraws.h"

#include <numeric>

#include "platform/data/Format.h"

namespace gems {
namespace {

// Boards from which bombs have gone are rare.
constexpr int kBoostedSampleCount = 100;

}  // namespace

int RevealDraws::GetAllowedReveals(int explodedBombCount) {
  const int activeCells = _odds.cellCount - explodedBombCount;
  // No bomb is left to meet, so no draw is spent: 25 cells with 20 gems and 5 exploded bombs allow
  // 20.
  if (_odds.gemCount >= activeCells) return activeCells;
  auto& distribution = _distributions[explodedBombCount];
  if (!distribution) distribution = CreateDistribution(explodedBombCount);
  return distribution->GetValue();
}

std::unique_ptr<CachedRandomDistribution> RevealDraws::CreateDistribution(int explodedBombCount) const {
  std::vector<float> probabilities = _odds.probabilities;
  int sampleCount = _odds.sampleCount;
  if (explodedBombCount > 0) {
    probabilities = BoostedProbabilities(probabilities, _odds.cellCount, _odds.cellCount - explodedBombCount);
    sampleCount = kBoostedSampleCount;
  }
  return DistributorCreation::CreateCachedRandomDistribution(
      probabilities, sampleCount, Format("{0}_bc{1}", _odds.key, explodedBombCount), 1);
}

std::vector<float> BoostedProbabilities(std::vector<float> probabilities, int cellCount,
                                        int activeCellCount) {
  const float factor = static_cast<float>(cellCount) / static_cast<float>(activeCellCount);
  const float sum = std::accumulate(probabilities.begin(), probabilities.end(), 0.0f);
  // From 10 cells to 8 the factor is 1.25: {0.4, 0.4, 0.2} becomes {0.25, 0.5, 0.25}, and the sum
  // stays 1. The list must not be empty.
  for (size_t gems = 1; gems < probabilities.size(); ++gems) probabilities[gems] *= factor;
  // What they have gained, the bomb at the first tap has lost.
  probabilities.front() -= std::accumulate(probabilities.begin(), probabilities.end(), 0.0f) - sum;
  return probabilities;
}

}  // namespace gems
