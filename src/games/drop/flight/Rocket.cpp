#include "games/drop/flight/Rocket.h"

#include <cmath>

#include "platform/app/Clock.h"
#include "ui/theme/Blocks.h"

namespace gems {
namespace {

// All parts are drawn on one canvas, flying to the right.
constexpr Vec2 kCanvas{440, 320};

// At a point of the canvas, counted from its upper left corner.
Place Around(Vec2 point) {
  const Vec2 pivot{point.x / kCanvas.x, 1 - point.y / kCanvas.y};
  return {.anchor = pivot, .at = {}, .size = kCanvas, .pivot = pivot};
}

Image& AddPart(Node& body, Vec2 pivot, std::string_view path) {
  auto& part = body.AddChild("Part", Around(pivot)).Add<Image>(path);
  part.touchable = false;
  return part;
}

// Light that was added to the blue of the sky would be pink.
void WarmGlow(Node& parent, const Place& place, Color color) {
  auto& glow =
      parent.AddChild("Glow", place).Add<Panel>(0, Panel::Layers{{.kind = Panel::Glow, .fill = color}});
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
      ember.Add<CanvasGroup>();
    }
  }
  void OnUpdate() override {
    constexpr float kFall = 230, kSpread = 110, kLife = 0.7f;
    for (int i = 0; i < kCount; ++i) {
      const float share = static_cast<float>(i) / kCount;
      const float age = std::fmod(Clock::Get().Time() / kLife + share, 1.0f);
      const float aside = std::fmod(static_cast<float>(i) * 0.618f, 1.0f) * 2 - 1;
      Node& ember = *node().children()[static_cast<size_t>(i)];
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
  Node& node = parent.AddChild("Rocket", Place::Center({}, {}));
  auto& rocket = node.Add<FlightCharacter>();
  rocket.figure = node.AddChild("Figure", Place::Center({}, {}));
  rocket.visibility = rocket.figure->Add<CanvasGroup>();

  Node& engineGlow = rocket.figure->AddChild("EngineGlow", Place::Center({}, {}));
  WarmGlow(engineGlow, Place::Center({0, -250}, {460, 660}), Warm::Deep.WithAlpha(0.42f));
  WarmGlow(engineGlow, Place::Center({0, -230}, {260, 400}), Warm::Main.WithAlpha(0.8f));
  Glow(engineGlow, Place::Center({0, -190}, {128, 200}), Warm::Light.WithAlpha(0.6f));
  engineGlow.AddChild("Embers", Place::Center({0, -230}, {})).Add<Embers>();
  rocket.engineGlow = engineGlow;

  constexpr Vec2 kMiddle{234, 160}, kNozzle{116, 160};
  Node& body = rocket.figure->AddChild("Body", Around(kMiddle));
  body.SetAnchors({0.5f, 0.5f}, {0.5f, 0.5f});
  body.SetRotation(90);
  body.SetScale(1.2f);
  rocket.flame = AddPart(body, kNozzle, "art/flight/rocket-flame").node();
  AddPart(body, kMiddle, "art/flight/rocket-body");
  const auto pilot = [&](std::string_view path) { return Ref<Node>(AddPart(body, kMiddle, path).node()); };
  const Ref<Node> calm = pilot("art/flight/rocket-pilot");
  rocket.faces.Add(State::Idle, {calm});
  rocket.faces.Add(State::Fly, {calm});
  rocket.faces.Add(State::Win, {pilot("art/flight/rocket-pilot-win")});
  rocket.faces.Add(State::Crash, {pilot("art/flight/rocket-pilot-hurt")});

  rocket.puff = Picture(node, Place::Center({}, {420, 420}), "art/flight/puff");
  rocket.flySound = Audio::Get().Clip("RocketLoop");
  rocket.crashSound = Audio::Get().Clip("Explosion");
  return rocket;
}

}  // namespace gems
