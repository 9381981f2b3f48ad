/*
 * Moves the hamster from waiting to hanging to floating. Each change goes through Enter first,
 * which stops the tweens of the state before, restarts the clock of his swing and shows the
 * umbrella only while he floats. The tweens then move his position, while OnUpdate sets just his
 * rotation, so the two do not fight over the node.
 */
#include "games/drop/skarro/SkarroRider.h"

#include <cmath>

#include "games/drop/climb/Figure.h"
#include "platform/app/Clock.h"
#include "platform/tween/Sequence.h"

namespace gems {
namespace {

constexpr Vec2 kWaitingAt{170, 142};  // from where he will hold on

}  // namespace

void SkarroRider::Enter(State state) {
  KillTweens(node());
  _state = state;
  _since = Clock::Get().Time();
  hasUmbrella.Set(state == State::Floating);
}

void SkarroRider::Wait() {
  Enter(State::Waiting);
  node().SetAnchoredPosition(kWaitingAt);
  node().SetRotation(0);
}

void SkarroRider::Grab() {
  Enter(State::Hanging);
  constexpr Seconds kUp = 0.22s, kDown = 0.3s;
  // Sideways he takes the whole 0.52 s, while the height goes up for 0.22 s and down for 0.3 s;
  // both end at 0, where the string ends.
  Tween::MoveX(node(), 0, kUp + kDown, Ease::Linear);
  Sequence jump;
  jump.Append(Tween::MoveY(node(), kWaitingAt.y + 70, kUp, Ease::OutQuad));
  jump.Append(Tween::MoveY(node(), 0, kDown, Ease::InQuad));
}

// The burst throws him up a little.
void SkarroRider::FloatDown(float by) {
  Enter(State::Floating);
  constexpr float kThrown = 40;
  // The top lies 40 above the higher of start and end, so he rises first even when `by` is
  // negative: from 0, a `by` of 300 gives 40 and then -300, a `by` of -50 gives 90 and then 50.
  const float from = node().anchoredPosition().y, top = std::max(from, from - by) + kThrown;
  Sequence fall;
  fall.Append(Tween::MoveY(node(), top, 0.2s, Ease::OutQuad));
  fall.Append(Tween::MoveY(node(), from - by, 0.65s, Ease::InOutSine));
}

void SkarroRider::OnUpdate() {
  if (_state == State::Waiting) return;
  constexpr float kPeriod = 2.8f;
  // Time counts from the last Enter, so each swing begins upright and reaches 6 degrees after 0.7
  // s, a quarter of the period.
  node().SetRotation(6 * std::sin((Clock::Get().Time() - _since) * 2 * kPi / kPeriod));
}

SkarroRider& AddSkarroRider(Node& parent, float scale) {
  auto& rider = parent.AddChild("Rider", Place::Center({}, {})).Add<SkarroRider>();
  const Figure figure(rider.node(), {160, 240}, {80, 16}, scale);
  rider.hasUmbrella.Add(false, {figure.Add("art/flight/rider").node()});
  rider.hasUmbrella.Add(true, {figure.Add("art/flight/rider-brolly").node()});
  return rider;
}

void BuildRiderWithUmbrella(Node& node) {
  node.SetPlace(Place::Center({0, 50}, {260, 390}));
  node.Add<Image>("art/flight/rider-brolly").touchable = false;
}

}  // namespace gems
