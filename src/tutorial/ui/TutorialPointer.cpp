/*
 * Puts a hand or an arrow at a target and repeats a motion that shows what to do there. The
 * PointerArgs builders turn a target's size into an angle, a radius and an offset; Follow makes a
 * position and a direction of them, and Motion picks the sequence by type. The sequences move only
 * the picture below the node, so Follow can place the node without disturbing them.
 */
#include "tutorial/ui/TutorialPointer.h"

#include <algorithm>
#include <cmath>

#include "platform/canvas/Panel.h"
#include "ui/theme/Buttons.h"
#include "ui/theme/Glow.h"

namespace gems {
namespace {

constexpr float kDistance = 16;  // of a press
constexpr float kTilt = 12;
constexpr Seconds kDown = 0.15s, kUp = 0.25s;

}  // namespace

PointerArgs PointerArgs::On(const Node& target) {
  constexpr float kNarrow = 400, kHigh = 200, kFinger = 60;
  const Vec2 size = target.RectIn(Scene::Get().root()).size();
  // Follow adds half of the longer side to the radius, so this offset alone takes it back to 0,
  // the target's centre.
  const float toMiddle = std::max(size.x, size.y) / -2;
  const auto* look = target.GetInChildren<ButtonLook>();
  const float written = look && look->label ? look->label->Layout().size().x / 2 : 0;
  // Far enough from the middle to leave the label readable, with 70 to spare. A button of 600 by
  // 150 with a label 240 wide gets max(100, 110, 190) = 190.
  const float beside = std::max({size.x / 6, std::min(size.x / 2 - 40, 110.0f), written + 70});
  // The finger must still fit on the button: 190 + 60 is within 300, but a label 360 wide needs
  // 250 + 60 and fails. Then the hand points at the middle of the lower edge.
  const bool hasRoom = size.x >= kNarrow && size.y <= kHigh && beside + kFinger <= size.x / 2;
  if (!hasRoom) return {.radiusOffset = toMiddle, .offset = {0, size.y / -2}};
  // High enough that an advert below the lowest button leaves the hand whole.
  return {.radiusOffset = toMiddle + beside, .offset = {0, size.y * 0.22f}};
}

PointerArgs PointerArgs::FromAbove(const Node& target) {
  const Vec2 size = target.RectIn(Scene::Get().root()).size();
  // The radius becomes half the height, which is the upper edge: for 300 by 100 the offset is
  // -100, and 150 - 100 = 50.
  return {.angle = 0, .radiusOffset = (size.y - std::max(size.x, size.y)) / 2, .faceCenter = true};
}

PointerArgs PointerArgs::Along(Vec2 from, Vec2 way, const Node& target) {
  return {.type = TutorialPointerType::Swipe,
          .radiusOffset = std::max(target.Width(), target.Height()) / -2,
          .offset = from,
          .path = {{}, way}};
}

PointerArgs PointerArgs::Along(const SwipePath& path, const Node& target) {
  constexpr float kLength = 200;
  // Here 0 degrees is to the right and 90 is up, unlike the angle in Follow, where 0 is up and 90
  // is to the right.
  const float angle = path.angle.value_or(0) * kPi / 180;
  PointerArgs args = Along({}, Vec2{std::cos(angle), std::sin(angle)} * kLength, target);
  // Without an angle there is no straight part, and the hand starts at the first waypoint. With
  // one, the waypoints come after it.
  if (!path.angle) args.path.clear();
  for (const Ref<Node>& waypoint : path.waypoints) {
    // Path points are relative to the target's centre, where Along lets the hand start.
    args.path.push_back((waypoint->WorldCenter() - target.WorldCenter()) * kUnitsPerWorld);
  }
  return args;
}

TutorialPointer& AddPointer(Node& parent, const Ref<Node>& target, const PointerArgs& args) {
  auto& pointer = parent.AddChild("Pointer", Place{.size = {}}).Add<TutorialPointer>();
  pointer.Show(target, args);
  return pointer;
}

void TutorialPointer::Show(const Ref<Node>& target, const PointerArgs& args) {
  _target = target;
  _args = args;
  // What an earlier Show has built goes first, so the pointer can be shown again with other
  // arguments.
  node().DestroyChildren();
  // Has to run before Motion, which builds its moves from the _toTarget set here.
  Follow();

  Panel& light = Glow(node(), Place::Center({}, {120, 120}), Color::White().WithAlpha(0));
  light.touchable = false;
  _light = light.node();

  const bool isArrow = args.type == TutorialPointerType::Arrow, isLeft = ComesFromLeft();
  const Vec2 size = isArrow ? Vec2{110, 130} : Vec2{150, 170};
  // Where the tip is in the picture, from its upper left corner; the left hand mirrors the other,
  // 150 - 64 = 86.
  const Vec2 tip = isArrow ? Vec2{55, 12} : Vec2{isLeft ? 86.0f : 64.0f, 8};
  Node& picture =
      node().AddChild("PointingHand", Place{.size = size, .pivot = {tip.x / size.x, 1 - tip.y / size.y}});
  _picture = picture.Add<Image>(isArrow  ? "art/shell/pointer-arrow"
                                : isLeft ? "art/shell/pointer-hand-left"
                                         : "art/shell/pointer-hand");
  _picture->touchable = false;
  if (isArrow) _picture->color = args.color;

  Motion().Loops(kEndless).Unscaled().EndWith(node());
}

void TutorialPointer::Follow() {
  if (!_target) return;
  const Rect target = _target->RectIn(*node().parent());
  const float radius = std::max(target.size().x, target.size().y) / 2 + _args.radiusOffset;
  const float angle = _args.angle * kPi / 180;
  const Vec2 place = target.center() + Vec2{std::sin(angle), std::cos(angle)} * radius + _args.offset;
  node().SetLocalPosition(place);

  _toTarget = (target.center() - place).Normalized();
  // At the very centre there is no direction to turn to.
  if (!_args.faceCenter || _toTarget == Vec2{}) return;
  // The pictures point up, so a target straight below, at -90 degrees, gives a turn of -180.
  node().SetRotation(std::atan2(_toTarget.y, _toTarget.x) * 180 / kPi - 90);
  // The node is turned now, so for the picture in it the target lies straight up.
  _toTarget = {0, 1};
}

// Whole turns are taken off first: 270 is on the left, 450 counts as 90 and is on the right.
bool TutorialPointer::ComesFromLeft() const { return std::fmod(_args.angle, 360.0f) > 180; }

// --- Motions, which end where they begin

Sequence TutorialPointer::Motion() {
  switch (_args.type) {
    case TutorialPointerType::Arrow: return Press();
    case TutorialPointerType::Swipe: return Swipe();
    case TutorialPointerType::MoveAndClick: return MoveAndTap();
    default: return Tap();
  }
}

// An arrow gives way like rubber.
Sequence TutorialPointer::Press() {
  const Ref<Node> arrow = _picture->node();
  // An arrow right on the centre has no direction and presses downwards.
  const Vec2 way = _toTarget == Vec2{} ? Vec2{0, -1} : _toTarget;
  Sequence press;
  press.Append(Tween::Move(arrow, way * kDistance, kDown, Ease::OutCubic));
  press.Join(Tween::Scale(arrow, {1.12f, 0.85f}, kDown * 0.9f, Ease::OutSine));
  // Springs back to 2.4 of the 16 while it stretches, and only then comes to rest.
  press.Append(Tween::Move(arrow, way * (kDistance * 0.15f), kUp * 0.65f, Ease::InOutSine));
  press.Join(Tween::Scale(arrow, {0.92f, 1.1f}, kUp * 0.65f, Ease::OutSine));
  press.Append(Tween::Move(arrow, {}, kUp * 0.35f, Ease::OutSine));
  press.Join(Tween::Scale(arrow, 1, kUp * 0.35f, Ease::OutSine));
  return press;
}

Sequence TutorialPointer::Tap() {
  const Ref<Node> hand = _picture->node();
  const float tilt = ComesFromLeft() ? -kTilt : kTilt;
  Sequence tap;
  // Draws back by about 2 first, so the press of 16 is seen better.
  tap.Append(Tween::Move(hand, _toTarget * (-0.12f * kDistance), kDown * 0.55f, Ease::OutSine));
  tap.Join(Tween::Rotate(hand, tilt * -0.25f, kDown * 0.55f, Ease::OutSine));
  tap.Append(Tween::Move(hand, _toTarget * kDistance, kDown, Ease::OutQuad));
  tap.Join(Tween::Rotate(hand, tilt, kDown, Ease::OutQuad));
  tap.Join(Tween::Scale(hand, 0.94f, kDown * 0.75f, Ease::OutSine));
  const Ref<Graphic> light = _light->Get<Graphic>();
  // The light flashes as the press ends and fades over 0.5 s, twice as long as the hand takes to
  // go back.
  tap.Append(Tween::Fade(light, 0, kUp * 2, Ease::OutSine).FromThen(0.9f));
  tap.Join(Tween::Move(hand, {}, kUp, Ease::InOutSine));
  tap.Join(Tween::Rotate(hand, 0, kUp, Ease::InOutSine));
  tap.Join(Tween::Scale(hand, 1, kUp, Ease::OutSine));
  tap.Wait(0.35s);
  return tap;
}

Sequence TutorialPointer::MoveAndTap() {
  const Ref<Node> hand = _picture->node();
  Sequence visit;
  // Each round starts at moveFrom, given relative to the spot where the hand taps.
  visit.Append(Tween::Move(hand, {}, _args.moveDuration, Ease::OutQuad).From(_args.moveFrom));
  visit.Append(Tween::Scale(hand, 0.85f, 0.15s, Ease::OutBack));
  visit.Join(Tween::Rotate(hand, ComesFromLeft() ? -kTilt : kTilt, 0.15s, Ease::OutBack));
  visit.Append(Tween::Scale(hand, 1, 0.15s));
  visit.Join(Tween::Rotate(hand, 0, 0.15s));
  visit.Wait(_args.stayDuration);
  return visit;
}

Sequence TutorialPointer::Swipe() {
  const Ref<Node> hand = _picture->node();
  const Ref<Graphic> picture = _picture;
  std::vector<Vec2> points = _args.path;
  // A path without points still needs one for front(); the hand then appears and fades on the
  // spot.
  if (points.empty()) points.push_back({});
  hand->SetAnchoredPosition(points.front());
  Sequence swipe;
  swipe.Append(Tween::Fade(picture, 1, 0.2s, Ease::OutCubic).From(0));
  swipe.Wait(0.3s);
  swipe.Append(Tween::LocalPath(hand, points, 0.8s, Ease::InOutSine));
  swipe.Wait(0.2s);
  // Faded out before the round ends, so the jump back to the first point isn't seen. One round
  // takes 1.8 s.
  swipe.Append(Tween::Fade(picture, 0, 0.2s, Ease::InCubic));
  swipe.Wait(0.1s);
  return swipe;
}

}  // namespace gems
