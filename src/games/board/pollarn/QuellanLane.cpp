/*
 * Plays out a lane in which a roller lurks until it is woken, and then either bumps against the
 * fence or breaks through it. Hold and RunOver both wait for the roller's Wake before they drive
 * it, and then watch its position or speed to time what the fence does. Land and Pass add the
 * carrot and the coin to what the base lane does, and ResetLane puts everything back for another
 * round. The builders at the end put the nodes together and hand the lane its references.
 */
#include "games/board/pollarn/QuellanLane.h"

#include "frame/characters/Hen.h"
#include "platform/tasks/Waits.h"
#include "platform/tween/Sequence.h"
#include "ui/theme/Blocks.h"

namespace gems {
namespace {

constexpr Vec2 kFence{-184, -74};  // its foot
constexpr float kLurksAt = -330;
constexpr float kRebound = 20;  // of what hits the fence
constexpr Seconds kLean = 0.24s;
constexpr float kCoin = 16;  // above the bed
constexpr float kTurf = 48;

}  // namespace

// Tweens of carrot and coin are stopped before their values are set, or one still running would
// overwrite them. The coin's height needs no reset, since Pass gives that tween its own start.
void QuellanLane::ResetLane() {
  ShowSign(Sign::Ahead);
  roller->LurkAt(kLurksAt);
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
  // It has broken when she was hit, and holds again for her second chance. What came through it is gone.
  barrierStates.Set(BarrierState::Regular);
  if (IsPastBarrier()) co_return;
  co_await roller->Wake();
  // The run-up matters here: from -330 it has backed off to -386, so the goal of -364 + 20 = -344
  // lies ahead of it, as DriveTo needs.
  roller->DriveTo(stopsAt + kRebound, roller->AnySpeed());
  co_await Until([this] { return !roller->IsDriving(); }, token);
  // The fence leans for 0.12 s and returns for 0.12 s, while the roller is pushed back by kRebound
  // in the same 0.24 s. Neither is waited for.
  Tween::Rotate(barrier, -10, kLean / 2, Ease::OutQuad).Loops(2, Loop::BackAndForth);
  Tween::MoveX(roller->node(), stopsAt, kLean, Ease::OutQuad);
}

// The fence breaks only once the roller is past the barrier, not when it sets off. The task ends
// when the roller has reached the far edge, so whoever awaits it knows that it is gone.
Task<> QuellanLane::RunOver() {
  const CancellationToken token = DestroyToken();
  co_await roller->Wake();
  roller->DriveAway(PollarnVehicle::kKillSpeed);
  co_await Until([this] { return IsPastBarrier(); }, token);
  barrierStates.Set(BarrierState::Broken);
  dust->Burst();
  co_await Until([this] { return !roller->IsDriving(); }, token);
}

// --- What the hen finds

void QuellanLane::Land() {
  PollarnLane::Land();
  // The carrot rises and tilts together for 0.2 s, and then shrinks away in another 0.2 s.
  Sequence eaten;
  eaten.Append(Tween::MoveY(carrot, -20, 0.2s, Ease::OutSine));
  eaten.Join(Tween::Rotate(carrot, 65, 0.2s, Ease::OutSine));
  eaten.Append(Tween::Scale(carrot, 0, 0.2s, Ease::InBack));
}

void QuellanLane::Pass() {
  PollarnLane::Pass();
  Tween::Scale(coin, 1, 0.15s, Ease::OutBack);
  // Starts 100 lower, at -84, so the coin comes up out of the bed.
  Tween::MoveY(coin, kCoin, 0.25s, Ease::OutBack).From(kCoin - 100);
  Tween::Turn(coin, 360, 0.35s, Ease::OutBack).From(0);
}

// --- How it looks

namespace {

// In it grows a gem.
void AddBed(QuellanLane& lane) {
  Node& bed = lane.node().AddChild("Bed", Place::Center({0, -18}, {}));
  Hang(bed, "art/paths/bed", {}, {112, 63});
  lane.carrot = bed.AddChild("Carrot", Place::Center({}, {}));
  // The glow hangs on the carrot, so it moves and shrinks with it.
  lane.signs.Add(PollarnLane::Sign::Next,
                 {Glow(*lane.carrot, Place::Center({}, {220, 180}), Warm::Ember).node()});
  Hang(*lane.carrot, "art/paths/carrot", {}, {55, 112});
  // Added after the carrot and before the coin, so it covers the foot of the one but not the
  // other.
  Hang(bed, "art/paths/bed-front", {}, {112, 0});
  lane.coin = bed.AddChild("Coin", Place::Center({0, kCoin}, {}));
  Glow(*lane.coin, Place::Center({}, {200, 180}), Warm::Ember);
  Gem(*lane.coin, Place::Center({}, {104, 104}));
}

void AddFence(QuellanLane& lane) {
  lane.barrier = lane.node().AddChild("Fence", Place::Center(kFence, {}));
  // Both looks hang at the same point under one parent, so switching between them doesn't shift
  // the fence, and turning the parent leans whichever is shown.
  const auto addLook = [&](QuellanLane::BarrierState state, std::string_view picture) {
    Node& look = Hang(*lane.barrier, picture, {}, {85, 198}).node();
    look.SetScale(0.94f);
    lane.barrierStates.Add(state, {look});
  };
  addLook(QuellanLane::BarrierState::Regular, "art/paths/fence");
  addLook(QuellanLane::BarrierState::Broken, "art/paths/fence-broken");
  lane.dust = lane.barrier->AddChild("Dust", Place::Center({0, 60}, {}))
                  .Add<ParticleBurst>(Pieces{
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
}

}  // namespace

void BuildQuellanLane(Node& node) {
  auto& lane = node.Add<QuellanLane>();
  LayOut(lane);
  // Leaving out all but kTurf of the height gives a strip of 48 at the bottom, in which the
  // picture repeats at its own size.
  auto& turf =
      node.AddChild("Turf", Stretch{.top = PollarnLane::kHeight - kTurf}).Add<Image>("art/paths/turf");
  turf.tile = turf.sprite.size();
  turf.touchable = false;
  AddBed(lane);
  // The roller has to exist before its gleam joins the Next sign and before the base lane gets it
  // as its vehicle. It comes before the fence, which therefore lies in front of it.
  lane.roller = node.Build("Roller", BuildQuellanRoller).Get<QuellanRoller>();
  lane.signs.Add(PollarnLane::Sign::Next, {lane.roller->gleam});
  lane.vehicle = lane.roller;
  lane.stopsAt = -364;
  AddFence(lane);
  AddSign(lane);
}

// It comes out of the shadow of the next lane.
std::vector<Strip> QuellanGround(Color color, const Mood& mood) {
  // Darkest at the start, and the plain colour from 0.9 on. The strip begins above the turf.
  const Gradient shade{
      {Mix(color, mood.abyss, 0.85f), 0}, {Mix(color, mood.abyss, 0.42f), 0.3f}, {color, 0.9f}};
  return {{shade, kTurf, PollarnLane::kHeight}};
}

void AddQuellanStart(Node& road) {
  Node& start = road.AddChild("Start", Place::Bottom({}, {}));
  constexpr struct {
    Vec2 at;
    float size;
  } kStones[] = {{{0, 20}, 1.15f}, {{-12, 118}, 0.85f}, {{-24, 190}, 0.6f}};
  // The stones get smaller the higher they lie, from 1.15 to 0.6, which makes the path seem to
  // lead away.
  for (const auto& [at, size] : kStones) {
    Node& stone = start.AddChild("Stone", Place::Center(at, {}));
    stone.SetScale(size);
    Hang(stone, "art/paths/stone", {}, {100, 40});
  }
  constexpr Vec2 kTufts[] = {{-431, 131}, {-332, 42}, {-249, 199}, {249, 199}, {299, 70}, {409, 173}};
  for (const Vec2 at : kTufts) {
    Image& tuft = Hang(start.AddChild("Tuft", Place::Center(at, {})), "art/paths/tuft", {}, {40, 46});
    tuft.color = MoodOf(road).light.WithAlpha(0.3f);
  }
}

}  // namespace gems
