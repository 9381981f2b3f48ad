#pragma once

#include "frame/machines/BaseMachine.h"
#include "platform/tween/Curve.h"

namespace gems {

// One flight: how its multiplier climbs, and where that ends.
struct FlightConfig {
  float TargetMultiplier = 0;  // there it flies away
  float StartMultiplier = 1;
  float EndMultiplier = 0;     // there it would be after all its time
  Seconds TotalFlyDuration{};  // from the start to the end
  Curve EaseCurve = Curve::Line();
  Seconds CompletionDelay = 3s;  // for which the target stays in sight
};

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
