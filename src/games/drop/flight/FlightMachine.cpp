#include "games/drop/flight/FlightMachine.h"

#include <cmath>

#include "foundation/events/FlightEvents.h"
#include "platform/tasks/Waits.h"
#include "shell/config/RemoteConfigManager.h"

namespace gems {

void FlightMachine::OnCreate() {
  multiplierController = multiplier;
  phases->onColorUpdate.Add(*this, &FlightMachine::OnColorUpdate);
}

void FlightMachine::Setup() {
  _flightType = RemoteConfigManager::GetConfig("rocket_flight_type", 0) == 1 ? 1 : 0;
  trail->onBothSides = Path().isVertical;
  PutOnGround();
  SetReadyToUse(true);
}

Task<> FlightMachine::Fly(FlightConfig flight, float backgroundSpeed) {
  const CancellationToken token = DestroyToken();
  SetReadyToUse(false);
  Config = std::move(flight);
  _crashTime = CalculateTargetTime();
  _isFlying = true;
  character->SetState(FlightCharacter::State::Fly);
  onFlightStart(Config.TotalFlyDuration, backgroundSpeed);
  StartEvaluate();
  Raise(FlightStartedEvent{});

  co_await Until([this] { return !_isFlying || IsGone(); }, token);
  if (std::exchange(_isFlying, false)) {
    multiplier->ShowFlewAway();
    character->SetState(FlightCharacter::State::Crash);
  }
  trail->SetEnabled(false);
  onFlightEnd();
  RaiseFlyAway();
}

std::optional<float> FlightMachine::CashOut() {
  // The flight may have ended since the last frame, when the player still saw it.
  if (!_isFlying || IsGone()) return std::nullopt;
  _isFlying = false;
  const float reached =
      std::min(multiplier->CalculateMultiplier(multiplier->FlightTime()), Config.TargetMultiplier);
  multiplier->StopAt(reached);
  character->SetState(FlightCharacter::State::Win);
  return reached;
}

void FlightMachine::Land() {
  ResetEvaluate();
  PutOnGround();
  RaiseFlightCompleted();
  SetReadyToUse(true);
}

void FlightMachine::PutOnGround() {
  trail->SetEnabled(false);
  character->SetState(FlightCharacter::State::Idle);
  MoveTo(0s);
  onFlightReset();
}

void FlightMachine::OnUpdate() {
  if (_isFlying) {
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
  const float drifting = std::max(0.0f, (flightTime - takeOffDuration) / driftDuration);
  const Vec2 at{Lerp(start.x, end.x, Ease(Ease::InOutSine)(climbed)),
                Lerp(start.y, end.y, Ease(Ease::InOutQuad)(climbed))};
  character->node().SetLocalPosition(at + path.drift * ((1 - std::cos(drifting * kPi)) / 2));
  character->node().SetRotation(path.heading * climbed);

  const Vec2 foot = path.trailFoot->LocalPosition();
  trail->head = character->node().LocalPosition();
  trail->foot = {Lerp(start.x, foot.x, climbed), foot.y};
}

void FlightMachine::OnColorUpdate(Color color, float) {
  trail->color = color;
  if (character) character->SetColor(color);  // the first colour comes before the player's choice
}

}  // namespace gems
