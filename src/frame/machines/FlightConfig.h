#pragma once

#include "platform/base/Time.h"
#include "platform/tween/Curve.h"

namespace gems {

// One flight: how its multiplier climbs, and where that ends.
struct FlightConfig {
  float TargetMultiplier = 0;  // there it flies away
  float StartMultiplier = 1;
  float EndMultiplier = 0;     // there it would be after all its time
  Seconds TotalFlyDuration{};  // from the start to the end
  Curve EaseCurve = Curve::Line();
  Seconds CompletionDelay = 3s;  // for which the target stays in sight
};

}  // namespace gems
