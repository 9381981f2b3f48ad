/*
 * Turns a board's configuration into slots, weights and payouts, and refuses a configuration that
 * breaks the rules the game counts on. Validate takes the number of risks from the first slot of
 * the first board and holds all boards to it through ValidateFor; the first broken rule throws.
 * The two free functions keep no state: one makes default weights, the other a chip's reward.
 */
#include "games/drop/plinko/PlinkoModel.h"

#include <algorithm>
#include <cmath>
#include <numeric>
#include <stdexcept>

#include "games/drop/plinko/SlotController.h"
#include "platform/data/Amounts.h"

namespace gems {
namespace {

void Check(bool holds, const char* problem) {
  if (!holds) throw std::runtime_error(problem);
}

}  // namespace

std::vector<SlotModel> PlinkoBoardModel::GetSlotsByRisk(int riskIndex) const {
  std::vector<SlotModel> slots;
  for (const ChanceItem& item : ChanceItems) slots.push_back(item.GetSlotByRisk(riskIndex));
  return slots;
}

// No thresholds at all is a valid setting and stays an empty list; otherwise a risk beyond the
// list throws.
std::vector<float> PlinkoBoardModel::ColorThresholds(int riskIndex) const {
  return SlotColorThresholds.empty() ? std::vector<float>() : SlotColorThresholds.at(riskIndex);
}

// A draw beyond the weights gives the leftmost slot, which is the dearest one.
void PlinkoBoardModel::ValidateFor(size_t risks) const {
  Check(SlotCount() >= 3 && SlotCount() <= SlotController::kMostSlots, "a board needs 3 to 27 slots");
  Check(SpawnCount >= 1 && SpawnCount <= 100, "a play drops 1 to 100 chips");
  for (const ChanceItem& item : ChanceItems) Check(item.SlotModels.size() >= risks, "a slot lacks a risk");

  // A player with 0 plays must find a tier too, so one has to begin at 0 or below. Without tiers
  // there is nothing to find.
  bool hasFirstTier = WinPercentages.empty();
  for (const SlotProbability& tier : WinPercentages) {
    hasFirstTier |= tier.MinPlayCount <= 0;
    Check(tier.Probabilities.size() >= risks, "weights are missing for a risk");
    for (const auto& weights : tier.Probabilities) {
      Check(std::ssize(weights) == SlotCount(), "not one weight for each slot");
      // Added up as doubles, with 0.0001 of room for weights that were rounded to floats.
      Check(std::accumulate(weights.begin(), weights.end(), 0.0) >= 0.9999, "weights that don't add up to 1");
    }
  }
  Check(hasFirstTier, "no weights for new players");

  if (SlotColorThresholds.empty()) return;
  Check(SlotColorThresholds.size() >= risks, "colours are missing for a risk");
  for (size_t risk = 0; risk < risks; ++risk) {
    const std::vector<float>& thresholds = SlotColorThresholds[risk];
    Check(!thresholds.empty() && thresholds.size() <= 3, "1 to 3 bands of colour");
    // The largest threshold has to lie above the multipliers, not on them: with a last threshold
    // of 10, a slot of 10 is refused and one of 9.9 passes.
    const float last = std::ranges::max(thresholds);
    for (const ChanceItem& item : ChanceItems) {
      Check(item.SlotModels[risk].Multiplier < last, "a multiplier beyond the last colour");
    }
  }
}

void PlinkoModel::Validate() const {
  Check(!BoardModels.empty() && !BoardModels.front().ChanceItems.empty(), "no boards");
  Check(SampleFactor >= 1 && SampleFactor <= 100, "a sample_factor outside 1 to 100");
  Check(SampleSaveThreshold >= 1, "sample_save_threshold begins at 1");
  // Reads the first slot of the first board, so the check for empty lists has to come before it.
  const size_t risks = BoardModels.front().ChanceItems.front().SlotModels.size();
  Check(risks > 0, "a slot without risks");
  for (const BetsByRiskSegment& segment : BetsByRiskSegments) {
    Check(segment.BetsByRisk.size() >= risks, "bets are missing for a risk");
  }
  const bool hasBetsForAll = FindSegmentForBalance(BetsByRiskSegments, 0) != nullptr;
  for (const PlinkoBoardModel& board : BoardModels) {
    board.ValidateFor(risks);
    Check(hasBetsForAll || !board.Bets.empty(), "a board without bets");
    Check(std::ranges::all_of(board.Bets, [](int64_t bet) { return bet > 0; }), "a bet that costs nothing");
  }
}

// Slot i weighs C(n - 1, i) to the power alpha, divided by the sum. For n = 3 and alpha = 0.75 the
// coefficients 1, 2, 1 become 1, 1.68, 1, and the shares about 0.27, 0.46, 0.27.
std::vector<float> GetProbabilities(int n, double alpha) {
  if (n < 1) throw std::out_of_range("n must be positive");
  // Logarithms of factorials: those of long boards don't fit into a double.
  std::vector<double> logs(static_cast<size_t>(n), 0);
  for (size_t k = 2; k < logs.size(); ++k) logs[k] = logs[k - 1] + std::log(static_cast<double>(k));
  std::vector<double> weights;
  for (size_t i = 0; i < logs.size(); ++i)
    weights.push_back(alpha * (logs.back() - logs[i] - logs[logs.size() - 1 - i]));
  // Taking off the largest logarithm makes the heaviest weight exp(0) = 1, so that nothing
  // overflows and the sum is at least 1.
  const double largest = std::ranges::max(weights);
  double sum = 0;
  for (double& weight : weights) sum += weight = std::exp(weight - largest);
  std::vector<float> shares;
  for (double weight : weights) shares.push_back(static_cast<float>(weight / sum));
  return shares;
}

// With a multiplier of 0.25, a bet of 10 pays 2, while a bet of 2 comes to 0 after truncation and
// so pays 2 as well.
int64_t ChipReward(int64_t bet, float multiplier) {
  const int64_t reward = TimesTruncated(bet, multiplier);
  return reward == 0 ? bet : reward;
}

}  // namespace gems
