/*
 * Builds a rocket with a glowing engine behind it. AddRocket stacks the halos and the embers under
 * one node, then lays the pictures over them and registers the pilot's faces by state. Embers
 * creates its sparks once and afterwards only places and fades them, computing both from the
 * clock.
 */
#include <cmath>

#include "games/drop/climb/Figure.h"
#include "games/drop/flight/Characters.h"
#include "platform/app/Clock.h"
#include "ui/theme/Blocks.h"

namespace gems {
namespace {

// Light that was added to the blue of the sky would be pink.
void WarmGlow(Node& parent, const Place& place, Color color) {
  auto& glow =
      parent.AddChild("Glow", place).Add<Panel>(0, Panel::Layers{{.kind = Panel::Glow, .fill = color}});
  // The halo is far larger than what it surrounds and must not catch touches meant for something
  // else.
  glow.touchable = false;
}

// Sparks that fall out of the flame and go out.
class Embers : public Component {
 public:
  void OnCreate() override {
    for (int i = 0; i < kCount; ++i) {
      Node& ember = node().AddChild("Ember", Place::Center({}, {}));
      WarmGlow(ember, Place::Center({}, {50, 50}), Warm::Main.WithAlpha(0.9f));
      Glow(ember, Place::Center({}, {18, 18}), Warm::Light);
      // Fades the halo and the core of an ember together through one alpha.
      ember.Add<CanvasGroup>();
    }
  }
  void OnUpdate() override {
    constexpr float kFall = 230, kSpread = 110, kLife = 0.7f;
    for (int i = 0; i < kCount; ++i) {
      const float share = static_cast<float>(i) / kCount;
      // The shares space the ages evenly, so with nine embers and a life of 0.7 s a new one starts
      // about every 0.08 s. When the age wraps to 0 the ember is back at the top.
      const float age = std::fmod(Clock::Get().Time() / kLife + share, 1.0f);
      // Gives each ember a fixed side between -1 and 1 that looks scattered: number 1 gets 0.236,
      // number 2 gets -0.528.
      const float aside = std::fmod(static_cast<float>(i) * 0.618f, 1.0f) * 2 - 1;
      // Goes by position among the children, so the embers must stay the first children of this
      // node.
      Node& ember = *node().children()[i];
      // They drift apart as they fall: at half its life an ember is 115 lower, at 0.75 of its
      // spread, and half faded.
      ember.SetAnchoredPosition({aside * kSpread * (0.25f + age), -kFall * age});
      ember.Get<CanvasGroup>()->alpha = 1 - age;
    }
  }

 private:
  static constexpr int kCount = 9;
};

}  // namespace

FlightCharacter& AddRocket(Node& parent) {
  using State = FlightCharacter::State;
  FlightCharacter& rocket = AddCharacter(parent, "Rocket");

  Node& engineGlow = rocket.figure->AddChild("EngineGlow", Place::Center({}, {}));
  WarmGlow(engineGlow, Place::Center({0, -250}, {460, 660}), Warm::Deep.WithAlpha(0.42f));
  WarmGlow(engineGlow, Place::Center({0, -230}, {260, 400}), Warm::Main.WithAlpha(0.8f));
  Glow(engineGlow, Place::Center({0, -190}, {128, 200}), Warm::Light.WithAlpha(0.6f));
  engineGlow.AddChild("Embers", Place::Center({0, -230}, {})).Add<Embers>();
  // One group over halos and embers lets the character dim the whole engine light at once.
  rocket.engineGlow = engineGlow.Add<CanvasGroup>();

  const Figure figure(*rocket.figure, {440, 320}, {234, 160}, 1.2f, 90);
  rocket.flame = figure.Add("art/flight/rocket-flame", {116, 160}).node();
  figure.Add("art/flight/rocket-body");
  const Ref<Node> calm = figure.Add("art/flight/rocket-pilot").node();
  rocket.faces.Add(State::Idle, {calm});
  rocket.faces.Add(State::Fly, {calm});
  rocket.faces.Add(State::Win, {figure.Add("art/flight/rocket-pilot-win").node()});
  rocket.faces.Add(State::Crash, {figure.Add("art/flight/rocket-pilot-hurt").node()});
  rocket.lean = -32;
  rocket.flySound = Audio::Get().Clip("RocketLoop");
  return rocket;
}

}  // namespace gems
