/*
 * Checks the configured numbers and answers what the game asks of them. The Validate methods throw
 * on a list that must not be empty or a value out of range, and the lookups below rely on that. A
 * pop is drawn from weights made of the kind's own chance, while colour and phase are worked out
 * anew at each call.
 */
#include "games/board/quistal/BubbleModel.h"

#include <algorithm>
#include <stdexcept>

#include "foundation/draws/CachedRandomDistribution.h"
#include "foundation/util/EngineUtils.h"

namespace gems {
namespace {

constexpr int kSampleCount = 1000;
constexpr int kMostOfAKind = 100;

}  // namespace

void BubblePopModel::Validate() const {
  // Written as a negation so that NaN, which fails both comparisons, is turned down too.
  if (!(PopProbability >= 0 && PopProbability <= 1)) throw std::runtime_error("a chance outside 0 to 1");
  // The minimum may be 0, but the maximum has to be from 1 to 100.
  if (MinBubbleCount < 0 || MaxBubbleCount < 1 || MinBubbleCount > MaxBubbleCount ||
      MaxBubbleCount > kMostOfAKind) {
    throw std::runtime_error("an impossible number of bubbles");
  }
}

// The distribution is made at the first draw and then kept, so later draws go on with the same
// one. Its weights stand in the order stay, pop: a chance of 0.3 gives 0.7 and 0.3, and the value
// 1 means a pop. Copies made after that share it through the pointer.
bool BubblePopModel::DrawPop() const {
  if (!_distribution) {
    _distribution =
        DistributorCreation::CreateRandomDistribution({1 - PopProbability, PopProbability}, kSampleCount);
  }
  return _distribution->GetValue() == 1;
}

void BubbleBoardModel::Validate() const {
  if (Bubbles.empty()) throw std::runtime_error("a board without bubbles");
}

void BubbleRiskModel::Validate() const {
  if (Boards.empty()) throw std::runtime_error("a risk without boards");
}

void BubbleSegmentModel::Validate() const {
  if (ModelsByRisk.empty()) throw std::runtime_error("a segment without risks");
}

Color BubblePhaseModel::Color() const {
  try {
    // starts_with gives 0 or 1, which is just the number of characters to skip: both "#FFAA00" and
    // "FFAA00" arrive as "FFAA00".
    return EngineUtils::HexToColor(std::string_view(ColorHex).substr(ColorHex.starts_with('#')));
  } catch (const std::invalid_argument&) {
    return gems::Color::White();
  }
}

void BubbleModel::Validate() const {
  if (Phases.empty()) throw std::runtime_error("no look for the bubbles");
}

// With thresholds 2, 5 and 10, a multiplier of 5 gives index 1, 5.1 gives 2, and 50 finds none and
// is held at the last, 2. Without phases the result would be -1, which is why Validate insists on
// one.
int BubbleModel::PhaseIndexOf(float multiplier) const {
  const auto phase = std::ranges::find_if(
      Phases, [multiplier](const BubblePhaseModel& one) { return one.Threshold >= multiplier; });
  return static_cast<int>(std::min(phase - Phases.begin(), std::ssize(Phases) - 1));
}

}  // namespace gems
