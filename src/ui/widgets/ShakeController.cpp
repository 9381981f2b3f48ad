/*
 * Shakes a target on request, one shake at a time, and puts it back where it rested when a shake
 * is cut short.
 */
#include "ui/widgets/ShakeController.h"

#include "shell/config/SlotModel.h"

namespace gems {

void ShakeController::OnEnable() { Subscribe(&ShakeController::OnShakeRequested); }

void ShakeController::OnDisable() { Reset(); }

void ShakeController::OnShakeRequested(const ShakeRequestEvent& request) {
  const ShakeModel& model = request.Model;
  // While one runs, a request must be stronger to replace it; an equal one is dropped.
  if (!model.IsActive || (_shake.active() && model.Strength <= _strength)) return;
  // Must come before the position is read, or a shaken offset would become the new rest.
  Reset();
  _rest = shakeTarget->anchoredPosition();
  _strength = model.Strength;
  _shake = Tween::ShakePosition(shakeTarget, Seconds(model.Duration), {.strength = model.Strength});
}

void ShakeController::Reset() {
  if (!_shake.active()) return;
  _shake.Kill();
  shakeTarget->SetAnchoredPosition(_rest);
}

}  // namespace gems
