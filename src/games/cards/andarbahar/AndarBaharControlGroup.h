#pragma once

#include "frame/bets/BetGameControlGroup.h"
#include "frame/controls/BaseRewardedVideoBtn.h"

namespace gems {

class AndarBaharControlGroup : public BetGameControlGroup {
 public:
  Ref<BaseRewardedVideoBtn> shuffleRewardedVideoBtn, stopRebetRewardedVideoBtn;

  void SetInGameRewardedButtons(bool canShuffle, bool canStop);
  // The player is heard, but the video has to wait.
  static void ShowWaiting(BaseRewardedVideoBtn& button, bool isWaiting);
  // Whether the player has watched it to its end.
  Task<bool> Watch(Ref<BaseRewardedVideoBtn> button);

  void OnCreate() override;

 private:
  void OnVideoCompleted(const RewardedVideoShowCompleteArgs&) { _isWatched = true; }

  bool _isWatched = false;
};

}  // namespace gems
