/*
 * Animates an arrow and the owl that reacts to it. An arrow becomes a child of the turning target
 * as soon as it is shot, so it turns along in flight and while it sticks; StickAndFall then hands
 * it to the ground node and drops it. LookAt gives the owl a face for the multiplier, and Rest
 * takes it back after 0.9 s.
 */
#include "games/board/tembrik/TembrikArrow.h"

#include "foundation/util/EnumerableUtils.h"
#include "platform/tasks/Waits.h"
#include "platform/tween/Sequence.h"
#include "ui/theme/Blocks.h"

namespace gems {
namespace {

constexpr float kScale = 1.05f, kNear = 2.2f;
constexpr float kDelighted = 6;  // a multiplier from which on the owl lifts its wings

}  // namespace

// ---------------------------------------------------------------- the arrow

Task<> TembrikArrow::Shoot(Node& target, Vec2 point) {
  static const std::vector<Color> kColors{Color::Hex(0x8FD8FF), Color::Hex(0xFF9FC0), Color::Hex(0xC3E457),
                                          Color::Hex(0xB596FF), Color::White()};
  const Color color = EnumerableUtils::PickRandom(kColors);
  for (const auto& wing : arrowWings) wing->color = color;
  node().SetParent(target);
  node().SetAsLastSibling();
  node().SetAnchoredPosition(point);
  // Undoes the turn the target has at this moment, so an arrow starts at the same slant whatever
  // the angle.
  node().SetRotation(-target.rotation().z);
  // Shrinks from 1.05 * 2.2 = 2.31 to 1.05, which looks like flying away from the player.
  co_await Tween::Scale(node(), kScale, kFlight, Ease::InQuad).From(kScale * kNear).Await(DestroyToken());
}

Task<> TembrikArrow::StickAndFall(Node& ground) {
  const CancellationToken token = DestroyToken();
  Tween::PunchRotation(node(), 4, 0.2s);
  // Both times count from the shot: 1600 - 350 leaves 1250 ms of sticking, and the fall takes 2100
  // - 1600 = 500 ms.
  co_await Delay(kSticks - kFlight, token);
  node().MoveTo(ground);
  Sequence fall;
  fall.Append(Tween::Rotate(node(), 0, 0.16s, Ease::OutCubic));
  fall.Insert(0s, Tween::MoveY(node(), -900, kIsGone - kSticks, Ease::InQuad).Relative());
  co_await fall.Await(token);
  node().SetActive(false);
}

void BuildTembrikArrow(Node& node) {
  constexpr Vec2 kSize{220, 260};
  // The pivot is 14 from the left and 8 from the top of the picture: this spot lies on the point
  // hit, and the arrow scales and turns around it.
  node.SetPlace({.at = {}, .size = kSize, .pivot = {14 / kSize.x, 1 - 8 / kSize.y}});
  auto& arrow = node.Add<TembrikArrow>();
  Picture(node, Place::Center({}, kSize), "art/skill/arrow").touchable = false;
  const auto addWing = [&](float degrees, bool isMirrored) {
    Image& wing = Picture(
        node,
        {.anchor = {0, 1}, .at = {106, -118}, .size = {120, 130}, .pivot = {10 / 120.0f, 1 - 12 / 130.0f}},
        "art/skill/arrow-wing");
    wing.node().SetRotation(degrees);
    if (isMirrored) wing.node().SetScale({1, -1});
    arrow.arrowWings.emplace_back(wing);
  };
  addWing(-98.4f, true);
  addWing(0, false);
}

// ---------------------------------------------------------------- the owl

void TembrikOwl::LookAt(float multiplier) {
  // Drops a Rest still due from an earlier hit, which would take the new face away too soon.
  KillTweens(*this);
  face->sprite = Sprite::Load(multiplier >= kDelighted ? "art/skill/owl-glad"
                              : multiplier > 0         ? "art/skill/owl-look"
                                                       : "art/skill/owl-idle");
  Tween::After(0.9s, {*this, &TembrikOwl::Rest}).Id(*this);
  if (multiplier <= 0) {  // it hangs its head
    // Ends a nod under way first, as a relative move begun halfway would leave the head too low.
    CompleteTweens(face->node());
    Tween::MoveY(face->node(), -12, 0.2s, Ease::OutSine).Relative().Loops(2, Loop::BackAndForth);
  }
  if (multiplier < kDelighted) return;
  // Six passes of 0.15 s end where they began, just as Rest comes at 0.9 s. Wings caught halfway
  // go back to 0 first, else they would return to that angle.
  for (const auto& [wing, degrees] : {std::pair{leftWing, -110.0f}, {rightWing, 110.0f}}) {
    KillTweens(wing);
    wing->SetRotation(0);
    Tween::Rotate(wing, degrees, 0.15s, Ease::OutSine).Loops(6, Loop::BackAndForth);
  }
}

void TembrikOwl::Rest() { face->sprite = Sprite::Load("art/skill/owl-idle"); }

TembrikOwl& AddTembrikOwl(Node& parent, const Place& place) {
  Node& node = parent.AddChild("Owl", place);
  auto& owl = node.Add<TembrikOwl>();
  const auto addWing = [&](float x, float shoulder) -> Image& {
    return Picture(node, {.at = {x, 2}, .size = {90, 150}, .pivot = {shoulder, 1 - 18 / 150.0f}},
                   "art/skill/owl-wing");
  };
  Image& left = addWing(-70, 1 - 24 / 90.0f);
  left.flipX = true;
  owl.leftWing = left.node();
  owl.rightWing = addWing(70, 24 / 90.0f).node();
  owl.face = Picture(node, Place::Center({}, {200, 220}), "art/skill/owl-idle");
  return owl;
}

}  // namespace gems
