/*
 * Turns each multiplier into a colour mixed from the phases around it, a share of the last
 * threshold and at times a beat. Setup comes first, with rising thresholds, since the search
 * relies on their order. The current phase and last beat are kept between calls, so an interval
 * gives at most one beat.
 */
#include "games/drop/climb/PhaseController.h"

#include <algorithm>
#include <cmath>

namespace gems {

void PhaseController::Setup(const std::vector<FlightVisualPhase>& phases) {
  _phases.clear();
  for (const FlightVisualPhase& phase : phases) {
    _phases.push_back({.threshold = phase.Threshold,
                       .pulseInterval = phase.PulseInterval > 0 ? phase.PulseInterval : 1,
                       .color = Color::Parse(phase.ColorHex).value_or(Color::White())});
  }
  _current = _lastPulse = 0;
  ProcessMultiplier(0);
}

void PhaseController::ProcessMultiplier(float multiplier) {
  const float last = _phases.empty() ? 0 : _phases.back().threshold;
  onColorUpdate(ColorAt(multiplier), last > 0 ? Clamp01(multiplier / last) : 0);
  if (_phases.empty()) return;

  // A threshold counts as behind once it is reached: with 1, 2 and 5, a multiplier of 2 gives 2.
  const auto reached = std::ranges::upper_bound(_phases, multiplier, {}, &Phase::threshold);
  const int phase = static_cast<int>(reached - _phases.begin());
  if (phase != _current) {
    _current = phase;
    _lastPulse = PulsesUntil(multiplier);  // the change itself is no beat
  } else if (const int pulse = PulsesUntil(multiplier); pulse > _lastPulse) {
    _lastPulse = pulse;
    onPulse(phase);
  }
}

int PhaseController::PulsesUntil(float multiplier) const {
  // Past the last threshold the count equals the size, so without the limit this would read beyond
  // the end.
  const size_t phase = std::min(static_cast<size_t>(_current), _phases.size() - 1);
  return static_cast<int>(std::floor(multiplier / _phases[phase].pulseInterval));
}

Color PhaseController::ColorAt(float multiplier) const {
  if (_phases.empty() || multiplier <= _phases.front().threshold) return StartColor();
  for (size_t i = 1; i < _phases.size(); ++i) {
    const Phase &from = _phases[i - 1], &to = _phases[i];
    if (multiplier > to.threshold) continue;
    return Mix(from.color, to.color, (multiplier - from.threshold) / (to.threshold - from.threshold));
  }
  return _phases.back().color;
}

}  // namespace gems
