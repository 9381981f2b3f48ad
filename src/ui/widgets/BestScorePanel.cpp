/*
 * Shows the account's best score between rounds and reports a better one. While a round runs the
 * panel is only made transparent, and SetPanel brings it back if there is a score. OnFinish raises
 * a request to store the score of a finished round when that is higher.
 */
#include "ui/widgets/BestScorePanel.h"

#include "foundation/events/EconomyEvents.h"
#include "foundation/util/StringUtils.h"
#include "platform/data/Format.h"
#include "shell/profile/AccountViewModel.h"

namespace gems {

void BestScorePanel::OnEnable() {
  Subscribe(&BestScorePanel::OnGameStateChanged);
  Subscribe(&BestScorePanel::OnFinish);
  SetPanel();
}

void BestScorePanel::SetPanel() {
  const bool hasScore = Account().BestScore() > 0;
  if (hasScore) SetBestScore();
  canvasGroup->alpha = hasScore ? 1 : 0;
}

void BestScorePanel::SetBestScore() { scoreText->SetText(FormatScore(Account().BestScore())); }

void BestScorePanel::OnGameStateChanged(const GameStateChangedEvent& change) {
  if (change.IsRunning) {
    canvasGroup->alpha = 0;
  } else {
    SetPanel();
  }
}

void BestScorePanel::OnFinish(const FinishEvent& finish) {
  // A round without a win can't set a record, whatever its multiplier.
  if (finish.WinAmount <= 0) return;
  const float score =
      type == BestScoreType::Multiplier ? finish.EarnedMultiplier : static_cast<float>(finish.WinAmount);
  // An equal score raises no request.
  if (score <= Account().BestScore()) return;
  Raise(PlayerDataUpdateRequestEvent{.Key = PlayerDataKeys::BestScore, .Value = score});
  SetBestScore();
}

std::string BestScorePanel::FormatScore(float score) const {
  return type == BestScoreType::Multiplier ? Format("x{0:0.##}", score) : StringUtils::ToDotNumber(score);
}

}  // namespace gems
