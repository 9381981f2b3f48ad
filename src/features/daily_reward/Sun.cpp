/*
 * Draws a sun that rises over an edge, puts its hands on it, blinks, and cheers up on request. The
 * body and the hands sit on two horizons of the same edge, so that another node can be added
 * between them. Both must be built before OnEnable, which touches the face and both hands and
 * starts the endless routine.
 */
#include "features/daily_reward/Sun.h"

#include "ui/effects/Twinkles.h"
#include "ui/theme/Blocks.h"
#include "ui/widgets/FitsRoom.h"

namespace gems {
namespace {

constexpr float kHidden = 220;  // how far it rises

}  // namespace

void Sun::OnEnable() {
  // Takes back the happy face, which BeHappy leaves on.
  face->sprite = Sprite::Load("art/rewards/sun-face");
  for (const auto& hand : {leftHand, rightHand}) hand->SetScale(0);
  StartRoutine(Rise());
}

Routine Sun::Rise() {
  Tween::MoveY(body, 0, 0.45s, Ease::OutBack).From(-kHidden).Unscaled();
  // The hands set off 0.05 s before the body is up.
  co_yield UnscaledTime{0.4s};
  for (const auto& hand : {leftHand, rightHand}) {
    Tween::Scale(hand, 1, 0.2s, Ease::OutBack).Unscaled();
    co_yield UnscaledTime{0.08s};
  }
  for (;;) {
    co_yield UnscaledTime{4s};
    // Two loops of 0.045 s squash the face and bring it back, a blink of 0.09 s.
    Tween::Scale(face->node(), Vec2{1, 0.1f}, 0.045s).Loops(2, Loop::BackAndForth).Unscaled();
  }
}

void Sun::BeHappy() {
  face->sprite = Sprite::Load("art/rewards/sun-face-happy");
  Tween::MoveY(body, 24, 0.14s, Ease::OutQuad).Loops(2, Loop::BackAndForth).Unscaled();
}

namespace {

Node& AddHorizon(Node& screen, float edge) { return AddStageOn(edge, screen, {600, 310}, 1.4f); }

}  // namespace

Sun& AddSun(Node& screen, float edge) {
  Node& node = AddHorizon(screen, edge).AddChild("Sun", Place::Bottom({0, 44}, {}));
  auto& sun = node.Add<Sun>();
  const auto fog = [&](Vec2 size, Color color) {
    // An additive layer could only brighten, while the dark fog is to cover what lies behind it.
    Glow(node, Place::Center({0, -4}, size), color).layers[0].additive = false;
  };
  fog({1800, 1280}, MoodOf(screen).abyss.WithAlpha(0.9f));
  fog({1280, 920}, Color::Hex(0x8A3408, 0.95f));
  Glow(node, Place::Center({0, 6}, {880, 720}), Warm::Deep.WithAlpha(0.55f));

  // The rays, the disc and the face hang on Body and rise with it; the glows and twinkles stay
  // where they are.
  Node& body = node.AddChild("Body", Place::Center({}, {}));
  sun.body = body;
  Node& rays = Picture(body, Place::Center({}, {600, 600}), "art/rewards/sun-rays").node();
  Tween::Turn(rays, 360, 144s, Ease::Linear).Loops(kEndless).Unscaled();
  Picture(body, Place::Center({}, {392, 392}), "art/rewards/sun-body");
  sun.face = Picture(body, Place::Center({0, 30}, {208, 208}), "art/rewards/sun-face");
  AddTwinkles(node, Place::Center({}, {}),
              {{{-330, 166}, 38}, {{-210, 236}, 28}, {{220, 256}, 28}, {{328, 176}, 42}});
  return sun;
}

void AddSunHands(Sun& sun, Node& screen, float edge) {
  Node& horizon = AddHorizon(screen, edge);
  const Place left = Place::Bottom({-194, -58}, {92, 92}), right = Place::Bottom({194, -58}, {92, 92});
  sun.leftHand = Picture(horizon, left, "art/rewards/sun-hand").node();
  Image& mirrored = Picture(horizon, right, "art/rewards/sun-hand");
  mirrored.flipX = true;
  sun.rightHand = mirrored.node();
}

}  // namespace gems
