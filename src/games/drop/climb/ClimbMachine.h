#pragma once

#include "frame/machines/BaseFlightMachine.h"
#include "games/drop/climb/MultiplierController.h"

namespace gems {

// Lets a multiplier climb to the round's end point. Until then the player can cash out.
class ClimbMachine : public BaseFlightMachine {
 public:
  Ref<MultiplierController> multiplier;
  Ref<PhaseController> phases;

  bool IsClimbing() const { return _isClimbing && !IsOver(); }
  // At what the player would be paid now. Neither rounding nor a long frame brings it above the end point.
  float ReachedMultiplier() const;
  // Where nobody is too late: who has waited for the top of the board is paid it.
  bool EndsAtTop() const { return Config.TargetMultiplier >= Config.EndMultiplier; }
  // He is paid at that, and the climb ends there.
  virtual void CashOut(float reached);

  void OnCreate() override { multiplierController = multiplier; }

 protected:
  // True when it has got away with the stake. Begins at once: what may fail comes after the call, so that the
  // climb doesn't depend on it.
  Task<bool> Climb(FlightConfig climb);

 private:
  bool IsOver() const { return multiplier->FlightTime() >= _endTime; }

  bool _isClimbing = false;
  Seconds _endTime{};
};

}  // namespace gems
