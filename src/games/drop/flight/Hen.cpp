/*
 * Builds a hen from layered pictures and moves its wings by the clock. AddHen creates the
 * character, hangs the parts on an inner node and hands the wings to Wingbeat, which turns them
 * and lifts that node on every update. The faces are registered by state, so the character can
 * swap eyes without knowing the parts.
 */
#include <cmath>

#include "games/drop/flight/Characters.h"
#include "games/drop/flight/Figure.h"
#include "platform/app/Clock.h"

namespace gems {
namespace {

// The wings beat, faster down than up, and every beat lifts the hen a little.
class Wingbeat : public Component {
 public:
  Ref<FlightCharacter> hen;
  Ref<Node> near, far;

  void OnUpdate() override {
    constexpr float kFolded = 52, kUp = 40, kDown = -34, kBeat = 0.26f, kShareDown = 0.4f;
    float wing = kFolded, lift = 0;
    if (hen->state() != FlightCharacter::State::Idle) {
      const float beat = std::fmod(Clock::Get().Time() / kBeat, 1.0f);
      // Runs from 0 to 1 in the first 40 % of a beat and back in the other 60 %. At beat = 0.2 it
      // is 0.5, and so is eased, which puts the wing at 3 degrees and the lift at 4.
      const float down = beat < kShareDown ? beat / kShareDown : (1 - beat) / (1 - kShareDown);
      const float eased = (1 - std::cos(down * kPi)) / 2;
      wing = Lerp(kUp, kDown, eased);
      lift = 8 * eased;
    }
    near->SetRotation(wing);
    far->SetRotation(wing - 24);
    node().SetAnchoredY(lift);
  }
};

}  // namespace

FlightCharacter& AddHen(Node& parent) {
  using State = FlightCharacter::State;
  FlightCharacter& hen = AddCharacter(parent, "Hen");
  // A node of its own, because Wingbeat overwrites its anchored y on every update and would
  // otherwise fight with whatever moves the figure.
  Node& lifted = hen.figure->AddChild("Lifted", Place::Center({}, {}));
  const Figure figure(lifted, {400, 360}, {205, 180}, 1.06f);
  constexpr Vec2 kShoulder{220, 180};
  auto& wings = lifted.Add<Wingbeat>();
  wings.hen = hen;

  // The parts are added from back to front: the far wing comes before the body, the near one last.
  wings.far = figure.Add("art/flight/hen-1-wing", kShoulder).node();
  wings.far->SetAnchoredPosition({38, 14});
  wings.far->SetScale(0.86f);
  figure.Add("art/flight/hen-1-tail");
  figure.Add("art/flight/hen-legs");
  figure.Add("art/flight/hen-1-body");
  const Ref<Node> eye = figure.Add("art/flight/hen-eye").node();
  const Ref<Node> goggles = figure.Add("art/flight/hen-goggles").node();
  hen.faces.Add(State::Idle, {eye});
  hen.faces.Add(State::Fly, {eye, goggles});
  hen.faces.Add(State::Win, {figure.Add("art/flight/hen-eye-win").node()});
  hen.faces.Add(State::Crash, {figure.Add("art/flight/hen-eye-hurt").node()});
  wings.near = figure.Add("art/flight/hen-1-wing", kShoulder).node();
  hen.flySound = Audio::Get().Clip("HumLoop");
  hen.crashSound = Audio::Get().Clip("Squawk");
  return hen;
}

}  // namespace gems
