/*
 * Builds the keeper from a body and six jointed parts, and moves him by poses: each holds the
 * place of his middle, the turn of his body and an angle for every joint. DiveTo and Catch choose
 * a pose, Play strings crouch, stretch, rest and getting up into one sequence, and its last call
 * leads back to Stand, where he breathes in a loop. Play and Stand share _motion and kill what it
 * holds before they start anew. SetFrozen ends in Stand too, which then leaves him still.
 */
#include "games/specialty/brennel/Goalkeeper.h"

#include <algorithm>

#include "shell/config/GameConfigs.h"
#include "ui/theme/Blocks.h"

namespace gems {
namespace {

using Pose = Goalkeeper::Pose;

// "character" chooses one.
constexpr std::string_view kLooks[] = {"art/skill/keeper-"};

// Head, arms, legs and tail.
constexpr Pose kStands{{}, 0, {0, -64, 64, -16, 16, -64}};
constexpr Pose kBreathes{{0, 6}, 0, {0, -70, 70, -16, 16, -60}};
constexpr Pose kCrouches{{0, -26}, 0, {0, -40, 40, -40, 40, -80}};
constexpr Pose kJumps{{0, 44}, 0, {0, -150, 150, -30, 30, -100}};
// Flat, so that a ball into the middle flies over him.
constexpr Pose kDrops{{0, -136}, 84, {-50, -150, 150, -20, 20, -140}};

// From the middle of his body to what he flies at: into his hands, or past it when there is no ball.
constexpr float kCatches = 227, kFliesPast = 140;
// A whole save with kDive at 600 ms: crouched at 80, stretched at 600, on the ground until 1100,
// upright at 1500. kDive has to stay longer than kCrouch and kLooksBack, as both are taken off it.
constexpr Seconds kBreath = 900ms, kCrouch = 80ms, kLooksBack = 200ms, kLies = 500ms, kGetsUp = 400ms;
constexpr float kMelts = 0.7f;  // the share of the ice that is gone in the end

}  // namespace

// --- How he moves

void Goalkeeper::Move(Sequence& motion, Seconds at, const Pose& pose, Seconds time, Ease ease) {
  motion.Insert(at, Tween::MoveLocal(body, pose.at, time, ease));
  motion.Insert(at, Tween::Turn(body, pose.body, time, ease));
  for (size_t i = 0; i < kJoints; ++i) motion.Insert(at, Tween::Turn(joints[i], pose.joints[i], time, ease));
}

// Frozen he doesn't even breathe.
void Goalkeeper::Stand() {
  // Sets the pose at once instead of moving to it, so that the breathing starts from the same
  // place whatever was cut off before.
  _motion.Kill();
  body->SetLocalPosition(kStands.at);
  body->SetRotation(kStands.body);
  for (size_t i = 0; i < kJoints; ++i) joints[i]->SetRotation(kStands.joints[i]);
  ShowFace(_isFrozen ? Face::Sad : Face::Idle);
  if (_isFrozen) return;
  Sequence breath;
  Move(breath, 0s, kBreathes, kBreath, Ease::InOutSine);
  _motion = breath.Loops(kEndless, Loop::BackAndForth);
}

void Goalkeeper::DiveTo(Vec2 at, bool isRightWay) {
  // The point comes in the units of his parent; the pose needs it from where he stands, without
  // his own scale.
  const Vec2 target = node().ToParent().Inverse() * at;
  const Vec2 direction = target.Normalized();
  // Zero degrees is head up, and a turn to the right is negative. A target at (300, 0) gives a
  // turn of -90, so his head points at it. His middle stops at (73, 0) when he has the ball, at
  // (160, 0) when he hasn't.
  const float turn = std::atan2(-direction.x, direction.y) * kRadToDeg;
  const float tail = turn > 0 ? -128 : 128;
  Play({target - direction * (isRightWay ? kCatches : kFliesPast),
        turn,
        {-turn * 0.2f, -158, 158, -28, 28, tail}},
       isRightWay);
}

void Goalkeeper::Catch(bool isLow, bool isRightWay) { Play(isLow ? kDrops : kJumps, isRightWay); }

void Goalkeeper::Play(const Pose& stretched, bool isRightWay) {
  _motion.Kill();
  Sequence dive;
  Move(dive, 0s, kCrouches, kCrouch, Ease::OutSine);
  // Starts where the crouch ends and takes what is left of kDive, so he is fully stretched at 600
  // ms whatever the crouch takes.
  Move(dive, kCrouch, stretched, kDive - kCrouch, Ease::OutCubic);
  if (!isRightWay) {
    // The wrong way shows on his face at 400 ms, still in the air. After landing the head turns
    // back against the body: with the body at -90 it goes to 79.2, which leaves it almost upright.
    dive.CallAt(kDive - kLooksBack, {*this, [this] { ShowFace(Face::Oh); }});
    dive.Insert(kDive, Tween::Turn(joints[Head], -stretched.body * 0.88f, kLooksBack, Ease::OutSine));
  }
  Move(dive, kDive + kLies, kStands, kGetsUp, Ease::InOutSine);
  dive.Call({*this, &Goalkeeper::Stand});
  _motion = dive;
}

// --- How he looks

std::string Goalkeeper::PictureOf(const std::string& part) const {
  // A number outside the list falls back to the nearest look; with one entry each number gives the
  // first.
  const int last = static_cast<int>(std::size(kLooks)) - 1;
  return std::string(kLooks[std::clamp(Configs()->Character, 0, last)]) + part;
}

void Goalkeeper::ShowFace(Face face) {
  constexpr std::string_view kFaces[] = {"head-idle", "head-oh", "head-glad", "head-sad"};
  // The names stand in the order of Face, which serves as the index. The new name is kept in the
  // part, not just its picture.
  parts.back().name = kFaces[static_cast<size_t>(face)];
  parts.back().image->sprite = Sprite::Load(PictureOf(parts.back().name));
}

void Goalkeeper::OnEnable() {
  for (const Part& part : parts) part.image->sprite = Sprite::Load(PictureOf(part.name));
  // Runs the whole state again after the pictures are loaded: ice on or off, nothing melted,
  // standing pose and the face that goes with it.
  SetFrozen(_isFrozen);
}

void Goalkeeper::SetFrozen(bool isFrozen) {
  _isFrozen = isFrozen;
  ice->node().SetActive(isFrozen);
  ShowMelted(0);
  Stand();
}

// Cuts the mask from above. With ice 508 high, a share of 0.5 hides 177.8 and a share of 1 hides
// 355.6; the rest goes when SetFrozen switches the node off.
void Goalkeeper::ShowMelted(float share) { ice->insets = {.top = kMelts * ice->node().Height() * share}; }

// --- The figure

Goalkeeper& AddGoalkeeper(Node& parent, Vec2 at, float scale) {
  const BuildScope scope;
  constexpr Vec2 kBody{150, 190}, kIce{440, 508};
  Node& root = parent.AddChild("Goalkeeper", Place::Center(at, {10, 10}));
  root.SetScale(scale);
  auto& keeper = root.Add<Goalkeeper>();
  keeper.body = root.AddChild("Body", Place::Center({}, kBody));

  const auto add = [&](std::string name, const Place& place) -> Image& {
    Image& image = keeper.body->AddChild(name, place).Add<Image>();
    image.touchable = false;
    keeper.parts.push_back({image, std::move(name)});
    return image;
  };
  // Both are counted from the upper left, as in the drawings.
  const auto addJoint = [&](Goalkeeper::Joint joint, std::string name, Vec2 on, Vec2 size,
                            Vec2 pivot) -> Image& {
    // The drawings count y downwards, places count it upwards, so both the offset and the pivot
    // are flipped. The head, 220 by 180 with its joint at (110, 158), gets the pivot (0.5, 0.12),
    // near its lower edge, and turns about the neck.
    Image& image =
        add(std::move(name), {{0, 1}, {on.x, -on.y}, size, {pivot.x / size.x, 1 - pivot.y / size.y}});
    keeper.joints[joint] = image.node();
    return image;
  };
  constexpr Vec2 kArm{110, 220}, kLeg{100, 190};
  addJoint(Goalkeeper::Tail, "tail", {80, 165}, {110, 220}, {55, 208});
  addJoint(Goalkeeper::LeftLeg, "leg", {50, 158}, kLeg, {50, 20}).flipX = true;
  addJoint(Goalkeeper::RightLeg, "leg", {100, 158}, kLeg, {50, 20});
  addJoint(Goalkeeper::LeftArm, "arm", {28, 44}, kArm, {55, 24});
  addJoint(Goalkeeper::RightArm, "arm", {122, 44}, kArm, {55, 24}).flipX = true;
  add("body", Place::Center({}, kBody));
  // Has to be added last: ShowFace changes whatever part is at the end of the list.
  addJoint(Goalkeeper::Head, "head-idle", {75, 34}, {220, 180}, {110, 158});

  keeper.ice = root.AddChild("Ice", Place::Center({0, 14}, kIce)).Add<RectMask>();
  Image& ice = keeper.ice->node().AddChild("Picture", Stretch{}).Add<Image>("art/ice");
  ice.touchable = false;
  return keeper;
}

}  // namespace gems
