#pragma once

#include "frame/effects/AxisShifter.h"
#include "games/drop/flight/FlightMachine.h"

namespace gems {

// What the flight passes: the sky scrolls, things sink by at both sides, and now and then a station with the
// flag of the player's country.
class FlightBackground : public TarvoBehaviour {
 public:
  struct Sky {
    Ref<AxisShifter> shifter;
    float speed = 1;  // the nearer, the faster
  };
  std::vector<Sky> skies;
  Ref<Image> streaks;                             // only seen in flight; may be missing
  static constexpr Vec2 kStreaksTile{720, 1200};  // they grow as the flight gets faster
  std::vector<Ref<Node>> things;                  // each is seen once at a time
  Ref<Node> station;
  Ref<FlightMachine> machine;

  Seconds averageInterval = 1.5s;
  float fallSpeed = 260;  // units a second
  float stationChance = 0.2f;

  void OnEnable() override;
  void OnDisable() override;
  void OnUpdate() override;

 private:
  void OnFlightStart(Seconds longest, float speed);
  void OnFlightEnd();
  void OnFlightReset();
  float Haste() const;  // from 1 on
  void WaitForNext();
  void SpawnNext();
  void Fall(const Ref<Node>& thing, float speed);

  bool _isFlying = false;
  Seconds _untilNext{};
};

}  // namespace gems
