#pragma once

#include "frame/controls/BaseRewardedVideoBtn.h"
#include "frame/selection/BaseSelector.h"

namespace gems {

// One option at a time, between a minus and a plus. Behind the last unlocked one the plus starts a video.
class RewardedPagingSelector : public BaseSelector {
 public:
  Ref<Button> minusButton, plusButton;
  Ref<Node> rewardedMark;  // says that the next step needs a video
  Ref<BaseRewardedVideoBtn> rewardedButton;

  void Setup(Options options) override;
  void OnMinusClicked() { onSelected(SelectedIndex() - 1); }
  void OnPlusClicked();

  void OnCreate() override;

 protected:
  void OnRewardedVideoEnded(bool isSuccess) override;

 private:
  bool IsNextRewarded() const;
  void ShowButtons(bool isWaiting);
};

}  // namespace gems
