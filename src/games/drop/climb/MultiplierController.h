#pragma once

#include "frame/machines/BaseFlightMachine.h"
#include "games/drop/climb/PhaseController.h"
#include "platform/canvas/Text.h"
#include "platform/tween/Tween.h"

namespace gems {

// The multiplier of a flight: what it is at any moment, and the large number that shows it.
class MultiplierController : public IMultiplierController {
 public:
  Ref<Text> number, times;  // the "x" is smaller and follows the digits
  Ref<Graphic> glow;        // behind the number, the warmer the higher that is
  Color flewAwayColor = Color::White();
  Ref<PhaseController> phases;

  // With every frame of the climb, and 0 when nothing is shown any more.
  Delegate<float> onMultiplierUpdated;

  void Evaluate(const FlightConfig& flight) override;
  void ResetMultiplier() override;
  // The climb is over: here for a player who has cashed out, or at the flight's end, which nobody has.
  void StopAt(float multiplier);
  void ShowFlewAway();
  // From now on it climbs so many times as fast, and beats no more.
  void Hurry(float times);

  // In hundredths, halves to the even one; as it is paid.
  float CalculateMultiplier(Seconds flightTime) const;
  Seconds FlightTime() const;

  void OnCreate() override;
  void OnUpdate() override;

 private:
  void Show(float multiplier);
  void OnColorUpdate(Color color, float progress);
  void OnPulse(int phase);

  FlightConfig _flight;
  double _start = 0;
  float _haste = 1;
  bool _isClimbing = false;
  Tween _pulse;
};

}  // namespace gems
