/*
 * Sets the time at which unlocked boards and risks are locked again, and carries the reset out.
 * The first unlock stores that time in the player data, the timer is started from what the account
 * says remains, and the reset itself waits for the menu's consent.
 */
#include "frame/lobby/BoardFeatureReset.h"

#include <algorithm>

#include "foundation/util/DateUtils.h"
#include "platform/data/Amounts.h"
#include "platform/tasks/Waits.h"
#include "shell/profile/AccountViewModel.h"

namespace gems {

void BoardFeatureReset::OnEnable() {
  if (!menu->UseBoardFeatureResetting()) return;
  Subscribe(&BoardFeatureReset::OnPlayerDataUpdated);
  // The time can run out while this is disabled. Nothing remaining also holds when nothing was
  // unlocked, hence the second test; StartTimer then does nothing.
  const bool isOverdue = Account().BoardFeaturesRemainingTimeMs() == 0 && IsAnythingUnlocked();
  isOverdue ? OnTimeOver() : StartTimer();
}

void BoardFeatureReset::StartTimer() {
  if (const int64_t remaining = Account().BoardFeaturesRemainingTimeMs(); remaining > 0) {
    _timer.Start(static_cast<double>(remaining));
  }
}

void BoardFeatureReset::OnPlayerDataUpdated(const PlayerDataUpdateRequestEvent& update) {
  const bool isUnlock = update.ContainsKeys(
      {PlayerDataKeys::LastUnlockedBoardIndex, PlayerDataKeys::LastUnlockedRiskIndex,
       PlayerDataKeys::LastUnlockedBoardIndexByRisk, PlayerDataKeys::LastUnlockedRiskIndexByBoard});
  // A further unlock while time remains does not move the end, and changes made during the reset
  // itself do not start a new period.
  if (!isUnlock || _isResetting || Account().BoardFeaturesRemainingTimeMs() > 0 || !IsAnythingUnlocked())
    return;

  const int64_t lockAgainAt =
      AddSaturated(DateUtils::CurrentUTCTimeToMillisecond(), Configs()->BoardFeaturesResetIntervalMs);
  // Raised before StartTimer, which reads the remaining time back from the account.
  Raise(PlayerDataUpdateRequestEvent{PlayerDataKeys::NextBoardFeatureResetTime, lockAgainAt});
  StartTimer();
}

bool BoardFeatureReset::IsAnythingUnlocked() const {
  // Index 0 does not count as unlocked, so lists of 0, 0 hold nothing to reset, while 0, 2 do.
  const auto isUnlocked = [](int index) { return index > 0; };
  return isUnlocked(Account().UnlockedBoardIndex()) || isUnlocked(Account().UnlockedRiskIndex()) ||
         std::ranges::any_of(Account().UnlockedBoardIndexByRisk(), isUnlocked) ||
         std::ranges::any_of(Account().UnlockedRiskFactorByBoard(), isUnlocked);
}

Task<> BoardFeatureReset::ResetAsync() {
  _isResetting = true;
  // The token ties the wait to this component's life, so that menu is not asked after its
  // destruction.
  co_await Until([this] { return menu->CanResetBoardFeatures(); }, DestroyToken());
  menu->ProcessBoardFeatureResetting();
  _isResetting = false;
}

}  // namespace gems
