/*
 * Offers plays for videos out of a list of fees picked by the player's balance. UpdateSegment
 * picks the list and refills the plays, StoreUsage sends what is left to the player data, and
 * UpdateVisuals reads it back from the account to show the next fee or start the wait. When the
 * wait is over, OnTimeOver goes through UpdateSegment again, which closes the circle.
 */
#include "frame/controls/RewardedPlayButton.h"

#include <algorithm>

#include "foundation/util/DateUtils.h"
#include "frame/stakes/FreePlay.h"
#include "platform/canvas/Layout.h"
#include "shell/config/LocalizationUtils.h"
#include "shell/config/RemoteConfigManager.h"
#include "shell/profile/AccountViewModel.h"
#include "ui/theme/Buttons.h"

namespace gems {

void RewardedPlayButton::OnCreate() {
  Guarded("rewarded_play_model", [this] {
    _model = RemoteConfigManager::GetConfig<RewardedPlayModel>(RemoteConfigKeys::RewardedPlayModel);
  });
  UpdateSegment(false);
}

void RewardedPlayButton::OnEnable() {
  Hear(rewardedVideoComp->VideoCompleted, &RewardedPlayButton::OnRewardedCompleted);
  Subscribe(&RewardedPlayButton::OnInventoryUpdate);
  Subscribe(&RewardedPlayButton::OnGameStateChanged);
  UpdateVisuals();
}

// No waiting time is lost by this: OnEnable works out the rest anew from the stored time of the
// last use.
void RewardedPlayButton::OnDisable() { _cooldownTimer.Stop(); }

void RewardedPlayButton::OnInventoryUpdate(const InventoryUpdateEvent& update) {
  if (update.ContainsProduct(ProductType::Gem)) UpdateSegment(false);
}

// The plays go with the balance, but no change of it cuts a running wait short.
void RewardedPlayButton::UpdateSegment(bool resetUsage) {
  if (_cooldownTimer.IsRunning()) return;
  _segment = FindSegmentForBalance(_model.Segments, Account().SoftCurrencyBalance());
  if (_segment && _segment->EntranceFees.empty()) _segment = nullptr;
  // Another segment than the stored one brings its full number of plays; the same one keeps what
  // is left, unless the wait has just ended.
  if (_segment &&
      (resetUsage || _segment - _model.Segments.data() != Account().RewardedPlayUsage().LatestSegmentIndex)) {
    StoreUsage(_segment->UsageCount(), 0);
  }
  UpdateVisuals();
}

// Needs a segment, since the stored index is its distance from the start of the model's list.
void RewardedPlayButton::StoreUsage(int remainingCount, int64_t lastUsage) {
  const RewardedPlayUsage usage{.LatestSegmentIndex = static_cast<int>(_segment - _model.Segments.data()),
                                .RemainingUsageCount = remainingCount,
                                .LastUsageTimestamp = lastUsage};
  Raise(PlayerDataUpdateRequestEvent{.Key = PlayerDataKeys::RewardedPlayRemainingUsage,
                                     .Value = ToJsonValue(usage)});
}

void RewardedPlayButton::UpdateVisuals() {
  const bool isOffered = _segment && FreePlay::Bet() == 0;
  rewardedVideoComp->node().SetActive(isOffered);
  node().GetOrAdd<LayoutElement>().ignored = !isOffered;
  if (!isOffered) return;

  // The stored count may be from longer lists.
  const RewardedPlayUsage usage = Account().RewardedPlayUsage();
  const bool isReady = usage.RemainingUsageCount > 0;
  const int count = _segment->UsageCount();
  // With 3 fees and 3 plays left the first fee is shown, with 1 left the third. A stored 5 counts
  // as 3. When none is left, the first fee is shown, as it comes next after the wait.
  const int left = isReady ? std::min(usage.RemainingUsageCount, count) : count;
  _latestFee = _segment->EntranceFees[count - left];
  feeText->SetText(LocalizationUtils::Gems(_latestFee));
  rewardedVideoComp->Get<Button>()->interactable = isReady;
  if (isReady) return noteText->SetText(Localized("CONTROLS.FREE_PLAY"));
  if (_cooldownTimer.IsRunning()) return;

  const int64_t now = DateUtils::CurrentUTCTimeToMillisecond();
  // Last used at 1000 with an interval of 600, at 1200 there are 400 ms to go. The sum stops at
  // the largest value instead of overflowing.
  const int64_t waitMs = AddSaturated(usage.LastUsageTimestamp, _segment->IntervalMs) - now;
  // A use in the future comes from a clock that was set back since. Nobody should wait for that day.
  if (waitMs < 1 || usage.LastUsageTimestamp > now) return OnTimeOver();
  _cooldownTimer.Start(static_cast<double>(waitMs));
}

void RewardedPlayButton::OnTimeElapsed() { noteText->SetText(_cooldownTimer.ToStringHHDDMM()); }

void RewardedPlayButton::OnTimeOver() {
  // Refills only when the plays are used up; otherwise the stored count stands.
  UpdateSegment(Account().RewardedPlayUsage().RemainingUsageCount <= 0);
}

void RewardedPlayButton::OnRewardedCompleted(const RewardedVideoShowCompleteArgs& /*show*/) {
  // Comes before the usage is stored: the update below moves the fee on to that of the next play.
  Raise(RewardedPlayEarnedEvent{.BetAmount = _latestFee});
  const int left =
      std::clamp(Account().RewardedPlayUsage().RemainingUsageCount - 1, 0, _segment->UsageCount());
  StoreUsage(left, DateUtils::CurrentUTCTimeToMillisecond());
  UpdateSegment(false);
}

RewardedPlayButton& FreePlayButton(Node& parent, const Place& place) {
  Node& root = parent.AddChild("FreePlay", place);
  auto& play = root.Add<RewardedPlayButton>();
  Button& video = Video(root, Place::Center({}, place.size), {.label = "?", .below = "?"});
  play.rewardedVideoComp = AddRewardedVideo(video, AdPlaces::main_lobby_free_play);
  play.feeText = LookOf(video).label;
  play.noteText = LookOf(video).below;
  return play;
}

}  // namespace gems
