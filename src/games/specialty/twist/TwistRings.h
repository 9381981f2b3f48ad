#pragma once

#include <array>
#include <vector>

#include "games/specialty/twist/TwistModel.h"

namespace gems {

enum class PayoutType { All, Partial };

// Where a ring has landed: how many of its steps are reached, and which kind of step the last one is.
struct RingLanding {
  int StepIndex = 0;
  RingStepType Type{};
  float Value = 0;
};
using RingLandings = std::vector<RingLanding>;

// A ring has reached so many of its steps.
class TwistRing {
 public:
  // Another ladder may be shorter, and pay at once where the ring stands: then it slides back for nothing.
  void Configure(const RingModel& model, bool keepsProgress);
  // With all steps on which it lands on the way: one that pays at once lets it slide back.
  RingLandings MoveTo(int stepIndex);

  const RingModel& model() const { return *_model; }
  int stepIndex() const { return _stepIndex; }
  int StepCount() const { return static_cast<int>(_model->Steps.size()); }
  // The last step that is reached, or one so far away from it. Nothing before the first.
  RingStep GetStep(int offset = 0) const;

 private:
  const RingModel* _model = nullptr;
  int _stepIndex = 0;
};

// The three rings of a round, and what they are worth.
class TwistRings {
 public:
  using Landings = std::array<RingLandings, kTwistRings>;

  void Configure(const TwistRiskModel& risk, bool keepsProgress);
  // A colour lifts its ring by so many steps, black pulls all of them back by one.
  Landings Spin(ElementType element, int progress);
  // After a collect: everything, or the top step of each.
  void StartOver(PayoutType payout);
  void Restore(const Landings& landings);

  bool HasProgress() const;
  float Multiplier(PayoutType payout) const;
  // Of all, after the next black hole.
  float MultiplierAfterBlack() const;
  const TwistRing& ring(int index) const { return _rings[index]; }

 private:
  std::array<TwistRing, kTwistRings> _rings;  // blue, green, red
};

}  // namespace gems
