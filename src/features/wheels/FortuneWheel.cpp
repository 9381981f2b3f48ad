/*
 * Runs the free wheel from its cooldown to the claimed reward. CheckCooldown either frees the spin
 * button or starts a countdown, which calls it again at its end. After a spin the reward can be
 * claimed plainly or, after a video, multiplied; both ways meet in ClaimReward, which sets the
 * time of the next turn and so starts the next cooldown.
 */
#include "features/wheels/FortuneWheel.h"

#include "foundation/events/AdPlaces.h"
#include "foundation/events/EconomyEvents.h"
#include "foundation/events/FeatureEvents.h"
#include "foundation/util/DateUtils.h"
#include "services/adverts/AdMedian.h"
#include "services/analytics/AnalyticFactory.h"
#include "shell/config/GameConfigs.h"
#include "shell/config/LocalizationUtils.h"
#include "shell/profile/AccountViewModel.h"
#include "ui/effects/GemFlight.h"

namespace gems {

const WheelModel& FortuneWheel::ConfiguredModel() const { return Configs()->FortuneWheel; }

void FortuneWheel::OnEnable() {
  SlicedWheel::OnEnable();
  Hear(AdMedian::Instance().OnRewardedVideoShowCompleteEvent, &FortuneWheel::VideoCompleted);
}

void FortuneWheel::OnDisable() { _countdownTimer.Stop(); }

void FortuneWheel::CheckCooldown() {
  if (!onAir()) return;  // it asks again when it is shown
  // A countdown from an earlier check must not run on beside the new one.
  _countdownTimer.Stop();
  const int64_t remaining = Account().FortuneWheelRemainingTimeMs();
  UpdateSpinButton(remaining > 0 ? SpinButtonState::WaitTime : SpinButtonState::Spin);
  if (remaining > 0) _countdownTimer.Start(static_cast<double>(remaining));
}

void FortuneWheel::ShowRemainingTime() {
  // In milliseconds. 5,400,000 left is shown in the longer form, 3,599,999 in the shorter one.
  constexpr double kHour = 3'600'000;
  countdownText->SetText(_countdownTimer.CurrentTime() >= kHour ? _countdownTimer.ToStringHHDDMM()
                                                                : _countdownTimer.ToStringDDMM());
}

void FortuneWheel::OnSpinStarted() {
  SlicedWheel::OnSpinStarted();
  claimButtonText->ShowAmount(response().Reward.Value);
  videoOffer->SetActive(response().RewardedVideoMultiplier >= 1);  // never less than without a video
  claimWithRewardedVideoBtnText->ShowAmount(response().RewardedVideoReward().Value);
  moreRewardText->SetText(Localized("FORTUNE_WHEEL.MORE", response().RewardedVideoMultiplier));
}

void FortuneWheel::OnClaimClicked() { ClaimReward(response().Reward, false); }

void FortuneWheel::VideoCompleted(const RewardedVideoShowCompleteArgs& show) {
  // Videos from other places are reported here too, and those must not pay out this wheel.
  if (show.IsSuccess() && show.Place == NameOf(AdPlaces::fortune_wheel_rewarded)) {
    ClaimReward(response().RewardedVideoReward(), true);
  }
}

void FortuneWheel::ClaimReward(const ProductItem& reward, bool isRewarded) {
  // There is time for a second press before the buttons are gone.
  if (uiStates.state() != SpinState::Complete) return;
  // Leaving Complete at once makes the check above turn away a second claim, by button or by
  // video.
  uiStates.Set(SpinState::Start);
  // Forgets the stored draw, otherwise the next spin would give the same slice again.
  EndTurn();
  Raise(GemPurchasedEvent{.Items = {reward}, .Place = EconomyPlace::FortuneWheel});
  FlyGemsToBalance(WonGem());
  // The wait counts from the claim and not from the spin: with an interval of 14,400,000 the wheel
  // is free four hours after this moment.
  const double next =
      static_cast<double>(Model().IntervalMs) + static_cast<double>(DateUtils::CurrentUTCTimeToMillisecond());
  Raise(PlayerDataUpdateRequestEvent{PlayerDataKeys::NextFortuneWheelRunTime, next});
  Raise(FortuneWheelEvent{.IsRewarded = isRewarded, .Reward = reward});
  AnalyticFactory::Instance().FortuneWheelRewardClaimed("free", isRewarded);
  // Has to follow the event with the new time, as it asks the account how long is left.
  CheckCooldown();
}

}  // namespace gems
