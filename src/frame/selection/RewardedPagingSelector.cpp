/*
 * Steps through the options with two buttons. A free step is only reported through onSelected; a
 * step past the last unlocked option starts a video and blocks both buttons until the video ends
 * or Setup runs again.
 */
#include "frame/selection/RewardedPagingSelector.h"

namespace gems {

void RewardedPagingSelector::OnCreate() {
  rewardedButton->VideoLoadCompleted.Add(*this, &BaseSelector::OnRewardedVideoLoadComplete);
}

void RewardedPagingSelector::Setup(Options options) {
  BaseSelector::Setup(std::move(options));
  ShowButtons(false);
}

bool RewardedPagingSelector::IsNextRewarded() const {
  // With 5 options and 2 the last unlocked, this holds at index 2; with all unlocked it fails at
  // index 4, as nothing follows.
  return SelectedIndex() == LastUnlockedIndex() && SelectedIndex() < ItemCount() - 1;
}

void RewardedPagingSelector::OnPlusClicked() {
  if (!IsNextRewarded()) return onSelected(SelectedIndex() + 1);
  ShowButtons(true);
  rewardedButton->OnWatchRewardClicked();
}

void RewardedPagingSelector::OnRewardedVideoEnded(bool /*isSuccess*/) { ShowButtons(false); }

void RewardedPagingSelector::ShowButtons(bool isWaiting) {
  minusButton->interactable = !isWaiting && SelectedIndex() > 0;
  plusButton->interactable = !isWaiting && SelectedIndex() < ItemCount() - 1;
  rewardedMark->SetActive(IsNextRewarded());
}

}  // namespace gems
