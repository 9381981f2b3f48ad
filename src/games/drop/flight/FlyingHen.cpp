/*
 * Puts a Hen figure into the frame of a FlightCharacter. BuildFlyingHen assembles the parts and
 * sets hen, which the overrides use without a check. Each change of state picks a pose, and the
 * updates in between shed feathers during the flight.
 */
#include "frame/characters/Hen.h"

#include "games/drop/climb/Figure.h"
#include "games/drop/flight/Characters.h"
#include "platform/app/Clock.h"

namespace gems {
namespace {

class FlyingHen : public FlightCharacter {
 public:
  Ref<Hen> hen;

  // One here and there on the way.
  void OnUpdate() override {
    if (state() != State::Fly) return;
    _untilFeather -= Clock::Get().DeltaTime();
    if (_untilFeather > 0s) return;
    // Counts down only in flight, so what is left of the wait carries over to the next one.
    _untilFeather = Seconds(Random::Default().Between(0.7f, 1.4f));
    hen->LoseFeathers();
  }

 protected:
  void Show(State state) override {
    FlightCharacter::Show(state);
    // The state's number is the index, so the poses must stay in the order of
    // FlightCharacter::State.
    constexpr Hen::Pose kPoses[] = {Hen::Pose::Stand, Hen::Pose::Fly, Hen::Pose::Happy, Hen::Pose::Hurt};
    hen->SetPose(kPoses[static_cast<size_t>(state)]);
  }
  void Crash() override {
    FlightCharacter::Crash();
    hen->LoseFeathers(8);
  }

 private:
  Seconds _untilFeather = 0.5s;
};

}  // namespace

void BuildFlyingHen(Node& node, HenLook look) {
  constexpr float kScale = 0.85f;
  node.SetPlace(Place::Center({}, {}));
  auto& flyer = node.Add<FlyingHen>();
  AddParts(flyer);
  flyer.hen = AddHen(*flyer.figure, {35, -180 * kScale}, kScale, look);
  // Hung on the outer node, so that lost feathers do not move along with the flyer.
  flyer.hen->feathers->node().MoveTo(node);
  flyer.flySound = Audio::Get().Clip("HumLoop");
  flyer.crashSound = Audio::Get().Clip("Squawk");
}

}  // namespace gems
