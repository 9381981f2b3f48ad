/*
 * Prepares weighted draws of landing slots for one board and risk, and hands them out one by one.
 * Choose picks the weights for the player's number of plays and counts how many draws remain until
 * the next tier; Next uses up that count, and once AreUsedUp says so, Choose has to run again.
 */
#include "games/drop/plinko/SlotDraws.h"

#include <algorithm>
#include <limits>
#include <stdexcept>

namespace gems {

void SlotDraws::Choose(const PlinkoModel& model, int boardIndex, int riskIndex, int64_t playCount) {
  constexpr int64_t kNever = std::numeric_limits<int64_t>::max();
  constexpr int64_t kFewestSamples = 10, kMostSamples = 1000;
  const PlinkoBoardModel& board = model.BoardModels.at(boardIndex);
  const auto& tiers = board.WinPercentages;
  _key = "pb_" + std::to_string(boardIndex) + "_" + std::to_string(riskIndex);
  // Has to come before _remaining is set anew, as it asks about the old count.
  if (!tiers.empty() && AreUsedUp()) _sequences.Refresh();

  _remaining = kNever;
  std::vector<float> weights;
  if (tiers.empty()) {
    weights = GetProbabilities(board.SlotCount());
  } else {
    const SlotProbability* tier = FindSegment(tiers, playCount, &SlotProbability::MinPlayCount);
    if (!tier) throw std::logic_error("No weights for " + std::to_string(playCount) + " plays");
    weights = tier->Probabilities.at(riskIndex);
    for (const SlotProbability& next : tiers) {
      // Taking the minimum finds the nearest later tier in whatever order they are listed.
      if (next.MinPlayCount > playCount) _remaining = std::min(_remaining, next.MinPlayCount - playCount);
    }
  }
  // With 480 plays and the next tier at 500 this gives 20; 3 plays left give 10, and no further
  // tier gives 1000. Clamping first also keeps the value within an int.
  const auto samples = static_cast<int>(std::clamp(_remaining, kFewestSamples, kMostSamples));
  _sequences.AddDistribution(weights, samples * model.SampleFactor, _key, model.SampleSaveThreshold);
}

int SlotDraws::Next() {
  --_remaining;
  return _sequences.GetValue(_key);
}

}  // namespace gems
