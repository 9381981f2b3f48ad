/*
 * Turns the disc to a given angle while the lamps run one by one, and lets them blink together at
 * rest. Disabling it stops a turn midway, and enabling it clears the running flag and the rotation
 * that such a turn leaves.
 */
#include "features/wheels/WheelController.h"

#include <cmath>
#include <utility>

#include "platform/tween/Tween.h"

namespace gems {

void WheelController::OnEnable() {
  _isRunning = false;
  node().SetRotation(0);
  lightBlinker->BlinkLights(BlinkType::All);
}

void WheelController::OnDisable() {
  KillTweens(node());
  lightBlinker->FinalizeTween();
}

void WheelController::Run(float targetAngle, OwnedCall onComplete) {
  if (std::exchange(_isRunning, true)) return;
  lightBlinker->BlinkLights(BlinkType::OneByOne);
  // A last turn that ended at 2610 goes on from 90, which looks the same.
  node().SetRotation(std::fmod(node().rotation().z, 360.0f));  // without the turns of the last time
  // With 7 tours and a target of 90 this ends at 7 * 360 + 90 = 2610.
  Tween::Turn(node(), static_cast<float>(tourCount) * 360 + targetAngle, duration, {Ease::OutBack, 0.3f})
      .OnComplete({*this, [this, onComplete = std::move(onComplete)] {
                     // Cleared before the callback, which may therefore start the next turn.
                     _isRunning = false;
                     lightBlinker->BlinkLights(BlinkType::All);
                     onComplete("WheelController::Run");
                   }});
}

}  // namespace gems
