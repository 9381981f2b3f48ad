#pragma once

#include "games/specialty/brennel/BrennelBoost.h"
#include "games/specialty/brennel/Goalkeeper.h"
#include "games/specialty/brennel/ShootPoint.h"

namespace gems {

// The keeper stands in ice. Every shot scores that does not hit him.
class FreezeController : public BrennelBoost<FreezeStateChangedEvent> {
 public:
  std::vector<int> exceptionShootPointIds{5};  // before which he stands
  Ref<Goalkeeper> goalkeeper;

  bool IsException(int id) const;
  bool ResolveIsGoal(const ShootPoint& point) const { return !IsException(point.Id()); }
  // Any at which a shot scores, if there is one.
  Ref<ShootPoint> SelectShootPoint(const std::vector<Ref<ShootPoint>>& activePoints) const;

 protected:
  const TimedFeatureModel& Model() const override;
  void ShowState(bool isActive) override { goalkeeper->SetFrozen(isActive); }
  void ShowTimeLeft(float share) override { goalkeeper->ShowMelted(1 - share); }
};

}  // namespace gems
