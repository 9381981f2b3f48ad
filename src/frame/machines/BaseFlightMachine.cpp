/*
 * Starts the climb of a flight's multiplier, works out when it reaches its target, and announces
 * the flying away and the end.
 */
#include "frame/machines/BaseFlightMachine.h"

#include "foundation/events/FlightEvents.h"
#include "ui/animations/TweenUtils.h"

namespace gems {

void BaseFlightMachine::StartEvaluate() {
  IsRunning = true;
  multiplierController->Evaluate(Config);
}

Seconds BaseFlightMachine::CalculateTargetTime() const {
  const float whole = Config.EndMultiplier - Config.StartMultiplier;
  // From 1 to 11 with a target of 6, the way is 5 / 10 = 0.5. Without a climb it is 0, which
  // avoids dividing by zero.
  const float way = whole == 0 ? 0 : Clamp01((Config.TargetMultiplier - Config.StartMultiplier) / whole);
  return TweenUtils::FindInverseEase(Config.EaseCurve, way, Config.TotalFlyDuration);
}

void BaseFlightMachine::RaiseFlyAway() const {
  Raise(FlyAwayEvent{.TargetMultiplier = Config.TargetMultiplier});
}

void BaseFlightMachine::RaiseFlightCompleted() {
  IsRunning = false;
  Raise(FlightCompletedEvent{});
}

}  // namespace gems
