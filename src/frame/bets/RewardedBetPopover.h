#pragma once

#include <cstdint>

#include "frame/controls/BaseOfPopover.h"
#include "frame/controls/BaseRewardedVideoBtn.h"
#include "platform/canvas/Text.h"

namespace gems {

// Offers the video that unlocks the bet that the player has just come to.
class RewardedBetPopover : public BaseOfPopover {
 public:
  Ref<BaseRewardedVideoBtn> rewardedVideoBtn;
  Ref<Text> text;

  Delegate<> onVideoCompleted, onRejected;

  void Offer(int64_t bet);
  void OnRejectButtonClicked();

  void OnCreate() override;

 private:
  void OnVideoCompleted();
};

}  // namespace gems
