/*
 * Turns earned experience into requests to change the stored level and experience, and keeps the
 * bar on the home screen in step with them. Progress writes nothing itself: it reads the account
 * and raises events with the new values. The bar hears the same events, so a new level makes its
 * star jump and new experience moves its meter. Both measure against the same requirement.
 */
#include "frame/lobby/Experience.h"

#include <limits>

#include "platform/data/Amounts.h"
#include "shell/config/GameConfigs.h"
#include "shell/config/LocalizationUtils.h"
#include "shell/profile/AccountViewModel.h"

namespace gems {

int Experience::RequiredForLevelUp() {
  // Level 1 reads entry 0. With ten entries, level 11 finds none and gets the largest int.
  const AppContext& app = AppContext::Get();
  const std::vector<UserLevelModel>& levels = (*app.configs)->Levels;
  const int level = app.account->Level() - 1;
  const bool exists = level >= 0 && level < std::ssize(levels);
  return exists ? levels[level].Experience : std::numeric_limits<int>::max();
}

void Experience::Progress(int amount) {
  const AccountViewModel& account = *AppContext::Get().account;
  // With 80 held, 50 added and 100 required, the total is 130: the level rises by one and 30 is
  // stored. The requirement is read before the new level is announced, so both the test and the
  // subtraction use the old one.
  int64_t total = int64_t{account.Experience()} + amount;
  if (const int required = RequiredForLevelUp(); total >= required) {
    Raise(PlayerDataUpdateRequestEvent{PlayerDataKeys::Level, account.Level() + 1});
    Raise(
        PlayerDataUpdateRequestEvent{PlayerDataKeys::PendingLevelUpCount, account.PendingLevelUpCount() + 1});
    total -= required;
  }
  Raise(PlayerDataUpdateRequestEvent{PlayerDataKeys::Experience, total});
}

void ExperienceBar::OnEnable() {
  Subscribe(&ExperienceBar::OnPlayerDataUpdated);
  UpdateExperience();
}

void ExperienceBar::OnPlayerDataUpdated(const PlayerDataUpdateRequestEvent& update) {
  if (update.Key == PlayerDataKeys::Level) AnimateLevelUp();
  if (update.Key == PlayerDataKeys::Experience) UpdateExperience();
}

void ExperienceBar::UpdateExperience() {
  // A move that is still running would pull the meter towards an older share.
  KillTweens(levelBar);
  const float share =
      static_cast<float>(Account().Experience()) / static_cast<float>(Experience::RequiredForLevelUp());
  levelBar->MoveTo(share, 0.2s);
  levelTxt->SetText(Localized("LEVEL", Account().Level()));
}

void ExperienceBar::AnimateLevelUp() {
  CompleteTweens(starRect);
  Tween::PunchScale(starRect, 0.5f, 1s, {.vibrato = 5, .elasticity = 0.5f});
  Tween::PunchRotation(starRect, -30, 0.6s, {.vibrato = 5, .elasticity = 0.5f});
}

ExperienceBar& AddExperienceBar(Node& parent, const Place& place) {
  const BuildScope scope;
  const LevelParts parts = LevelBar(parent, place);
  auto& bar = parts.meter.node().Add<ExperienceBar>();
  bar.levelBar = parts.meter;
  bar.starRect = parts.star;
  bar.levelTxt = parts.level;
  return bar;
}

}  // namespace gems
