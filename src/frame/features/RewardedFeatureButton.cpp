/*
 * Counts plays for one rewarded feature and opens its offer, on a click or by itself. Setup has to
 * come first, because the unlock test, the interval and the target menu all rest on what it
 * stores.
 */
#include "frame/features/RewardedFeatureButton.h"

#include "frame/popups/BaseRewardedFeatureMenu.h"
#include "shell/profile/AccountViewModel.h"
#include "ui/menus/MenuManager.h"

namespace gems {

void RewardedFeatureButton::Setup(const AutoPopupPlayCountFeatureModel& config, MenuType targetMenu) {
  _config = config;
  _targetMenu = targetMenu;
  SetButtonActive(false);
  // Setup can run again with another configuration. Without this a play could be counted twice, or
  // still be counted for a disabled feature.
  Unsubscribe(&RewardedFeatureButton::OnPlay);
  if (!config.Enabled) return;
  // The first offer comes as soon as the feature is unlocked.
  if (!IsUnlocked()) _playCountInterval = config.PlayCountInterval;
  Subscribe(&RewardedFeatureButton::OnPlay);
}

bool RewardedFeatureButton::IsUnlocked() const {
  return _config.Enabled && Account().TotalPlayCount() >= _config.PlayCountThreshold;
}

void RewardedFeatureButton::SetButtonActive(bool isActive) {
  button->node().SetActive(isActive && IsUnlocked());
}

void RewardedFeatureButton::OnPlay(const PlayEvent&) {
  if (IsUnlocked()) ++_playCountInterval;
}

bool RewardedFeatureButton::ShowAutoPopup() {
  if (!IsUnlocked() || _playCountInterval < _config.PlayCountInterval) return false;
  // With a PlayCountInterval of 3, OnPlay must count three more plays before the test above lets
  // the next offer through.
  _playCountInterval = 0;
  ShowPopup();
  return true;
}

void RewardedFeatureButton::ShowPopup() {
  MenuManager::Navigate(_targetMenu, BaseRewardedFeatureMenu::Args{.OnRewardCompleted = [earned = feature] {
                          Raise(RewardedFeatureEarnedEvent{earned});
                        }});
}

}  // namespace gems
