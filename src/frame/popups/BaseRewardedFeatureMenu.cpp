/*
 * Shows an offer and passes exactly one kind of answer, video or refusal, to whoever opened it.
 * OnBeforeShow stores the callbacks and makes a new answer possible, and OnAfterShow notes the
 * time and listens to the video button. Both endings ask Answer first, then leave the screen, then
 * call back.
 */
#include "frame/popups/BaseRewardedFeatureMenu.h"

#include <utility>

#include "platform/app/Clock.h"
#include "ui/theme/Theme.h"

namespace gems {

void BaseRewardedFeatureMenu::OnBeforeShow(const MenuParam& param) {
  BaseMenu::OnBeforeShow(param);
  const auto* args = param.As<Args>();
  latestArgs = args ? *args : Args();
  _isAnswered = false;
}

void BaseRewardedFeatureMenu::OnAfterShow(const MenuParam& param) {
  BaseMenu::OnAfterShow(param);
  _shownAt = Clock::Get().ExactUnscaledTime();
  Hear(rewardedVideoButton->VideoCompleted, &BaseRewardedFeatureMenu::OnRewardedCompleted);
  if (const LocalizedString description = Description(); !description.Key.empty()) {
    descriptionText->SetText(description.Text());
  }
}

// The old value is returned: false at the first call, which gives true here, and true from then
// on.
bool BaseRewardedFeatureMenu::Answer() { return !std::exchange(_isAnswered, true); }

void BaseRewardedFeatureMenu::OnNoThanksClick() {
  // A tap within this time is dropped without using up the answer, so it can be repeated.
  constexpr Seconds kUnseen = Pace::Sheet + kSecondTap;
  if (Clock::Get().ExactUnscaledTime() > _shownAt + kUnseen.count()) OnRejectButtonClick();
}

// The way back is asked for first, so that a screen that the callback opens comes after it.
void BaseRewardedFeatureMenu::OnRejectButtonClick() {
  if (!Answer()) return;
  ReturnPreviousMenu();
  if (latestArgs.OnRejected) latestArgs.OnRejected();
}

void BaseRewardedFeatureMenu::OnRewardedCompleted(const RewardedVideoShowCompleteArgs&) {
  if (!Answer()) return;
  ReturnPreviousMenu();
  if (latestArgs.OnRewardCompleted) latestArgs.OnRewardCompleted();
}

}  // namespace gems
