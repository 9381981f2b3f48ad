/*
 * Turns what an agent reports into percent of one achievement and passes that on to the games
 * service. LoadProgress sets the starting point, Enable begins to listen, and each report runs
 * through IsValidProgress and ProgressValue before it is added and synced. LoadProgress comes
 * before Enable, or a finished achievement would listen again.
 */
#include "features/achievements/Achievement.h"

#include <algorithm>

namespace gems {

bool Achievement::LoadProgress(const std::vector<GamesAchievement>& known) {
  const auto found = std::ranges::find(known, _model.id, &GamesAchievement::id);
  if (found == known.end()) return false;
  _progress = found->percentCompleted;
  _isUpToDate = true;
  return true;
}

void Achievement::Enable() {
  if (IsCompleted()) return;
  auto agent = MakeAgent(_model.type, _model.target,
                         [this](const ProgressDetails& details) { ProcessProgressEvent(details); });
  // MakeAgent may report before it returns, as it does for Login; if that completes the
  // achievement, the new agent is dropped here.
  if (!IsCompleted()) _agent = std::move(agent);
}

void Achievement::ProcessProgressEvent(const ProgressDetails& details) {
  if (IsCompleted() || !IsValidProgress(details)) return;
  const double value = ProgressValue(details);
  if (value <= 0.00001) return;
  _isUpToDate = false;
  // With a target of 50, one counted event adds 1 / 50 * 100 = 2 percent.
  _progress += value / static_cast<double>(_model.target) * 100;
  Sync(IsCompleted());
  if (IsCompleted()) _agent = {};
}

bool Achievement::IsValidProgress(const ProgressDetails& details) const {
  const float limit = _model.detailValue;
  const int whole = static_cast<int>(limit);
  switch (_model.detailType) {
    case AchievementDetailType::None: return true;
    case AchievementDetailType::Multiplier: return limit <= details.Multiplier;
    case AchievementDetailType::Risk: return whole == details.RiskIndex;
    case AchievementDetailType::Rewarded: return limit == 0 || details.IsRewarded;
    case AchievementDetailType::ProgressCount: return whole <= details.ProgressCount;
    case AchievementDetailType::ProgressPercentage: return limit <= details.ProgressPercentage();
    case AchievementDetailType::CharacterIndex: return whole == details.CharacterIndex;
    case AchievementDetailType::LeaderboardRank: return whole >= details.Rank;
    case AchievementDetailType::Amount: return limit <= static_cast<float>(details.Amount);
  }
  return false;
}

double Achievement::ProgressValue(const ProgressDetails& details) const {
  const auto amount = static_cast<double>(details.Amount), target = static_cast<double>(_model.target);
  switch (_model.progressType) {
    case AchievementProgressType::Count: return 1;
    case AchievementProgressType::Amount: return amount;
    case AchievementProgressType::Progress:
      // Only a new high counts: with a target of 10000 and 10 percent reached, an amount of 2500
      // gives (25 - 10) / 100 * 10000 = 1500, which brings it to 25 percent.
      return (std::max(amount / target * 100, _progress) - _progress) / 100 * target;
    case AchievementProgressType::Unlock: return target;
  }
  return 0;
}

void Achievement::Sync(bool isForced) {
  if (_isUpToDate) return;
  if (isForced) _progressSender.SendNow(_progress);
  // A refused Send leaves the flag false, so a forced Sync still has something to send.
  _isUpToDate = isForced || _progressSender.Send(_progress);
}

}  // namespace gems
