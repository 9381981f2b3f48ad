/*
 * Brings the fish to life with endless tweens on body and fins, pupils that are moved at every
 * update, and faces that change for a moment. Blow and Cheer go through Show, which puts up a
 * picture and sets a timer that leads back to Rest. LookAt just notes a target and a time, and
 * OnUpdate follows it from there. The timer is filed under the component, the puff and the hop
 * under the face's node, and the swimming under body and fins, so that one can be stopped without
 * the others.
 */
#include "games/board/quistal/Puffer.h"

#include <cmath>

#include "platform/app/Clock.h"
#include "platform/tween/Sequence.h"
#include "ui/theme/Blocks.h"

namespace gems {
namespace {

constexpr Vec2 kEye{54, 19};

}  // namespace

// The old tweens are killed first, because they are endless and a second enabling would otherwise
// lay new ones over them. The fins swing as mirror images: the left one from 4.2 to -14 degrees,
// the right one from -4.2 to 14.
void Puffer::OnEnable() {
  Rest();
  const auto swing = [](const Tween& tween) { tween.Loops(kEndless, Loop::BackAndForth); };
  KillTweens(body);
  swing(Tween::MoveY(body, 7, 1.9s, Ease::InOutSine).From(-7));
  swing(Tween::Scale(body, {1.02f, 0.98f}, 1.3s, Ease::InOutSine).From({0.98f, 1.02f}));
  for (const auto& [fin, degrees] : {std::pair{leftFin, -14.0f}, {rightFin, 14.0f}}) {
    KillTweens(fin);
    swing(Tween::Rotate(fin, degrees, 0.7s, Ease::InOutSine).From(-degrees * 0.3f));
  }
}

// --- What it looks at

void Puffer::LookAt(const Node& bubble) {
  _watched = &bubble;
  _watchesUntil = Clock::Get().ExactTime() + 2;
}

Vec2 Puffer::Aim() const {
  if (_watched && Clock::Get().ExactTime() < _watchesUntil) {
    const Vec2 way = _watched->WorldPosition() - face->node().WorldPosition();
    return way / std::max(way.Length(), 0.01f);
  }
  const float time = Clock::Get().Time();
  return {0.9f * std::sin(0.6f * time), 0.4f + 0.4f * std::sin(0.37f * time)};
}

void Puffer::OnUpdate() {
  constexpr Vec2 kReach{11, 14};
  // Goes a part of the way at each update, about 0.15 of it at 60 frames a second. The cap at 1
  // keeps a long frame from overshooting the aim.
  _look = Lerp(_look, Aim(), std::min(1.0f, 9 * Clock::Get().DeltaTime().count()));
  for (const float side : {-1.0f, 1.0f}) {
    // The comparison picks the pupil: index 0 for the left side, 1 for the right.
    pupils[side > 0]->SetAnchoredPosition(Vec2{side * kEye.x, kEye.y} + _look * kReach);
  }
}

// --- What it does

void Puffer::Blow() {
  // A rising bubble must not wipe the glad face away before its time is over.
  if (face->sprite == _glad) return;
  Show(_blowing, 0.55s);
  KillTweens(face->node());
  Sequence blow;
  blow.Append(Tween::Scale(face->node(), 1.1f, 0.2s, Ease::OutSine));
  blow.Call({breath, [this] { breath->Burst(); }});
  blow.Append(Tween::Scale(face->node(), 1, 0.35s, Ease::OutBack));
}

void Puffer::Cheer() {
  Show(_glad, 0.7s);
  // Completed rather than killed, because the hop is relative: cut short, it would leave the face
  // too high, and the next one would start from there. The even number of loops brings it back
  // down.
  CompleteTweens(face->node());
  Tween::MoveY(face->node(), 26, 0.14s, Ease::OutSine).Relative().Loops(4, Loop::BackAndForth);
}

void Puffer::Show(const Sprite& picture, Seconds time) {
  // Stops the Rest still pending from an earlier picture, which would otherwise end this one too
  // soon.
  KillTweens(*this);
  face->sprite = picture;
  // The pupils are separate nodes over the face, and are hidden for the glad picture.
  for (const auto& pupil : pupils) pupil->SetActive(picture != _glad);
  Tween::After(time, {*this, &Puffer::Rest}).Id(*this);
}

void Puffer::Rest() {
  face->sprite = _idle;
  for (const auto& pupil : pupils) pupil->SetActive(true);
}

// --- The figure

Puffer& AddPuffer(Node& parent, const Place& place) {
  constexpr float kScale = 0.8f;
  Node& figure = parent.AddChild("Puffer", place);
  auto& puffer = figure.Add<Puffer>();
  Node& body = figure.AddChild("Body", Place::Center({}, {}));
  puffer.body = body;
  // The pivot is the shoulder, on the side next to the body, so that a fin turns there and not
  // about its middle. The two values mirror each other: 0.873 and 1 - 0.873 = 0.127.
  const auto addFin = [&](float x, float shoulder) -> Image& {
    return Picture(body, {.at = {x, -38}, .size = {96, 105}, .pivot = {shoulder, 0.617f}},
                   "art/skill/puffer-fin");
  };
  puffer.leftFin = addFin(-124, 0.873f).node();
  Image& right = addFin(124, 0.127f);
  right.flipX = true;
  puffer.rightFin = right.node();
  // The pivot lies 196 parts of 360 below the picture's upper edge, so the puff scales the face
  // about that height.
  puffer.face = Picture(body, {.at = {}, .size = Vec2{400, 360} * kScale, .pivot = {0.5f, 1 - 196.0f / 360}},
                        "art/skill/puffer-idle");
  for (auto& pupil : puffer.pupils) {
    pupil = Picture(puffer.face->node(), Place::Center({}, {35, 35}), "art/skill/puffer-pupil").node();
  }
  puffer.breath = body.AddChild("Breath", Place::Center({0, -36}, {}))
                      .Add<ParticleBurst>(Pieces{
                          .sprite = Sprite::Load("art/skill/bubble-ring"),
                          .count = 4,
                          .size = {14, 38},
                          .spread = 50,
                          .speed = {320, 560},
                          .drag = 2,
                      });
  return puffer;
}

}  // namespace gems
