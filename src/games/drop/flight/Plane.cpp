/*
 * Builds a plane from layered pictures and keeps its loose parts moving. AddPlane registers the
 * faces by state and gives PlaneMotion the plane, the scarf and the propeller, which it uses
 * without a check on each update. The motion follows from the clock and the state alone, so
 * nothing has to be started or stopped.
 */
#include <cmath>

#include "games/drop/climb/Figure.h"
#include "games/drop/flight/Characters.h"
#include "platform/app/Clock.h"

namespace gems {
namespace {

// The scarf waves and the propeller turns as long as the plane is in the air.
class PlaneMotion : public Component {
 public:
  Ref<FlightCharacter> plane;
  Ref<Node> scarf, propeller;

  void OnUpdate() override {
    const float time = Clock::Get().Time();
    // Anything but Idle counts, so the parts keep moving through Win and Crash too.
    const bool isFlying = plane->state() != FlightCharacter::State::Idle;
    scarf->SetRotation(isFlying ? 5 * std::sin(time * 2 * kPi / 0.5f) : 14);
    // The turning is a flicker: in each 0.08 s the picture is 0.92 high for the first half and
    // full for the second.
    propeller->SetScale({1, isFlying && std::fmod(time, 0.08f) < 0.04f ? 0.92f : 1});
    node().SetRotation(isFlying ? 1.5f * std::sin(time * 2 * kPi / 1.8f) : 0);
  }
};

}  // namespace

FlightCharacter& AddPlane(Node& parent) {
  using State = FlightCharacter::State;
  FlightCharacter& plane = AddCharacter(parent, "Plane");
  // PlaneMotion sets this node's rotation outright, so it has to be another than the figure's own.
  Node& rocking = plane.figure->AddChild("Rocking", Place::Center({}, {}));
  const Figure figure(rocking, {460, 340}, {230, 170}, 1);
  auto& motion = rocking.Add<PlaneMotion>();
  motion.plane = plane;

  Image& tail = figure.Add("art/flight/plane-tail");
  motion.scarf = figure.Add("art/flight/plane-scarf", {228, 94}).node();
  const Ref<Node> calm = figure.Add("art/flight/plane-pilot").node();
  plane.faces.Add(State::Idle, {calm});
  // The same node serves two states; it is added once and listed twice.
  plane.faces.Add(State::Fly, {calm});
  plane.faces.Add(State::Win, {figure.Add("art/flight/plane-pilot-win").node()});
  plane.faces.Add(State::Crash, {figure.Add("art/flight/plane-pilot-hurt").node()});
  Image& body = figure.Add("art/flight/plane-body");
  figure.Add("art/flight/plane-trim");
  motion.propeller = figure.Add("art/flight/plane-prop", {406, 178}).node();
  Image& wing = figure.Add("art/flight/plane-wing");
  plane.tinted = {tail, body, wing};
  plane.flySound = Audio::Get().Clip("HumLoop");
  return plane;
}

}  // namespace gems
