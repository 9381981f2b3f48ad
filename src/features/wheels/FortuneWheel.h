/*
 * Declares the wheel that can be turned for free after a wait. The base class runs the spin, and
 * this one adds the cooldown, the claim and the offer to multiply the reward by a video.
 */
#pragma once

#include "features/wheels/SlicedWheel.h"
#include "foundation/timer/Timer.h"
#include "services/adverts/AdResults.h"
#include "ui/theme/Lettering.h"

namespace gems {

// Turns for free every few hours. The next turn gets its time when the gems are claimed.
class FortuneWheel : public SlicedWheel {
 public:
  Ref<AmountText> claimButtonText, claimWithRewardedVideoBtnText;
  Ref<Text> moreRewardText;
  Ref<Node> videoOffer;
  Ref<Text> countdownText;

  WheelType TWheel() const override { return WheelType::Free; }

  void OnSpinButtonClicked() { Spin(); }
  void OnClaimClicked();

  void OnEnable() override;
  void OnDisable() override;

 protected:
  const WheelModel& ConfiguredModel() const override;
  // The base calls this when the slices are built and also when a draw has failed, so the button
  // gets out of its loading state both times.
  void OnReady() override { CheckCooldown(); }
  void OnSpinStarted() override;

 private:
  void CheckCooldown();
  void ShowRemainingTime();
  void VideoCompleted(const RewardedVideoShowCompleteArgs& show);
  void ClaimReward(const ProductItem& reward, bool isRewarded);

  // The first callback writes the time left, the second looks at the cooldown again when the time
  // is up.
  Timer _countdownTimer{
      0, 0, {*this, &FortuneWheel::ShowRemainingTime}, {*this, &FortuneWheel::CheckCooldown}};
};

}  // namespace gems
