#include "games/specialty/brennel/Goalkeeper.h"

#include "ui/theme/Blocks.h"

namespace gems {
namespace {

using Pose = Goalkeeper::Pose;

// Head, arms, legs and tail.
constexpr Pose kStands{{}, 0, {0, -64, 64, -16, 16, -64}};
constexpr Pose kBreathes{{0, 6}, 0, {0, -70, 70, -16, 16, -60}};
constexpr Pose kCrouches{{0, -26}, 0, {0, -40, 40, -40, 40, -80}};
constexpr Pose kHugsBall{{0, 10}, 0, {0, 34, -34, -22, 22, -40}};
constexpr Pose kKneels{{0, -58}, 0, {-6, 14, -14, -76, 76, -90}};

constexpr float kReach = 227;  // from the middle of his body to his hands
constexpr Seconds kCrouch = 80ms, kLooksBack = 200ms, kBreath = 900ms;

}  // namespace

// --- What he does

void Goalkeeper::Take(const Pose& pose) {
  _motion.Kill();
  body->SetLocalPosition(pose.at);
  body->SetRotation(pose.body);
  for (size_t i = 0; i < kJoints; ++i) joints[i]->SetRotation(pose.joints[i]);
}

void Goalkeeper::Move(Sequence& motion, Seconds at, const Pose& pose, Seconds time, Ease ease) {
  motion.Insert(at, Tween::MoveLocal(body, pose.at, time, ease));
  motion.Insert(at, Tween::Turn(body, pose.body, time, ease));
  for (size_t i = 0; i < kJoints; ++i) motion.Insert(at, Tween::Turn(joints[i], pose.joints[i], time, ease));
}

void Goalkeeper::Stand() {
  Take(kStands);
  ShowFace(Face::Idle);
  Sequence breath;
  Move(breath, 0s, kBreathes, kBreath, Ease::InOutSine);
  _motion = breath.Loops(kEndless, Loop::BackAndForth);
}

void Goalkeeper::Freeze() {
  Take(kStands);
  ShowFace(Face::Sad);
}

void Goalkeeper::DiveTo(Vec2 at, bool isRightWay) {
  const Vec2 target = at - node().LocalPosition();
  const Vec2 direction = target.Normalized();
  const float side = direction.x < 0 ? 1 : -1;
  const float turn = std::atan2(-direction.x, direction.y) * kRadToDeg;
  Pose stretched{(target - direction * (kReach * node().scale().x)) / node().scale().x, turn, {-turn * 0.2f, -158, 158, -28, 28, -128 * side}};
  Play(kCrouches, stretched, isRightWay);
}

void Goalkeeper::Catch(bool isLow, bool isRightWay) { Play(kCrouches, isLow ? kKneels : kHugsBall, isRightWay); }

void Goalkeeper::Play(const Pose& crouched, const Pose& stretched, bool isRightWay) {
  _motion.Kill();
  Sequence dive;
  Move(dive, 0s, crouched, kCrouch, Ease::OutSine);
  Move(dive, kCrouch, stretched, kDive - kCrouch, Ease::OutCubic);
  if (!isRightWay) {
    dive.CallAt(kDive - kLooksBack, {*this, [this] { ShowFace(Face::Oh); }});
    dive.Insert(kDive, Tween::Turn(joints[Head], -stretched.body * 0.88f, kLooksBack, Ease::OutSine));
  }
  Move(dive, kDive + kLies, kStands, kGetsUp, Ease::InOutSine);
  dive.Call({*this, &Goalkeeper::Stand});
  _motion = dive;
}

void Goalkeeper::ShowFace(Face face) {
  constexpr std::string_view kFaces[] = {"idle", "oh", "glad", "sad"};
  head->sprite = Sprite::Load("art/skill/keeper-head-" + std::string(kFaces[static_cast<size_t>(face)]));
}

// --- How he looks

Goalkeeper& AddGoalkeeper(Node& parent, Vec2 at, float scale) {
  constexpr Vec2 kBody{150, 190};
  Node& root = parent.AddChild("Goalkeeper", Place::Center(at, {10, 10}));
  root.SetScale(scale);
  auto& keeper = root.Add<Goalkeeper>();
  keeper.body = root.AddChild("Body", Place::Center({}, kBody));

  // Both are counted from the upper left, as in the drawings.
  const auto add = [&](Goalkeeper::Joint joint, std::string_view picture, Vec2 on, Vec2 size, Vec2 pivot) -> Image& {
    const Place place{{0, 1}, {on.x, -on.y}, size, {pivot.x / size.x, 1 - pivot.y / size.y}};
    keeper.joints[joint] = keeper.body->AddChild("Part", place);
    Image& part = keeper.joints[joint]->Add<Image>("art/skill/keeper-" + std::string(picture));
    part.touchable = false;
    return part;
  };
  add(Goalkeeper::Tail, "tail", {80, 165}, {110, 220}, {55, 208});
  add(Goalkeeper::LeftLeg, "leg", {50, 158}, {100, 190}, {50, 20}).flipX = true;
  add(Goalkeeper::RightLeg, "leg", {100, 158}, {100, 190}, {50, 20});
  add(Goalkeeper::LeftArm, "arm", {28, 44}, {110, 220}, {55, 24});
  add(Goalkeeper::RightArm, "arm", {122, 44}, {110, 220}, {55, 24}).flipX = true;
  Picture(*keeper.body, Place::Center({}, kBody), "art/skill/keeper-body");
  keeper.head = add(Goalkeeper::Head, "head-idle", {75, 34}, {220, 180}, {110, 158});
  return keeper;
}

}  // namespace gems
