/*
 * Runs one climb from its config until the end time has passed or a cash-out clears the flag.
 */
#include "games/drop/climb/ClimbMachine.h"

#include <algorithm>

#include "platform/tasks/Waits.h"

namespace gems {

Task<bool> ClimbMachine::Climb(FlightConfig climb) {
  Config = std::move(climb);
  _endTime = CalculateTargetTime();
  _isClimbing = true;
  StartEvaluate();
  co_await Until([this] { return !IsClimbing(); }, DestroyToken());
  // The flag is still set only if nobody has cashed out. It is read and cleared in one step.
  co_return std::exchange(_isClimbing, false) && !EndsAtTop();
}

float ClimbMachine::ReachedMultiplier() const {
  return std::min(multiplier->CalculateMultiplier(multiplier->FlightTime()), Config.TargetMultiplier);
}

void ClimbMachine::CashOut(float reached) {
  _isClimbing = false;
  multiplier->StopAt(reached);
}

}  // namespace gems
