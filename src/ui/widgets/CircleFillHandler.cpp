/*
 * Sets a ring's amount and turns its two markers by the same share of a full circle, one each way,
 * at once or over a tween.
 */
#include "ui/widgets/CircleFillHandler.h"

namespace gems {

void CircleFillHandler::FillCircle(float value) {
  fillImage->fill.amount = value;
  fillHandler->SetRotation(-360 * value);
  fillTip->SetRotation(360 * value);
}

Task<> CircleFillHandler::FillAsync(float value, Seconds duration, Ease ease) {
  // Two fills at a time would both write the amount.
  _fill.Kill();
  _fill = Tween::Value(*this, fillImage->fill.amount, value, duration, ease,
                       [this](float amount) { FillCircle(amount); });
  return _fill.Await(DestroyToken());
}

}  // namespace gems
