/*
 * Builds the balloon with its string, faces, scraps and rider, and shows its states. While it
 * climbs, SetInflation and SetRoomBelow are fed anew as it fills and rises; the climb then ends
 * with Relax or Burst. Both leave changes behind, a smaller figure or a hidden body, so Reset has
 * to run before the next climb.
 */
#include "games/drop/skarro/SkarroBalloon.h"

#include <cmath>

#include "games/drop/climb/Figure.h"
#include "platform/app/Clock.h"
#include "ui/theme/Blocks.h"

namespace gems {
namespace {

constexpr float kString = 40;

}  // namespace

void SkarroBalloon::Reset() {
  // Running tweens are stopped first, or they would write over the values set below.
  KillTweens(*figure);
  KillTweens(*body);
  body->SetActive(true);
  body->SetScale(1);
  figure->SetAnchoredPosition({});
  figure->SetScale(1);
  SetInflation(0);
  rider->Wait();
}

void SkarroBalloon::SetColor(Color color) {
  balloonVisual->SetColor(color);
  scraps->pieces.colors = {color};
}

void SkarroBalloon::SetInflation(float amount) {
  balloonVisual->SetInflation(amount);
  const Face before = faces.state();
  faces.Set(amount > 0.88f ? Face::Afraid : amount > 0.4f ? Face::Full : Face::Calm);
  // Relies on the order of Face: the balloon jolts when it gets more worried, but not when Reset
  // brings it back to calm.
  if (faces.state() > before) Tween::PunchScale(body, {0.07f, -0.05f}, 0.4s, {.vibrato = 3});
  // Just before it can't take any more, it trembles.
  const bool isOtherWay = std::fmod(Clock::Get().Time(), 0.1f) < 0.05f;
  figure->SetAnchoredPosition({amount <= 0.88f ? 0.0f : isOtherWay ? 2.0f : -2.0f, 0});
}

void SkarroBalloon::SetRoomBelow(float height) {
  _roomBelow = height;
  // On the ground the grip is at -40 + 70 = 30, above the knot; at a height of 50 it is at -5, and
  // from 100 on it stays at the string's end, -40.
  grip->SetAnchoredY(-kString + 0.7f * std::clamp(100 - height, 0.0f, 150.0f));
}

void SkarroBalloon::Relax() {
  faces.Set(Face::Calm);
  figure->SetAnchoredPosition({});
  // Shrinks the figure and not the body, so the string keeps its length.
  Tween::Scale(figure, 0.8f, 0.5s, Ease::OutBack);  // with room for what was won above it
}

void SkarroBalloon::Burst() {
  const float middle = balloonVisual->targetRect->Height() * balloonVisual->targetRect->scale().y * 0.55f;
  // The rider comes down to where he is still seen.
  constexpr float kFall = 120, kSeen = 95;
  // At a height of 150 the grip is at -40, which leaves a fall of 150 - 40 - 95 = 15. It is worked
  // out before the swelling starts and carried into the callback.
  const float fall = std::min(kFall, _roomBelow + grip->anchoredPosition().y - kSeen);
  const auto burst = [this, middle, fall] {
    body->SetActive(false);
    scraps->Burst({0, middle});
    rider->FloatDown(fall);
  };
  // The body swells briefly and is hidden only when that is over, together with the start of
  // scraps and fall.
  Tween::Scale(body, 1.12f, 60ms, Ease::OutQuad).OnComplete({*this, burst});
}

SkarroBalloon& AddSkarroBalloon(Node& parent, const Place& knot) {
  auto& balloon = parent.AddChild("Balloon", knot).Add<SkarroBalloon>();
  Node& body = balloon.node().AddChild("Body", Place::Center({}, {}));
  balloon.body = body;
  Glow(body, Place::Center({0, 270}, {900, 900}), Warm::Deep.WithAlpha(0.45f));
  Node& string = body.AddChild("String", Place::Top({0, 0}, {5, kString + 8}));
  Dress(string, Panel::kPill,
        [](const Mood& mood) { return Panel::Layers{{.fill = mood.ink.WithAlpha(0.85f)}}; });

  balloon.figure = body.AddChild("Figure", Place::Center({}, {}));
  const Figure figure(*balloon.figure, {420, 520}, {210, 508}, 1);
  Image& skin = figure.Add("art/flight/balloon");
  figure.Add("art/flight/balloon-light");
  using Face = SkarroBalloon::Face;
  balloon.faces.Add(Face::Calm, {figure.Add("art/flight/balloon-face-calm").node()});
  balloon.faces.Add(Face::Full, {figure.Add("art/flight/balloon-face-full").node()});
  balloon.faces.Add(Face::Afraid, {figure.Add("art/flight/balloon-face-burst").node()});
  balloon.balloonVisual = balloon.node().Add<BalloonInflateImage>();
  balloon.balloonVisual->targetImage = skin;
  balloon.balloonVisual->targetRect = *skin.node().parent();

  // Scraps and grip hang on the balloon's node and not on the body, so they can still be seen when
  // the burst hides the body.
  balloon.scraps = balloon.node()
                       .AddChild("Scraps", Place::Center({}, {}))
                       .Add<ParticleBurst>(Pieces{
                           .sprite = Sprite::Load("art/flight/balloon-scrap"),
                           .count = 14,
                           .life = {0.4f, 0.6f},
                           .size = {60, 110},
                           .area = {180, 220},
                           .speed = {400, 700},
                           .gravity = 500,
                           .turn = {0, 360},
                           .spin = {-500, 500},
                       });
  balloon.grip = balloon.node().AddChild("Grip", Place::Center({}, {}));
  balloon.rider = AddSkarroRider(*balloon.grip, 0.9f);
  return balloon;
}

}  // namespace gems
