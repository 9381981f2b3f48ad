/*
 * Drives a vehicle along a lane by moving its node each frame, and builds the two kinds that do
 * so, a car and a roller. DriveTo sets a goal and a speed, OnUpdate carries the vehicle there, and
 * OnSpeedChanged is called at the start and on arrival, so a car can switch its beam and streaks.
 * The roller adds a lurking phase before that: LurkAt hides it, Wake brings it into the light, and
 * then it can be driven like the others.
 */
#include "games/board/pollarn/PollarnVehicle.h"

#include <algorithm>

#include "foundation/util/EnumerableUtils.h"
#include "frame/characters/Hen.h"
#include "platform/app/Clock.h"
#include "platform/contacts/Colliders.h"
#include "platform/sound/HeardAt.h"
#include "platform/tween/Sequence.h"
#include "services/feedback/FeedbackManager.h"
#include "ui/theme/Blocks.h"

namespace gems {

// Puts it back at the left edge with a newly picked look. The collider is teleported after the
// node has moved, so that the jump back isn't taken for a drive. The speed is cleared without
// OnSpeedChanged.
void PollarnVehicle::Renew() {
  body->sprite = Sprite::Load(EnumerableUtils::PickRandom(looks));
  node().SetAnchoredX(-Edge());
  Get<Collider>()->Teleport();
  _speed = 0;
}

void PollarnVehicle::DriveTo(float place, float speed) {
  _goal = place;
  _speed = speed;
  OnSpeedChanged();
}

void PollarnVehicle::OnUpdate() {
  // Way divided by radius is the angle in radians, and kDegToRad turns it into degrees. With
  // radius 30, 30 units past uprightAt give -57.3 degrees. It is done before the check for
  // driving, so the wheels also turn when a tween moves the node.
  for (const auto& wheel : wheels) wheel->SetRotation((uprightAt - Middle()) / wheelRadius / kDegToRad);
  if (!IsDriving()) return;
  // The goal caps the step: from 90 at speed 600, a frame of 0.02 s would reach 102, but a goal of
  // 100 stops it at 100. A goal to the left would be reached in one jump, so it has to lie ahead.
  node().SetAnchoredX(std::min(Middle() + _speed * Clock::Get().DeltaTime().count(), _goal));
  if (Middle() < _goal) return;
  // Cleared before the call, because the car's OnSpeedChanged asks IsDriving().
  _speed = 0;
  OnSpeedChanged();
}

namespace {

void AddShadow(Node& vehicle, Vec2 at, Vec2 size) {
  AddBody(vehicle, "Shadow", Place::Center(at, size), 0, [](const Mood& mood) {
    return Panel::Layers{{.kind = Panel::Glow, .fill = mood.abyss.WithAlpha(0.85f)}};
  });
}

void AddCollider(PollarnVehicle& vehicle) {
  auto& collider = vehicle.node().Add<BoxCollider>();
  collider.size = {PollarnVehicle::kLength, 130};
  collider.isTrigger = true;
  collider.motion = Motion::Moved;
  collider.kind = PollarnKind::Vehicle;
  collider.touches = PollarnKind::Bit(PollarnKind::Hen);
}

}  // namespace

// ---------------------------------------------------------------- cars

void Headlight::Draw(Painter& painter, const Rect&) {
  // A beam shorter than 200 keeps some light at its far end, as if something cut it off; a longer
  // one fades to nothing.
  const Color near = Color::Hex(0xBFE6FF, 0.5f), far = near.WithAlpha(length < 200 ? 0.25f : 0);
  const MeshPoint points[] = {{{0, 12}, near},
                              {{0, -14}, near},
                              {{length, -14 - length * 0.16f}, far},
                              {{length, 12 + length * 0.15f}, far}};
  constexpr uint16_t kTriangles[] = {0, 1, 2, 0, 2, 3};
  painter.Mesh({}, points, kTriangles);
}

// What stands throws its light no further than to the barrier.
void PollarnCar::OnSpeedChanged() {
  Tween::To(beam, &Headlight::length, IsDriving() ? 330 : 112, 0.2s);
  streaks->SetActive(IsDriving());
}

void PollarnCar::Signal() {
  Sequence signal;
  signal.Wait(Seconds(Random::Default().Between(0.5f, 1.5f)));
  signal.Call({*this, [] {
                 FeedbackManager::Provider().Feed(Audio::Get().Clip("CarHonk"), {.volume = HeardAt(0.35f)});
               }});
  // Each loop is one way, so 8 of them make four flashes in 0.8 s and end at the brightness they
  // began with.
  signal.Append(Tween::Fade(lights, 0.2f, 0.1s).Loops(8, Loop::BackAndForth));
  signal.Unscaled();
}

void BuildPollarnCar(Node& node) {
  constexpr Vec2 kMiddle{132, 76}, kLamp{112, -12};
  node.SetPlace(Place::Center({0, -6}, {}));
  auto& car = node.Add<PollarnCar>();
  car.looks = {"art/paths/car-1", "art/paths/car-2", "art/paths/car-3"};
  car.speeds = {200, 600};

  AddCollider(car);
  AddShadow(node, {0, -66}, {300, 60});
  car.streaks = node.AddChild("Streaks", Place::Center({}, {}));
  for (const float i : {0.0f, 1.0f, 2.0f}) {
    AddBody(
        *car.streaks, "Streak", Place::Center({-181 - 29 * i, 23 - 30 * i}, {70 - 14 * i, 7}), 3,
        [i](const Mood&) { return Panel::Layers{{.fill = Color::White().WithAlpha(0.28f - 0.05f * i)}}; });
  }
  car.body = Hang(node, "art/paths/car-1", {}, kMiddle);
  for (const float x : {66.0f, 198.0f}) {
    // Wheel places are measured on the picture, and taking off kMiddle makes them relative to the
    // node: x 66 becomes -66, and y -118 becomes -42.
    car.wheels.emplace_back(
        Picture(node, Place::Center(Vec2{x, -118} - kMiddle * Vec2{1, -1}, {60, 60}), "art/paths/wheel")
            .node());
  }
  Node& lights = node.AddChild("Lights", Place::Center(kLamp, {}));
  car.lights = lights.Add<CanvasGroup>();
  car.beam = lights.Add<Headlight>();
  car.beam->additive = true;
  car.beam->touchable = false;
  Glow(lights, Place::Center({2, 0}, {104, 92}), Color::Hex(0xCFEFFF, 0.8f));
}

// ---------------------------------------------------------------- rollers

void QuellanRoller::LurkAt(float place) {
  // Renew leaves it at the edge, so it is moved once more, and the collider has to follow a second
  // time.
  Renew();
  node().SetAnchoredX(place);
  Get<Collider>()->Teleport();
  body->color = Color::Hex(0x1E3034);
  eyes->alpha = 1;
  _blinksIn = Seconds(Random::Default().Between(0, 5));
}

Task<> QuellanRoller::Wake() {
  constexpr float kRunUp = 56;
  constexpr Seconds kTime = 0.1s;
  Tween::Tint(body, Color::White(), kTime);
  Tween::Fade(eyes, 0, kTime);
  // It backs off by 56 before it rolls. Tint and fade take just as long, so waiting for this one
  // tween is enough.
  co_await Tween::MoveX(node(), Middle() - kRunUp, kTime, Ease::OutQuad).Await(DestroyToken());
}

void QuellanRoller::OnUpdate() {
  PollarnVehicle::OnUpdate();
  _blinksIn -= Clock::Get().DeltaTime();
  // Eyes that have begun to fade don't blink.
  if (_blinksIn > 0s || eyes->alpha < 1) return;
  _blinksIn = Seconds(Random::Default().Between(1.5f, 5));
  Tween::Scale(lids, {1, 0.1f}, 70ms).Loops(2, Loop::BackAndForth);
}

void BuildQuellanRoller(Node& node) {
  node.SetPlace(Place::Center({0, -10}, {}));
  auto& roller = node.Add<QuellanRoller>();
  roller.looks = {"art/paths/roller-1", "art/paths/roller-2", "art/paths/roller-3"};
  roller.speeds = {900, 1400};
  AddCollider(roller);
  AddShadow(node, {0, -78}, {200, 44});
  roller.body = Hang(node, "art/paths/roller-1", {}, {102, 152});
  roller.body->node().SetScale(0.86f);
  // The body is its own wheel, so the whole roller turns as it moves, and the eyes, being its
  // children, turn with it.
  roller.wheels = {roller.body->node()};
  roller.wheelRadius = 81;
  roller.uprightAt = -350;
  const Vec2 size = Sprite::Load("art/paths/roller-eyes").size();
  Node& eyes = roller.body->node().AddChild("Eyes", {.anchor = {0, 1}, .at = {102, -140}, .size = size});
  roller.eyes = eyes.Add<CanvasGroup>();
  roller.gleam = Glow(eyes, Place::Center({}, {250, 210}), Color::Hex(0xB8E85A, 0.5f)).node();
  roller.lids = Picture(eyes, Place::Center({}, size), "art/paths/roller-eyes").node();
}

}  // namespace gems
