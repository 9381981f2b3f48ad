#pragma once

#include <array>

#include "games/drop/climb/ClimbMachine.h"
#include "games/drop/flight/FlightCharacter.h"
#include "games/drop/flight/FlightTrail.h"

namespace gems {

// A way through the flight area. It is marked by nodes in it, so that it fits every screen.
struct FlightPath {
  Ref<Node> start, end;
  Ref<Node> trailFoot;
  Vec2 drift;               // once up there: as far away and back, without end
  bool isVertical = false;  // then the trail falls to both sides
};

// Lets somebody fly for as long as the multiplier climbs.
class FlightMachine : public ClimbMachine {
 public:
  Ref<FlightCharacter> character;
  Ref<FlightTrail> trail;
  Ref<Node> ground;                 // falls away below whoever takes off
  std::array<FlightPath, 2> paths;  // the configuration picks one

  Seconds takeOffDuration = 7s;
  Seconds driftDuration = 3s;

  // How long the longest flight would take, and by how many tiles the sky moves meanwhile.
  Delegate<Seconds, float> onFlightStart;
  Delegate<> onFlightEnd, onFlightReset;

  // Back on the ground, and ready.
  void Setup();
  // Ends when the flight does: at its end point, or when the player has cashed out. The last moment stays to
  // be seen until Land.
  Task<> Fly(FlightConfig flight, float backgroundSpeed);
  void Land();

  void OnCreate() override;
  void OnUpdate() override;

 private:
  const FlightPath& Path() const { return paths.at(_flightType); }
  void MoveTo(Seconds flightTime);
  void PutOnGround();
  void OnColorUpdate(Color color, float progress);

  int _flightType = 0;
  float _groundY = 0;
};

}  // namespace gems
