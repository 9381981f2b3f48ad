/*
 * Puts a kart together from pictures and beams of light and moves it between standing, trembling
 * and driving. The origin of its root node is the tip of the nose, and the body hangs below it at
 * a distance that depends on its scale. AddKart fills in all parts before it calls SetBacked and
 * Stand, which use them to set the first state.
 */
#include "games/specialty/zanteo/Kart.h"

#include "platform/canvas/MeshGraphic.h"
#include "platform/tween/Sequence.h"
#include "ui/theme/Blocks.h"

namespace gems {
namespace {

constexpr float kScaleStanding = 0.84f, kScaleRunning = 0.96f;
constexpr float kNose = 90;  // from its middle

// A strip of light across the track, which fades from its first side to the other.
void AddBeam(Node& parent, float y, float halfWidth, float endY, float endHalfWidth, Color color) {
  auto& beam = parent.AddChild("Beam", {.size = {10, 10}}).Add<MeshGraphic>();
  beam.touchable = false;
  const Color end = color.WithAlpha(0);
  beam.points = {{{-halfWidth, y}, color},
                 {{halfWidth, y}, color},
                 {{endHalfWidth, endY}, end},
                 {{-endHalfWidth, endY}, end}};
  beam.indices = {0, 1, 2, 0, 2, 3};
}

// Two jets in a flame.
Panel::Layers Exhaust(Color flame, Color core) {
  // The insets at the sides add up to 124, so in an exhaust 170 wide each jet is 46 wide. With 40
  // and 84 their middles are at 63 and 107, evenly around 85.
  const auto jet = [core](float left) {
    return Panel::Layer{
        .kind = Panel::Glow, .fill = core, .inset = {left, 112, 124 - left, 112}, .additive = true};
  };
  return {{.kind = Panel::Glow, .fill = flame, .additive = true}, jet(40), jet(84)};
}

}  // namespace

void Kart::Stand() {
  // The swaying from SetAnimation has no end of its own, and a tween still running would overwrite
  // the values set below.
  KillTweens(body);
  KillTweens(trail);
  KillTweens(lights);
  trail->alpha = lights->alpha = 0;
  // The middle goes to -75.6, half the height at this scale, which puts the nose at 0.
  body->SetAnchoredPosition({0, -kNose * kScaleStanding});
  body->SetRotation(0);
  body->SetScale(kScaleStanding);
}

void Kart::Eager(Seconds time) {
  Tween::ShakePosition(body, time, {.strength = 1.5f, .vibrato = 60, .fadesOut = false});
}

void Kart::SetAnimation(bool isRunning) {
  if (isRunning) {
    // Brings the trembling from Eager to its end first, so that it does not pull at the position
    // together with the start.
    CompleteTweens(body);
    Sequence start;
    // At the running scale the middle belongs at -86.4. The kart drops back to -94.4 first and
    // then springs forward.
    start.Append(Tween::MoveY(body, -kNose * kScaleRunning - 8, 80ms, Ease::OutSine));
    start.Append(Tween::MoveY(body, -kNose * kScaleRunning, 0.3s, Ease::OutBack));
    Tween::Scale(body, kScaleRunning, 0.4s);
    Tween::Rotate(body, 1.5f, 0.45s, Ease::InOutSine).From(-1.5f).Loops(kEndless, Loop::BackAndForth);
    Tween::Fade(trail, 1, 0.5s);
  } else {
    // Stops the swaying where it is; tilt, scale and trail stay until Stand resets them.
    KillTweens(body);
  }
}

void Kart::SetLeading(bool isLeading) { Tween::Fade(lights, isLeading ? 1 : 0, 0.2s); }

// Only what the player has backed is warm.
void Kart::SetBacked(bool isBacked) {
  gem->SetActive(isBacked);
  exhaust->layers = isBacked ? Exhaust(Color::Hex(0xE0480C), Warm::Light)
                             : Exhaust(Color::Hex(0x2F6BD8), Color::Hex(0xC9E4FF));
}

Rider& AddKart(Node& track, int rider) {
  constexpr Vec2 kSize{120, 180};
  Node& root = track.AddChild("Kart");
  auto& kart = root.Add<Kart>();
  kart.body = root.AddChild("Body", {.size = kSize});
  const Color color = RiderColor(rider);

  Node& trail = kart.body->AddChild("Trail", {.size = kSize});
  kart.trail = trail.Add<CanvasGroup>();
  AddBeam(trail, -70, 42, -340, 22, color.WithAlpha(0.36f));
  Node& lights = kart.body->AddChild("Lights", {.size = kSize});
  kart.lights = lights.Add<CanvasGroup>();
  AddBeam(lights, 80, 30, 310, 110, Color::White().WithAlpha(0.24f));
  kart.exhaust = lights.AddChild("Exhaust", Place::Center({0, -104}, {170, 350})).Add<Panel>();

  AddRiderShadow(*kart.body, {6, -12}, {138, 208});
  // Counted from the upper left, as in the drawings.
  for (const Vec2 wheel : {Vec2{10, 50}, {110, 50}, {8, 130}, {112, 130}}) {
    // The drawings count downwards, so y changes its sign. The kart's picture comes later and
    // covers the wheels' inner sides.
    Picture(*kart.body, {.anchor = {0, 1}, .at = {wheel.x, -wheel.y}, .size = {36, 56}},
            "art/skill/kart-wheel");
  }
  Picture(*kart.body, Place::Center({}, kSize), "art/skill/kart").color = color;
  const Place helmet{.anchor = {0, 1}, .at = {60, -104}, .size = Vec2{70, 74} * 0.86f};
  Picture(*kart.body, helmet, "art/skill/kart-helmet").color = color;
  kart.gem = Gem(*kart.body, {.anchor = {0, 1}, .at = {60, -44}, .size = {56, 56}}).node();
  kart.SetBacked(false);
  kart.Stand();
  return kart;
}

}  // namespace gems
