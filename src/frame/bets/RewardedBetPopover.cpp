/*
 * Offers a bet for watching a video and tells its listeners whether the player completed it or
 * declined.
 */
#include "frame/bets/RewardedBetPopover.h"

#include "shell/config/LocalizationUtils.h"

namespace gems {

void RewardedBetPopover::OnCreate() {
  rewardedVideoBtn->VideoCompleted.Add(*this, &RewardedBetPopover::OnVideoCompleted);
}

void RewardedBetPopover::Offer(int64_t bet) {
  text->SetText(Localized("VONTRA.REWARDED_BET", LocalizationUtils::Gems(bet)));
  Show();
}

void RewardedBetPopover::OnVideoCompleted() {
  // Hidden before the delegate runs, so that a listener may call Offer again without having it
  // closed afterwards.
  Hide();
  onVideoCompleted();
}

void RewardedBetPopover::OnRejectButtonClicked() {
  Hide();
  onRejected();
}

}  // namespace gems
