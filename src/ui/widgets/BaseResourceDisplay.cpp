#include "ui/widgets/BaseResourceDisplay.h"

#include "foundation/util/NumberUtils.h"
#include "platform/app/Clock.h"
#include "ui/effects/GemFlight.h"

namespace gems {

void BaseResourceDisplay::OnEnable() {
  Subscribe(&BaseResourceDisplay::OnInventoryUpdate);
  SetDisplayText(ResourceValue());
}

void BaseResourceDisplay::OnDisable() {
  _textTween.Kill();
  _latestStart.reset();
}

void BaseResourceDisplay::UpdateText() {
  constexpr double kLongestWait = 0.6;
  if (!_latestStart) _latestStart = Clock::Get().ExactTime() + kLongestWait;
}

// A flight begins in the same frame as the change, but maybe after it.
void BaseResourceDisplay::OnUpdate() {
  if (!_latestStart || (AreGemsAwaited() && Clock::Get().ExactTime() < *_latestStart)) return;
  _latestStart.reset();
  _textTween.Kill();
  _textTween = Tween::Count(*this, _shownValue, ResourceValue(), 1s, Ease::OutQuad,
                            [this](int64_t value) { SetDisplayText(value); });
}

void BaseResourceDisplay::SetDisplayText(int64_t value) {
  _shownValue = value;
  displayText->style.evenDigits = value != ResourceValue();  // its end doesn't tremble while it counts
  displayText->SetText(NumberUtils::ToValue(value));
}

}  // namespace gems
