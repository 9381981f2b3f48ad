/*
 * Moves the character, the ground and the trail along one of two paths, driven by the time the
 * multiplier has been climbing. Setup puts all of it on the ground, Fly runs one flight to its
 * end, and Land brings everything back and makes the machine ready again. In between, OnUpdate
 * calls MoveTo, which works out every position from the time alone, so nothing adds up from frame
 * to frame.
 */
#include "games/drop/flight/FlightMachine.h"

#include <cmath>

#include "foundation/events/FlightEvents.h"
#include "shell/config/RemoteConfigManager.h"

namespace gems {

void FlightMachine::OnCreate() {
  ClimbMachine::OnCreate();
  phases->onColorUpdate.Add(*this, &FlightMachine::OnColorUpdate);
  // Taken before anything sinks. MoveTo subtracts from this height, not from the current one.
  _groundY = ground->anchoredPosition().y;
}

void FlightMachine::Setup() {
  // Whatever is not 1 becomes 0, so the index always fits the two paths.
  _flightType = RemoteConfigManager::GetUsableConfig(RemoteConfigKeys::RocketFlightType, 0) == 1 ? 1 : 0;
  trail->onBothSides = Path().isVertical;
  PutOnGround();
  SetReadyToUse(true);
}

Task<> FlightMachine::Fly(FlightConfig flight, float backgroundSpeed) {
  SetReadyToUse(false);
  const Task<bool> climb = Climb(std::move(flight));
  character->SetState(FlightCharacter::State::Fly);
  onFlightStart(Config.TotalFlyDuration, backgroundSpeed);
  Raise(FlightStartedEvent{});

  // True means it flew away before the player cashed out.
  if (co_await climb) {
    multiplier->ShowFlewAway();
    character->SetState(FlightCharacter::State::Crash);
  } else {
    character->SetState(FlightCharacter::State::Win);
    CompleteTweens(multiplier->node());  // it may just have beaten
    Tween::PunchScale(multiplier->node(), 0.16f, 0.35s, {.vibrato = 2});
  }
  Tween::Fade(trail, 0, 0.4s, Ease::OutSine).OnComplete({trail, [this] { trail->SetEnabled(false); }});
  onFlightEnd();
  RaiseFlyAway();
}

void FlightMachine::Land() {
  ResetEvaluate();
  PutOnGround();
  RaiseFlightCompleted();
  SetReadyToUse(true);
}

void FlightMachine::PutOnGround() {
  // Also drops the end of a fade that is still running, which would switch the trail off later.
  KillTweens(trail);
  trail->SetEnabled(false);
  character->SetState(FlightCharacter::State::Idle);
  MoveTo(0s);
  onFlightReset();
}

void FlightMachine::OnUpdate() {
  if (IsClimbing()) {
    MoveTo(multiplier->FlightTime());
    trail->SetEnabled(true);
  } else if (IsReadyToUse()) {
    MoveTo(0s);  // the screen may have changed its size
  }
}

void FlightMachine::MoveTo(Seconds flightTime) {
  const FlightPath& path = Path();
  const Vec2 start = path.start->LocalPosition(), end = path.end->LocalPosition();
  const float climbed = Clamp01(flightTime / takeOffDuration);
  // With 7 s and 3 s: at 10 s this is 1 and the drift is complete, at 13 s it is 2 and the
  // character is back at the end point.
  const float drifting = std::max(0.0f, (flightTime - takeOffDuration) / driftDuration);
  // A rocket leaves at once, wings need some way first.
  const Ease rise = path.isVertical ? Ease::OutSine : Ease::InOutSine;
  const Vec2 at{Lerp(start.x, end.x, Ease(Ease::OutSine)(climbed)), Lerp(start.y, end.y, rise(climbed))};
  character->node().SetLocalPosition(at + path.drift * ((1 - std::cos(drifting * kPi)) / 2));
  constexpr Seconds kTurn = 1.5s;
  character->node().SetRotation(path.isVertical ? 0 : character->lean * Clamp01(flightTime / kTurn));

  // Twice as fast as the climb: the ground is gone after 3.5 of the 7 seconds.
  const float sunk = ground->Height() * Ease(Ease::InOutSine)(Clamp01(2 * climbed));
  ground->SetAnchoredY(_groundY - sunk);
  const Vec2 foot = path.trailFoot->LocalPosition();
  // Read after the character has been moved, or the trail would lag one frame behind.
  trail->head = character->node().LocalPosition();
  trail->foot = {Lerp(start.x, foot.x, Ease(Ease::OutSine)(climbed)), foot.y - sunk};
}

void FlightMachine::OnColorUpdate(Color color, float) {
  trail->color = color;
  if (character) character->SetColor(color);  // the first colour comes before the player's choice
}

}  // namespace gems
