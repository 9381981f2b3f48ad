/*
 * Keeps the progress of the rings and works out what they are worth. Spins, collects, restores and
 * changes of ladder all go through TwistRing::MoveTo, which keeps a ring within its ladder and
 * never leaves it on a step that pays at once. The multipliers are then summed from the steps
 * where the rings rest.
 */
#include "games/specialty/twist/TwistRings.h"

#include <algorithm>

namespace gems {

// ---------------------------------------------------------------- one ring

void TwistRing::Configure(const RingModel& model, bool keepsProgress) {
  // Only a pointer is kept, so the model has to outlive the ring or be replaced by another
  // Configure.
  _model = &model;
  MoveTo(keepsProgress ? _stepIndex : 0);
}

// If step 8 of 8 pays at once and the ring slides back by 3, a move from 7 to 8 returns two
// landings, 8 and 5. Step 0 counts as regular, so the slide ends there at the latest.
RingLandings TwistRing::MoveTo(int stepIndex) {
  RingLandings landings;
  while (true) {
    _stepIndex = std::clamp(stepIndex, 0, StepCount());
    const RingStep step = GetStep();
    landings.push_back({_stepIndex, step.Type, step.Value});
    if (step.Type != RingStepType::InstantReward) return landings;
    stepIndex = _stepIndex - _model->RewindStepCount;
  }
}

RingStep TwistRing::GetStep(int offset) const {
  // Reached steps count from 1, the vector from 0: at step 3, offset 0 reads Steps[2] and offset
  // -1 reads Steps[1].
  const int position = _stepIndex - 1 + offset;
  if (_stepIndex == 0 || position < 0) return {};
  return _model->Steps[std::min(position, StepCount() - 1)];
}

// ---------------------------------------------------------------- all of them

void TwistRings::Configure(const TwistRiskModel& risk, bool keepsProgress) {
  for (size_t i = 0; i < _rings.size(); ++i) _rings[i].Configure(risk.Rings.at(i), keepsProgress);
}

TwistRings::Landings TwistRings::Spin(ElementType element, int progress) {
  Landings landings;
  for (size_t i = 0; i < _rings.size(); ++i) {
    const bool isOwn = static_cast<int>(element) == static_cast<int>(ElementType::Blue) + static_cast<int>(i);
    const int moved = isOwn ? progress : element == ElementType::Black ? -1 : 0;
    landings[i] = _rings[i].MoveTo(_rings[i].stepIndex() + moved);
  }
  return landings;
}

void TwistRings::StartOver(PayoutType payout) {
  for (TwistRing& ring : _rings) ring.MoveTo(payout == PayoutType::All ? 0 : ring.stepIndex() - 1);
}

void TwistRings::Restore(const Landings& landings) {
  for (size_t i = 0; i < _rings.size(); ++i) _rings[i].MoveTo(landings[i].back().StepIndex);
}

bool TwistRings::HasProgress() const {
  return std::ranges::any_of(_rings, [](const TwistRing& ring) { return ring.stepIndex() > 0; });
}

float TwistRings::Multiplier(PayoutType payout) const {
  float all = 0, below = 0;
  for (const TwistRing& ring : _rings) {
    all += ring.GetStep().Value;
    // If two rings are worth 2 and 1.5, with 1.2 and nothing one step below, all pays 3.5 and
    // partial 2.3. With nothing below on any ring, partial would equal all, so it is 0.
    below += ring.GetStep(-1).Value;
  }
  if (payout == PayoutType::All) return all;
  return below > 0 ? all - below : 0;
}

float TwistRings::MultiplierAfterBlack() const {
  TwistRings after = *this;
  after.Spin(ElementType::Black, 1);
  return after.Multiplier(PayoutType::All);
}

}  // namespace gems
