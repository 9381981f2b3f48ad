#include "frame/controls/PollarnGameControlGroup.h"

#include "foundation/util/NumberUtils.h"
#include "ui/theme/Buttons.h"

namespace gems {

void PollarnGameControlGroup::ShowRound(bool isListening, int64_t collectAmount) {
  buttons->blocksTouches = isListening;
  collectButton->interactable = collectAmount > 0;
  const int64_t shown = std::exchange(_amount, collectAmount);
  if (shown == collectAmount) return;
  KillTweens(*this);
  const auto show = [this](int64_t amount) {
    LookOf(*collectButton).below->SetText(amount > 0 ? NumberUtils::ToAbbreviatedValue(amount) : "");
  };
  if (collectAmount <= 0) return show(0);
  Tween::Count(*this, std::max<int64_t>(shown, 0), collectAmount, 0.3s, Ease::OutSine, show);
}

}  // namespace gems
