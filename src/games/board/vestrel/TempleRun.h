#pragma once

#include "foundation/draws/CachedRandomDistribution.h"
#include "games/board/vestrel/VestrelModel.h"

namespace gems {

// What a run has come to, and the draw that decides the next lane. What is held, or the worth of the stake, is worth
// as much as the chance of more.
class TempleRun {
 public:
  void Start(const VestrelModel& model, const TempleRiskModel& risk);

  int Step() const { return _step; }
  bool IsLastStep() const { return _step + 1 == std::ssize(_risk->ChanceItems); }
  // What taking that lane would lift the multiplier to.
  float TargetMultiplier(int lane) const;
  bool DrawPass(int lane);
  void Pass(float multiplier);

 private:
  const VestrelModel* _model = nullptr;
  const TempleRiskModel* _risk = nullptr;
  int _step = 0;
  float _multiplier = 0;
  CachedPercentDistribution _passes{"vestrel_lane_selection_probability"};
};

}  // namespace gems
