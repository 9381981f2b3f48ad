#pragma once

#include "features/wheels/LightBlinker.h"
#include "platform/tween/OwnedCall.h"

namespace gems {

// On the part of a wheel that turns.
class WheelController : public Component {
 public:
  Ref<LightBlinker> lightBlinker;
  Seconds duration = 5s;
  int tourCount = 7;

  // Ends at that angle, counted in degrees against the clock. Ignored while it turns.
  void Run(float targetAngle, OwnedCall onComplete);
  bool IsRunning() const { return _isRunning; }

  void OnEnable() override;
  void OnDisable() override;

 private:
  bool _isRunning = false;
};

}  // namespace gems
