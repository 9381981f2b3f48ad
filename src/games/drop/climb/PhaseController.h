#pragma once

#include "foundation/components/TarvoBehaviour.h"
#include "games/drop/climb/FlightModel.h"
#include "platform/base/Color.h"

namespace gems {

// Turns the multiplier of a flight into a colour that goes from phase to phase, and into beats.
class PhaseController : public TarvoBehaviour {
 public:
  // The progress goes from 0 to 1, which is the threshold of the last phase.
  Delegate<Color, float> onColorUpdate;
  // With the number of thresholds that are behind.
  Delegate<int> onPulse;

  void Setup(const std::vector<FlightVisualPhase>& phases);
  void ProcessMultiplier(float multiplier);

  Color StartColor() const { return _phases.empty() ? Color::White() : _phases.front().color; }

 private:
  struct Phase {
    float threshold, pulseInterval;
    Color color;
  };
  Color ColorAt(float multiplier) const;
  int PulsesUntil(float multiplier) const;

  std::vector<Phase> _phases;
  int _current = 0;
  int _lastPulse = 0;
};

}  // namespace gems
