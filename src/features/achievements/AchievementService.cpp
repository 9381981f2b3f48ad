#include "features/achievements/AchievementService.h"

#include "foundation/events/AppEvents.h"
#include "frame/lobby/AccountLinking.h"

namespace gems {
namespace {

using Type = AchievementType;
using Progress = AchievementProgressType;
using Detail = AchievementDetailType;

// What every edition has; the games service knows their names and pictures.
const std::vector<AchievementModel>& AppAchievements() {
  static const std::vector<AchievementModel> achievements{
      {.id = "first_win", .type = Type::Win, .progressType = Progress::Unlock},
      {.id = "plays_100", .target = 100, .type = Type::Play},
      {.id = "plays_1000", .target = 1'000, .type = Type::Play},
      {.id = "high_risk_wins_25", .target = 25, .type = Type::Win, .detailType = Detail::Risk, .detailValue = 2},
      {.id = "tenfold_win",
       .type = Type::Win,
       .progressType = Progress::Unlock,
       .detailType = Detail::Multiplier,
       .detailValue = 10},
      {.id = "won_100000", .target = 100'000, .type = Type::Win, .progressType = Progress::Amount},
      {.id = "balance_50000", .target = 50'000, .type = Type::Balance, .progressType = Progress::Progress},
      {.id = "wheel_10", .target = 10, .type = Type::FortuneWheel},
      {.id = "chests_5", .target = 5, .type = Type::LuckyChest},
      {.id = "whole_chain",
       .type = Type::EndlessChain,
       .progressType = Progress::Unlock,
       .detailType = Detail::ProgressPercentage,
       .detailValue = 100},
      {.id = "top_10",
       .type = Type::LeaderboardRank,
       .progressType = Progress::Unlock,
       .detailType = Detail::LeaderboardRank,
       .detailValue = 9},
      {.id = "back_again", .type = Type::Login, .progressType = Progress::Unlock},
  };
  return achievements;
}

}  // namespace

void AchievementService::Show() {
  if (GamesService::Get().IsAuthenticated()) {
    GamesService::Get().ShowAchievements();
  } else {
    OfferAccountLinking();
  }
}

void AchievementService::OnEnable() {
  Subscribe(&AchievementService::OnLoginSucceeded);
  ActivateAchievements().Forget();
}

void AchievementService::OnDisable() { Unsubscribe(&AchievementService::OnLoginSucceeded); }

void AchievementService::OnLoginSucceeded(const LoginCompletedEvent& login) {
  if (login.IsSuccess() && login.AuthType == AuthenticationType::Google) ActivateAchievements().Forget();
}

Task<> AchievementService::ActivateAchievements() {
  if (!GamesService::Get().IsAuthenticated()) co_return;
  const auto known = co_await GamesService::Get().LoadAchievementsAsync();
  if (!known) co_return;
  // Only now: what the old ones have reported while the answer was under way is in it, or is sent again.
  _activeAchievements.clear();
  for (const AchievementModel& model : AppAchievements()) {
    auto achievement = Owned<Achievement>::Make(model);
    if (achievement->LoadProgress(*known)) _activeAchievements.push_back(std::move(achievement));
  }
  for (const auto& achievement : _activeAchievements) achievement->Enable();
}

void AchievementService::OnFocus(bool hasFocus) {
  if (hasFocus) return;
  for (const auto& achievement : _activeAchievements) achievement->Sync(true);
}

}  // namespace gems
