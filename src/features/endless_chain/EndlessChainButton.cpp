/*
 * Shows a timed button for the chain according to when it was activated, how long it stays open
 * and how long it then rests.
 */
#include "features/endless_chain/EndlessChainButton.h"

#include "foundation/util/DateUtils.h"
#include "shell/config/GameConfigs.h"
#include "shell/config/LocalizationUtils.h"
#include "shell/profile/AccountViewModel.h"

namespace gems {

void EndlessChainButton::UpdateVisibility() {
  timer.Stop();
  const EndlessChainModel& chain = Configs()->EndlessChainModel;
  const int64_t activatedAt = Account().EndlessChainUsage().ActivatedAt;
  timerText->SetText(Localized("MAIN.REWARDED.FREE"));

  const int64_t now = DateUtils::CurrentUTCTimeToMillisecond();
  // Open for 4 hours and resting for 2, a chain activated at noon counts down to 16:00, is hidden
  // until 18:00 and then offers itself again without a timer.
  const int64_t closesAt = activatedAt + chain.DurationMs, opensAt = closesAt + chain.IntervalMs;
  const bool isUsed = activatedAt > 0, isOpen = now < closesAt,
             isResting = isUsed && !isOpen && now < opensAt;
  ConfigureLayout(chain.IsActive() && !isResting);
  if (!chain.IsActive() || !isUsed || now >= opensAt) return;
  timer.Start(static_cast<double>((isOpen ? closesAt : opensAt) - now));
}

void EndlessChainButton::OnPlayerDataUpdated(const PlayerDataUpdateRequestEvent& update) {
  // Later claims leave ActivatedAt alone, so a running timer is still right.
  if (update.Key == PlayerDataKeys::EndlessChainUsage && !timer.IsRunning()) UpdateVisibility();
}

void BuildEndlessChainButton(Node& node) {
  BuildTimedButtonLook(node.Add<EndlessChainButton>(), "art/i-gift");
}

}  // namespace gems
