/*
 * Runs the two video buttons of the panel and tells the caller whether a video was watched to its
 * end. Both buttons report completion to one shared flag, which Watch reads once the button stops
 * loading, so only one Watch may run at a time.
 */
#include "games/cards/andarbahar/AndarBaharControlGroup.h"

#include "platform/tasks/Waits.h"

namespace gems {

void AndarBaharControlGroup::OnCreate() {
  for (const auto& button : {shuffleRewardedVideoBtn, stopRebetRewardedVideoBtn}) {
    button->VideoCompleted.Add(*this, &AndarBaharControlGroup::OnVideoCompleted);
  }
}

void AndarBaharControlGroup::SetInGameRewardedButtons(bool canShuffle, bool canStop) {
  shuffleRewardedVideoBtn->Get<Button>()->interactable = canShuffle;
  stopRebetRewardedVideoBtn->Get<Button>()->interactable = canStop;
}

void AndarBaharControlGroup::ShowWaiting(BaseRewardedVideoBtn& button, bool isWaiting) {
  button.loadingObj->SetActive(isWaiting);
  button.btnIcon->SetEnabled(!isWaiting);
}

Task<bool> AndarBaharControlGroup::Watch(Ref<BaseRewardedVideoBtn> button) {
  // Behind another screen the button would not hear how the video ends.
  co_await Until([button] { return button->onAir(); }, DestroyToken());
  // Cleared before the click, or a video completed earlier on either button would count again.
  _isWatched = false;
  button->OnWatchRewardClicked();
  co_await Until([button] { return !button->loadingObj->active(); }, DestroyToken());
  co_return _isWatched;
}

}  // namespace gems
