#pragma once

#include "frame/machines/BaseMachine.h"
#include "frame/machines/FlightConfig.h"

namespace gems {

// Shows the multiplier of a flight while it climbs.
class IMultiplierController : public TarvoBehaviour {
 public:
  virtual void Evaluate(const FlightConfig& flight) = 0;
  virtual void ResetMultiplier() = 0;
};

// Of the games in which a multiplier climbs until it flies away with the stakes of those who still wait.
class BaseFlightMachine : public BaseMachine {
 public:
  Ref<IMultiplierController> multiplierController;
  FlightConfig Config;  // of the present round

  void StartEvaluate();
  void ResetEvaluate() { multiplierController->ResetMultiplier(); }
  // When the flight reaches its target.
  Seconds CalculateTargetTime() const;

  void RaiseFlyAway() const;
  void RaiseFlightCompleted();
};

}  // namespace gems
