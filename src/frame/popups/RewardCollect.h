#pragma once

#include "frame/controls/BaseRewardedVideoBtn.h"
#include "frame/popups/RewardArgs.h"
#include "platform/controls/Button.h"
#include "platform/tween/Tween.h"
#include "ui/menus/BaseMenu.h"
#include "ui/theme/Blocks.h"

namespace gems {

// After a win: the amount counts up, and the player takes it, or a larger one for a video. Who leaves any other
// way gets the plain one.
class RewardCollect : public BaseMenu {
 public:
  RewardCollect() { takesTurns = true, holdsTouches = kSecondTap; }

  Ref<Text> title;
  Ref<AmountText> rewardText;
  Ref<Halos> halos;
  Ref<Button> collectButton, adCollectButton;
  Ref<BaseRewardedVideoBtn> rewardedVideoComp;
  Ref<Node> headerTransform, rewardTransform, skipOverlay;
  Ref<Node> hero;                       // the gem with its halos; smaller for a small win
  std::vector<Ref<Node>> forLargeWins;  // what else there is to see

  void OnCollectButtonClick() { Collect(false); }
  void OnRewardedCollectButtonClick();
  void OnSkipButtonClick() { _count.Complete(); }

  gems::MenuType MenuType() const override { return gems::MenuType::RewardCollect; }
  void OnBeforeShow(const MenuParam& param) override;
  void OnAfterShow(const MenuParam& param) override;
  void OnBeforeHide() override;
  void OnDisable() override;
  void OnQuit() override { _reward.Collect(false); }

 protected:
  const RewardArgs& args() const { return _reward.args(); }
  // Games may show another text than the amount.
  virtual void SetRewardText(int64_t amount) { rewardText->ShowAmount(amount); }

 private:
  void Collect(bool isRewarded);
  void SizeFeast();
  void OnRewardedVideoCompleted(const RewardedVideoShowCompleteArgs& show);
  // After one that did not come, the player can still take the plain reward.
  void OnRewardedVideoEnded() { UpdateButtonsInteractable(_reward.isPending()); }
  void UpdateButtonsInteractable(bool interactable);
  Task<> AnimateAsync(CancellationToken token);

  PendingReward _reward;
  Tween _count;
  CancellationSource _animation;
};

void BuildRewardCollect(Node& screen);

}  // namespace gems
