#include "ui/widgets/BaseResourceDisplay.h"

#include "foundation/util/NumberUtils.h"

namespace gems {

void BaseResourceDisplay::OnEnable() {
  Subscribe(&BaseResourceDisplay::OnInventoryUpdate);
  SetDisplayText(ResourceValue());
}

void BaseResourceDisplay::OnDisable() {
  Unsubscribe(&BaseResourceDisplay::OnInventoryUpdate);
  _textTween.Kill();
}

void BaseResourceDisplay::UpdateText() {
  _textTween.Kill();
  _textTween = Tween::Count(*this, _shownValue, ResourceValue(), 1s, Ease::OutQuad,
                            [this](int64_t value) { SetDisplayText(value); });
}

void BaseResourceDisplay::SetDisplayText(int64_t value) {
  _shownValue = value;
  displayText->SetText(NumberUtils::ToAbbreviatedValue(value));
}

}  // namespace gems
