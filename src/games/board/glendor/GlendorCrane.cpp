/*
 * Moves the crane's arm to and fro on an arc and lets the hook swing after it like a damped
 * spring. Each update takes a step in _phase, turns it into an angle, feeds the change of angle to
 * Swing and then places arm, ropes and hook. Rise and ComeDown only change _raised, which the next
 * PlaceArm adds, so the sweep goes on meanwhile. GoAway and Return move the whole node.
 */
#include "games/board/glendor/GlendorCrane.h"

#include <algorithm>
#include <cmath>

#include "platform/app/Clock.h"
#include "ui/theme/Blocks.h"

namespace gems {
namespace {

constexpr float kRadius = 200, kFrom = GlendorCrane::kStart, kTo = 320;  // of the arc on which the arm moves
constexpr float kRise = 100;
constexpr float kHome = -110, kAway = 700;  // from the upper edge
constexpr Seconds kRiseTime = 0.3s;
// The hook: how far the arm's motion pushes it, what pulls it back, what it keeps in a sixtieth of a second.
constexpr float kMaxSwing = 15, kPush = 3, kPull = 50, kKept = 0.96f, kRebound = -0.4f;

// Phases 1 to 2 run the way back. The cosine makes the arm slow at both ends: phase 0.5 gives 270
// degrees, the lowest point, but 0.25 only about 235 instead of 245.
float AngleAt(float phase) {
  const float way = phase <= 1 ? phase : 2 - phase;
  return Lerp(kFrom, kTo, (1 - std::cos(way * kPi)) / 2);
}

}  // namespace

void GlendorCrane::OnUpdate() {
  const float time = Clock::Get().DeltaTime().count();
  // The arc has 100 degrees, so at a speed of 70 one way takes 100 / 70 = 1.43 s, and the phase
  // starts again after two.
  _phase = std::fmod(_phase + time * movementSpeed / (kTo - kFrom), 2.0f);
  const float before = std::exchange(_angle, AngleAt(_phase));
  // Swing divides by the time, which is 0 in a frame without progress.
  if (time > 0) Swing(_angle - before, time);
  PlaceArm();
}

void GlendorCrane::Swing(float moved, float time) {
  // Pushed against the motion of the arm and pulled back to the middle. At a steady 70 degrees a
  // second the two balance at -70 * 3 / 50 = -4.2 degrees.
  _swingSpeed += (-moved / time * kPush - _swing * kPull) * time;
  // Raised to the time in sixtieths, so that the swing fades equally fast at any frame rate.
  _swingSpeed *= std::pow(kKept, time * 60);
  _swing += _swingSpeed * time;
  if (std::abs(_swing) < kMaxSwing) return;
  _swing = std::clamp(_swing, -kMaxSwing, kMaxSwing);
  // At the limit it bounces back with less than half its speed: 100 becomes -40.
  _swingSpeed *= kRebound;
}

void GlendorCrane::PlaceArm() {
  const float angle = _angle * kDegToRad;
  const Vec2 at = Vec2{std::cos(angle), std::sin(angle)} * kRadius + Vec2{0, _raised};
  craneArm->SetAnchoredPosition(at);
  ropes->SetAnchoredX(at.x);
  // The ropes hang from a fixed top and reach down to the arm: 46 + 200 = 246 at the lowest point.
  // Raised far enough, they would have a negative length.
  ropes->SetSize({ropes->Width(), std::max(0.0f, ropes->anchoredPosition().y - at.y)});
  craneHook->SetRotation(_swing);
}

void GlendorCrane::Attach(GlendorFloor& floor) {
  floor.node().SetParent(*blockAttachPoint);
  // Its upper edge is at the hook, as a floor is placed by its middle.
  floor.node().SetAnchoredPosition({0, -floor.node().Height() / 2});
  floor.node().SetRotation(0);
}

Task<> GlendorCrane::Rise() {
  co_await Tween::To(*this, &GlendorCrane::_raised, kRise, kRiseTime, Ease::OutQuad).Await(DestroyToken());
}
Task<> GlendorCrane::ComeDown() {
  co_await Tween::To(*this, &GlendorCrane::_raised, 0, kRiseTime, Ease::InOutSine).Await(DestroyToken());
}

void GlendorCrane::GoAway() { Tween::MoveY(node(), kAway, 0.4s, Ease::InQuad); }
void GlendorCrane::Return() {
  // Called at each setup, also when the crane has never left.
  if (node().anchoredPosition().y != kHome) Tween::MoveY(node(), kHome, 0.4s, Ease::OutQuad);
}

GlendorCrane& AddGlendorCrane(Node& parent) {
  Node& node = parent.AddChild("Crane");
  node.SetAnchors({0, 1}, {1, 1});  // for the beam
  node.SetPivot({0.5f, 1});
  node.SetAnchoredPosition({0, kHome});
  node.SetSizeDelta({0, 10});
  auto& crane = node.Add<GlendorCrane>();
  constexpr float kBeam = 46;  // above the middle of the arc, below what the lobby has at the top
  crane.ropes = node.AddChild("Ropes", {.at = {0, kBeam}, .size = {62, 100}, .pivot = {0.5f, 1}});
  // Each rope stretches with its parent, so PlaceArm needs to size only that.
  for (const float side : {0.0f, 1.0f}) {
    Node& rope = AddBody(*crane.ropes, "Rope", {}, 0, [](const Mood&) {
      return Panel::Layers{{.fill = Color::Hex(0x0B1438)},
                           {.fill = Color::Hex(0xB8C8F6), .inset = {.left = 5, .right = 5}}};
    });
    rope.SetAnchors({side, 0}, {side, 1});
    rope.SetPivot({side, 0.5f});
    rope.SetAnchoredPosition({});
    rope.SetSizeDelta({16, 0});
  }
  crane.craneArm =
      Picture(node, {.at = {}, .size = {150, 106}, .pivot = {0.5f, 6 / 106.0f}}, "art/paths/crane-arm")
          .node();
  // From the lobby's buttons to the right edge: one is seen on phones, eight in the widest window.
  for (int beam = 0; beam < 8; ++beam) {
    // Steps of 926 for pieces of 940, so they overlap by 14. Added after ropes and arm, the beam
    // covers the ropes' upper ends.
    const Vec2 at{166 + 926 * static_cast<float>(beam), kBeam + 44};
    Picture(node, {.anchor = {0, 0.5f}, .at = at, .size = {940, 88}, .pivot = {0, 1}},
            "art/paths/crane-beam");
  }
  crane.craneHook =
      Picture(*crane.craneArm, {.anchor = {0.5f, 0}, .at = {0, 12}, .size = {260, 130}, .pivot = {0.5f, 1}},
              "art/paths/crane-hook")
          .node();
  crane.blockAttachPoint = crane.craneHook->AddChild("Attach", Place::Top({0, -116}, {0, 0}));
  return crane;
}

}  // namespace gems
