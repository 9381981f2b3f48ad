#pragma once

#include "frame/controls/BaseRewardedVideoBtn.h"
#include "platform/canvas/ParticleBurst.h"
#include "platform/controls/Button.h"
#include "platform/tween/Tween.h"
#include "shell/config/LobbyModels.h"
#include "ui/menus/BaseMenu.h"
#include "ui/theme/Glow.h"
#include "ui/theme/Lettering.h"

namespace gems {

// Counts the levels that the player has gained since the last time, with what they bring, and pays that: the
// plain amount, or a larger one for a video. Until then they stay pending in the profile.
class LevelUp : public BaseMenu {
 public:
  Ref<Text> levelText, adMultiplierText;
  Ref<AmountText> regularRewardAmount, rewardedRewardAmount;
  Ref<BaseRewardedVideoBtn> adComp;
  Ref<Button> regularButton, rewardedButton, noRewardButton;
  Ref<Node> skipOverlay;
  Ref<Node> star, gemHeap;
  Ref<Halos> halos;
  Ref<ParticleBurst> sparks;

  void OnCollectButtonClick(bool isRewarded);
  void OnSkipButtonClick() { _count.Complete(); }

  gems::MenuType MenuType() const override { return gems::MenuType::LevelUp; }
  void ReturnPreviousMenu() override;
  void OnAfterShow(const MenuParam& param) override;
  void OnAfterInAnimation(const MenuParam& param) override;
  void OnBeforeHide() override;

 private:
  struct Reward {
    int64_t plain = 0, rewarded = 0;

    void Add(const UserLevelModel& level);
  };

  void CountLevels();
  void ShowLevel(int level, const Reward& soFar);
  void ShowReward(const Reward& reward);
  void UpdatePanel(bool regular, bool rewarded, bool noReward);
  void SetInteractable(bool interactable);

  void Pay(bool isRewarded);
  void OnAdComplete(const RewardedVideoShowCompleteArgs& show);
  Task<> ReturnSoon(CancellationToken token);

  int _pendingLevels = 0;
  Reward _pendingReward;
  Tween _count;
  CancellationSource _showing;
};

void BuildLevelUp(Node& screen);

}  // namespace gems
