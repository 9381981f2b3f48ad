/*
 * Holds the list of achievements and keeps those alive that the games service knows. They are
 * activated at the start and again after a Google login; an activation loads the known progress,
 * builds fresh achievements from the models and sets them listening. From then on they report by
 * themselves, and losing focus sends what is still held back.
 */
#include "features/achievements/AchievementService.h"

#include "foundation/events/AppEvents.h"

namespace gems {
namespace {

using Type = AchievementType;
using Progress = AchievementProgressType;
using Detail = AchievementDetailType;

// The games service knows their names. It has the last ones only where a hen crosses lanes.
const std::vector<AchievementModel>& AppAchievements() {
  // What an entry leaves out falls back to the model: a target of 1 and one count per event.
  // Unlock completes on the first event that passes the detail, and top_10 lets ranks 0 to 9
  // through.
  static const std::vector<AchievementModel> achievements{
      {.id = "first_win", .type = Type::Win, .progressType = Progress::Unlock},
      {.id = "plays_100", .target = 100, .type = Type::Play},
      {.id = "balance_10000", .target = 10'000, .type = Type::Balance, .progressType = Progress::Progress},
      {.id = "tenfold_win",
       .type = Type::Win,
       .progressType = Progress::Unlock,
       .detailType = Detail::Multiplier,
       .detailValue = 10},
      {.id = "wheel_10", .target = 10, .type = Type::FortuneWheel},
      {.id = "chests_5", .target = 5, .type = Type::LuckyChest},
      {.id = "chain_5",
       .type = Type::EndlessChain,
       .progressType = Progress::Unlock,
       .detailType = Detail::ProgressCount,
       .detailValue = 5},
      {.id = "top_10",
       .type = Type::LeaderboardRank,
       .progressType = Progress::Unlock,
       .detailType = Detail::LeaderboardRank,
       .detailValue = 9},
      {.id = "days_7", .target = 7, .type = Type::Login},
      {.id = "jumps_50", .target = 50, .type = Type::Jump},
      {.id = "lanes_10",
       .type = Type::StreakMovement,
       .progressType = Progress::Unlock,
       .detailType = Detail::ProgressCount,
       .detailValue = 10},
      {.id = "bad_luck", .target = 3, .type = Type::Lose},
  };
  return achievements;
}

}  // namespace

void AchievementService::OnEnable() {
  Subscribe(&AchievementService::OnLoginSucceeded);
  ActivateAchievements().Forget();
}

void AchievementService::OnLoginSucceeded(const LoginCompletedEvent& login) {
  if (login.IsSuccess() && login.AuthType == AuthenticationType::Google) ActivateAchievements().Forget();
}

Task<> AchievementService::ActivateAchievements() {
  if (!GamesService::Get().IsAuthenticated()) co_return;
  const auto known = co_await GamesService::Get().LoadAchievementsAsync();
  if (!known) co_return;
  // Only now: what the old ones have reported while the answer was under way is in it, or is sent again.
  _activeAchievements.clear();
  // Nothing is awaited from here on, so when two activations overlap, the later answer replaces
  // the list as a whole.
  for (const AchievementModel& model : AppAchievements()) {
    auto achievement = Owned<Achievement>::Make(model);
    if (achievement->LoadProgress(*known)) _activeAchievements.push_back(std::move(achievement));
  }
  // A separate pass, since Enable may report at once, for Login, and by then the list is complete.
  for (const auto& achievement : _activeAchievements) achievement->Enable();
}

void AchievementService::OnFocus(bool hasFocus) {
  if (hasFocus) return;
  for (const auto& achievement : _activeAchievements) achievement->Sync(true);
}

}  // namespace gems
