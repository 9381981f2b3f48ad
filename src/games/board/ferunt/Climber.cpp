/*
 * Moves the figure that climbs the tower, and builds its nodes. _seat is the place it belongs to,
 * in its parent's space: WaitBelow and JumpInto set it, Slip falls from it, and ClimbBack and
 * Cheer return to it. These moves begin with Rest, which stops the last motion and puts the pose
 * back, so that one can cut off another. WaitBelow also sets how deep a later fall may go.
 */
#include "games/board/ferunt/Climber.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "platform/tween/Sequence.h"
#include "ui/theme/Blocks.h"

namespace gems {
namespace {

constexpr float kBelowSill = 42;      // its feet hang out of the window
constexpr float kRow = 130;           // so far it slides
constexpr float kBesideTower = -440;  // there it hides no window
constexpr float kHeadTilt = 6;
constexpr float kArmOut = -170;  // from the gem in its lap

}  // namespace

// --- Where it is

Vec2 Climber::SeatIn(const Node& window) const {
  // The figure's origin is at its feet, so for a window 104 high the seat is 52 + 42 = 94 below
  // the window's middle.
  return node().parent()->PointFromWorld(window.WorldCenter()) - Vec2{0, window.Height() / 2 + kBelowSill};
}

void Climber::WaitBelow(const Node& window) {
  // Set before Rest, which shows or hides the gem by it.
  _hasGem = false;
  Rest();
  _seat = {kBesideTower, SeatIn(window).y - kRow / 2};
  _lowest = _seat.y - 30;
  node().SetLocalPosition(_seat);
}

void Climber::JumpInto(const Node& window) {
  // Comes before _hasGem is set, so that on the first jump the gem stays hidden until the landing.
  Rest();
  _hasGem = true;
  const Vec2 from = node().LocalPosition();
  _seat = SeatIn(window);
  // Both ends are copied, so the flight keeps its path if _seat changes.
  const auto fly = [this, from, to = _seat](float way) {
    // The sine is 0 at both ends and 1 halfway, so the path rises 50 above the straight line and
    // still ends on the seat.
    const float arc = 50 * std::sin(way * std::numbers::pi_v<float>);
    node().SetLocalPosition(from + (to - from) * way + Vec2{0, arc});
  };
  Sequence jump;
  constexpr Seconds kCrouch = 0.08s;
  jump.Append(Tween::Scale(node(), {1.05f, 0.9f}, kCrouch));
  // Crouch and flight, 0.08 s and 0.28 s, add up to kJump, which FeruntMachine waits for before
  // the next jump.
  jump.Append(Tween::Value(*this, 0, 1, kJump - kCrouch, Ease::InOutSine, fly));
  jump.Join(Tween::Scale(node(), 1, 0.2s));
  jump.Call({gem, [this] { gem->SetActive(true); }});
  jump.Append(Tween::PunchScale(node(), {0.1f, -0.08f}, 0.2s, {.vibrato = 1, .elasticity = 0}));
  _motion = jump;
}

void Climber::Slip() {
  Rest();
  Show(Feeling::Hurt);
  // Hidden without touching _hasGem, so Rest brings the gem back when it climbs back.
  gem->SetActive(false);
  Tween::Turn(leftArm, kArmOut, 0.2s);
  // From a seat at 0 with _lowest at -100, the full 130 would be too deep, so it stops at -100.
  // From its place beside the tower it slides just 30.
  const Vec2 end{_seat.x, std::max(_seat.y - kRow, _lowest)};
  _motion = Tween::MoveLocal(node(), end, 0.4s, Ease::OutBack);
}

void Climber::ClimbBack() {
  Rest();
  _motion = Tween::MoveLocal(node(), _seat, 0.3s, Ease::OutCubic);
}

void Climber::Cheer() {
  Rest();
  Show(Feeling::Happy);
  for (const auto& arm : {leftArm, rightArm}) Tween::Turn(arm, kArmOut, 0.15s);
  Sequence hops;
  for (int i = 0; i < 3; ++i) {
    hops.Append(Tween::MoveLocal(node(), _seat + Vec2{0, 24}, 0.12s, Ease::OutQuad));
    hops.Append(Tween::MoveLocal(node(), _seat, 0.12s, Ease::InQuad));
  }
  _motion = hops;
}

// --- What it does there

void Climber::Rest() {
  // Killed first, or the motion could overwrite the scale set next. A jump that is cut off may not
  // have reached its call that shows the gem; the line with _hasGem makes up for that.
  _motion.Kill();
  node().SetScale(1);
  for (const auto& arm : {leftArm, rightArm}) {
    KillTweens(arm);
    arm->SetRotation(0);
  }
  gem->SetActive(_hasGem);
  Show(Feeling::Calm);
}

void Climber::Show(Feeling feeling) {
  // In the order of Feeling, whose value is the index: a new feeling needs its picture at the same
  // place.
  constexpr std::string_view kHeads[] = {"climb-head", "climb-head-hurt", "climb-head-win"};
  head->sprite = Sprite::Load("art/boards/" + std::string(kHeads[static_cast<size_t>(feeling)]));
}

void Climber::OnEnable() {
  // Without this, enabling it again would add a second endless swing.
  KillTweens(tail);
  Tween::Rotate(tail, 6, 1.2s, Ease::InOutSine).From(-2).Loops(kEndless, Loop::BackAndForth);
}

// --- How it looks

namespace {

// From its feet up.
Place Above(Vec2 feet, Vec2 size, Vec2 pivot = {0.5f, 0.5f}) { return {{0.5f, 0}, feet, size, pivot}; }

Node& AddArm(Node& parent, float side) {
  Node& shoulder = parent.AddChild("Shoulder", Above({side * 66, 72}, {}));
  // Mirrors the arm for side 1. The shoulder carries the mirroring, so the same kArmOut turns the
  // two arms in opposite directions, and Rest can set the arm's own rotation to 0.
  shoulder.SetScale({-side, 1});
  Node& arm = shoulder.AddChild("Arm", Place{.size = {80, 73}, .pivot = {0.2f, 0.78f}});
  arm.Add<Image>("art/boards/climb-arm").touchable = false;
  return arm;
}

}  // namespace

Climber& AddClimber(Node& tower) {
  Node& root = tower.AddChild("Climber", Place{{0.5f, 0}, {}, {200, 240}, {0.5f, 0}});
  // The figure sits in front of windows that must still take the touch.
  root.Add<CanvasGroup>().blocksTouches = false;
  auto& climber = root.Add<Climber>();

  AddBody(root, "Shade", Above({0, 10}, {380, 300}), 0, [](const Mood& mood) {
    return Panel::Layers{{.kind = Panel::Glow, .fill = mood.abyss.WithAlpha(0.6f)}};
  });
  climber.tail = root.AddChild("Tail", Above({64, 46}, {72, 176}, {0.5f, 1}));
  climber.tail->Add<Image>("art/boards/climb-tail").touchable = false;
  Picture(root, Above({0, 26}, {184, 184}), "art/boards/climb-body");
  Node& gem = root.AddChild("Gem", Above({0, 39}, {114, 114}));
  climber.gem = gem;
  Glow(gem, Place::Center({}, {168, 156}), Warm::Deep.WithAlpha(0.75f));
  Picture(gem, Place::Center({}, {114, 114}), "art/gem-m").node().SetRotation(kHeadTilt);
  climber.leftArm = AddArm(root, -1);
  climber.rightArm = AddArm(root, 1);

  Node& head = root.AddChild("Head", Above({0, 84}, {208, 173}, {0.5f, 0.12f}));
  head.SetRotation(kHeadTilt);
  climber.head = head.Add<Image>("art/boards/climb-head");
  climber.head->touchable = false;
  Glow(head, Place{{0.5f, 0.72f}, {}, {180, 160}}, Warm::Main.WithAlpha(0.75f));
  return climber;
}

}  // namespace gems
