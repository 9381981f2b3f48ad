/*
 * Turns the time since the start of a flight into a multiplier, and shows it as a number with its
 * sign and a glow. Evaluate begins a flight; OnUpdate then shows a value each frame until the
 * number is stopped or reset. Show hands each value to the phases, which answer through
 * OnColorUpdate and OnPulse, and then to the listeners. Stopping the number leaves the clock
 * alone: FlightTime goes on growing.
 */
#include "games/drop/climb/MultiplierController.h"

#include "games/drop/climb/FlightModel.h"
#include "platform/app/Clock.h"
#include "platform/data/Format.h"
#include "platform/tween/Sequence.h"

namespace gems {

void MultiplierController::OnCreate() {
  phases->onColorUpdate.Add(*this, &MultiplierController::OnColorUpdate);
  phases->onPulse.Add(*this, &MultiplierController::OnPulse);
  ResetMultiplier();
}

void MultiplierController::Evaluate(const FlightConfig& flight) {
  ResetMultiplier();
  _flight = flight;
  _start = Clock::Get().ExactTime();
  _haste = 1;
  _isClimbing = true;
  // Comes last, since Show reads _isClimbing and its listeners may ask for the flight time.
  Show(flight.StartMultiplier);
}

void MultiplierController::ResetMultiplier() {
  _isClimbing = false;
  _pulse.Complete();
  number->SetText({});
  times->SetText({});
  glow->color.a = 0;
  phases->ProcessMultiplier(0);
  onMultiplierUpdated(0);
}

void MultiplierController::StopAt(float multiplier) {
  _isClimbing = false;
  Show(multiplier);
  // Show can start a beat by way of the phases, so the pulse is completed after it.
  _pulse.Complete();
}

void MultiplierController::ShowFlewAway() {
  StopAt(_flight.TargetMultiplier);
  // Set after StopAt, because the phases may colour the number while it is shown.
  number->paint.color = times->paint.color = flewAwayColor;
}

float MultiplierController::CalculateMultiplier(Seconds flightTime) const {
  // The curve gives the share of the way: from 1 to 5, a share of 0.5 is 3.00.
  const float way = _flight.EaseCurve.At(flightTime / _flight.TotalFlyDuration);
  const float multiplier = Lerp(_flight.StartMultiplier, _flight.EndMultiplier, way);
  return ToHundredths(multiplier);
}

Seconds MultiplierController::FlightTime() const {
  return _haste * Seconds(static_cast<float>(Clock::Get().ExactTime() - _start));
}

void MultiplierController::Hurry(float times) {
  const double now = Clock::Get().ExactTime();
  // After 4 s, doubling the pace moves the start to 2 s ago. Times a haste of 2 that is still 4 s,
  // so the number doesn't jump.
  _start = now - (now - _start) / times;  // on from where it is
  _haste *= times;
}

void MultiplierController::OnUpdate() {
  // Rounded up, it could be seen beyond its end for a moment.
  if (_isClimbing) Show(std::min(CalculateMultiplier(FlightTime()), _flight.TargetMultiplier));
}

// --- The number

void MultiplierController::Show(float multiplier) {
  number->style.evenDigits = _isClimbing;
  number->SetText(Format("{0:F2}", multiplier));
  times->SetText("x");
  // Both are in the middle as one.
  constexpr float gap = 2;
  const float digits = number->PreferredSize().x, sign = times->PreferredSize().x;
  // Each label moves by half of the other's width and the gap. With digits 300 wide and a sign of
  // 60, they stand at -31 and 151, and together reach from -181 to 181.
  number->node().SetAnchoredX(-(sign + gap) / 2);
  times->node().SetAnchoredX((digits + gap) / 2);
  // Faint at 0.06 up to a multiplier of 1, then rising to 0.36 at 6, where it stays.
  glow->color.a = 0.06f + 0.3f * Clamp01((multiplier - 1) / 5);
  phases->ProcessMultiplier(multiplier);
  onMultiplierUpdated(multiplier);
}

void MultiplierController::OnColorUpdate(Color color, float) {
  number->paint.color = times->paint.color = Corners::TopToBottom(Color::White(), color);
}

// The higher it is, the harder it beats.
void MultiplierController::OnPulse(int phase) {
  // The lowest phase doesn't beat, nor does a flight that has been hurried.
  if (phase == 0 || _haste > 1) return;
  // The last beat is brought to its end first, so that the new one starts from the node at rest.
  _pulse.Complete();
  if (phase == 1) {
    _pulse = Tween::PunchScale(node(), 0.3f, 0.2s, {.vibrato = 1, .elasticity = 0.5f});
    return;
  }
  Sequence pulse;
  pulse.Append(Tween::PunchScale(node(), 0.6f, 0.3s, {.vibrato = 5}));
  pulse.Join(Tween::PunchRotation(node(), 15, 0.3s, {.vibrato = 20}));
  _pulse = pulse;
}

}  // namespace gems
