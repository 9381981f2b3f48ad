/*
 * Draws one option and carries out a tap on it. The state given by SetState decides both the look
 * and what Select does: report the choice to the selector, start a video, or nothing.
 */
#include "frame/selection/SelectionItem.h"

#include "platform/tween/Tween.h"
#include "shell/config/GameConfigs.h"

namespace gems {
namespace {

constexpr Seconds kFade = 0.1s;

float BrightnessOf(ButtonType state) {
  switch (state) {
    case ButtonType::Selected:
    case ButtonType::Rewarded: return 1;
    case ButtonType::NotSelected: return 0.7f;
    default: return 0.35f;
  }
}

}  // namespace

ButtonType StateOfOption(int index, int selectedIndex, int lastUnlockedIndex) {
  // With 2 the last unlocked, option 3 is rewarded, 4 is the first locked and 5 is locked. The
  // selected index counts only for 0 to 2.
  if (index > lastUnlockedIndex + 2) return ButtonType::Locked;
  if (index == lastUnlockedIndex + 2) return ButtonType::FirstLocked;
  if (index == lastUnlockedIndex + 1) return ButtonType::Rewarded;
  return index == selectedIndex ? ButtonType::Selected : ButtonType::NotSelected;
}

void SelectionItem::Setup(BaseSelector& selector, int index, std::string_view description) {
  // Setup runs again at every refresh of the selector. The handler is added only the first time,
  // or one load would be reported several times.
  if (!_selector)
    rewardedButton->VideoLoadCompleted.Add(selector, &BaseSelector::OnRewardedVideoLoadComplete);
  _selector = selector;
  _index = index;
  if (descriptionText) descriptionText->SetText(description);
}

void SelectionItem::SetState(ButtonType state) {
  stateTransforms.Set(state);
  if (selectedImage) Tween::Fade(selectedImage, state == ButtonType::Selected ? 1 : 0, kFade, Ease::InSine);
  if (descriptionText) Tween::Fade(descriptionText, BrightnessOf(state), kFade, Ease::InSine);
}

void SelectionItem::Select() {
  switch (CurrentState()) {
    case ButtonType::Selected:
    case ButtonType::NotSelected: return _selector->Choose(_index);
    case ButtonType::Rewarded: return rewardedButton->OnWatchRewardClicked();
    case ButtonType::Locked:
    case ButtonType::FirstLocked:
      // Its video unlocks the next option, not this one.
      if (Configs()->IsRewardedLockClickable) rewardedButton->OnWatchRewardClicked();
  }
}

}  // namespace gems
