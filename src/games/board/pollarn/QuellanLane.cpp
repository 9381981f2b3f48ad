#include "games/board/pollarn/QuellanLane.h"

#include "frame/characters/Hen.h"
#include "platform/tasks/Waits.h"
#include "platform/tween/Sequence.h"
#include "ui/theme/Blocks.h"

namespace gems {
namespace {

constexpr Vec2 kFence{-186, -96};  // its foot
constexpr float kRebound = 20;     // of what hits it
constexpr Seconds kLean = 0.24s;

}  // namespace

void QuellanLane::ResetLane() {
  ShowSign(Sign::Ahead);
  vehicle->Renew();
  barrierStates.Set(BarrierState::Regular);
  for (const auto& item : {carrot, coin}) {
    KillTweens(item);
    item->SetRotation(0);
  }
  carrot->SetAnchoredPosition({});
  carrot->SetScale(1);
  coin->SetScale(0);
}

// --- What comes out of the dark

Task<> QuellanLane::Hold() {
  const CancellationToken token = DestroyToken();
  vehicle->DriveTo(stopsAt + kRebound, vehicle->AnySpeed());
  co_await Until([this] { return !vehicle->IsDriving(); }, token);
  Tween::Rotate(barrier, -5, kLean / 2, Ease::OutQuad).Loops(2, Loop::BackAndForth);
  Tween::MoveX(vehicle->node(), stopsAt, kLean, Ease::OutQuad);
}

Task<> QuellanLane::RunOver() {
  const CancellationToken token = DestroyToken();
  vehicle->DriveAway(PollarnVehicle::kKillSpeed);
  co_await Until([this] { return vehicle->Front() > kFence.x; }, token);
  barrierStates.Set(BarrierState::Broken);
  dust->Burst();
  co_await Until([this] { return !vehicle->IsDriving(); }, token);
}

// --- What the hen finds

void QuellanLane::Land() {
  PollarnLane::Land();
  Sequence eaten;
  eaten.Append(Tween::MoveY(carrot, -20, 0.2s, Ease::OutSine));
  eaten.Join(Tween::Rotate(carrot, 65, 0.2s, Ease::OutSine));
  eaten.Append(Tween::Scale(carrot, 0, 0.2s, Ease::InBack));
}

void QuellanLane::Pass() {
  PollarnLane::Pass();
  Tween::Scale(coin, 1, 0.15s, Ease::OutBack);
  Tween::MoveY(coin, 0, 0.25s, Ease::OutBack).From(-100);
  Tween::Turn(coin, 360, 0.35s, Ease::OutBack).From(0);
}

// --- How it looks

namespace {

void AddBed(QuellanLane& lane) {
  const Place place = Place::Center({0, -4}, {188, 204});
  AddBody(lane.node(), "Bed", place, 52, [](const Mood& mood) {
    return Panel::Layers{{.fill = {Mix(Color::Hex(0x2B1B38), mood.abyss, 0.15f), Color::Hex(0x4A3056)}},
                         Bodies::Rim(mood.light, 0.05f, 0.3f)};
  });
  Node& next = AddBody(lane.node(), "NextBed", place, 52,
                       [](const Mood& mood) { return Panel::Layers{Bodies::Rim(mood.light, 0.05f, 0.8f, 5)}; });
  lane.signs.Add(PollarnLane::Sign::Next, {next});
}

void AddTufts(Node& node) {
  for (const float side : {-1.0f, 1.0f}) {
    const Vec2 at{side * Random::Default().Between(280, 500), -88};
    Image& tuft = Hang(node.AddChild("Tuft", Place::Center(at, {})), "art/paths/tuft", {}, {40, 46});
    tuft.color = MoodOf(node).light.WithAlpha(Random::Default().Between(0.2f, 0.3f));
  }
}

}  // namespace

void BuildQuellanLane(Node& node) {
  auto& lane = node.Add<QuellanLane>();
  LayOut(lane);
  AddBed(lane);
  AddTufts(node);

  lane.carrot = node.AddChild("Carrot", Place::Center({}, {}));
  Glow(*lane.carrot, Place::Center({}, {220, 200}), Warm::Ember.WithAlpha(0.6f));
  Hang(*lane.carrot, "art/paths/carrot", {}, {56, 88}).node().SetScale(0.94f);
  lane.coin = node.AddChild("Coin", Place::Center({}, {}));
  Glow(*lane.coin, Place::Center({}, {240, 220}), Warm::Ember.WithAlpha(0.9f));
  Picture(*lane.coin, Place::Center({}, {104, 104}), "art/chip");

  lane.vehicle = node.Build("Roller", BuildQuellanRoller).Get<PollarnVehicle>();
  lane.stopsAt = -364;
  lane.barrier = node.AddChild("Fence", Place::Center(kFence, {}));
  Node& whole = Hang(*lane.barrier, "art/paths/fence", {}, {85, 198}).node();
  whole.SetScale(0.94f);
  Node& broken = Hang(*lane.barrier, "art/paths/fence-broken", {}, {105, 198}).node();
  lane.barrierStates.Add(QuellanLane::BarrierState::Regular, {whole});
  lane.barrierStates.Add(QuellanLane::BarrierState::Broken, {broken});
  lane.dust = lane.barrier->AddChild("Dust", Place::Center({0, 60}, {})).Add<ParticleBurst>(Pieces{
      .sprite = Sprite::Load("art/paths/dust"),
      .count = 6,
      .life = {0.3f, 0.6f},
      .size = {60, 110},
      .endSize = 1.6f,
      .area = {120, 100},
      .speed = {60, 240},
      .drag = 3,
      .fadeFrom = 0,
  });
  AddSign(lane);
}

}  // namespace gems
