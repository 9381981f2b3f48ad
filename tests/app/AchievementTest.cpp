/*
 * Checks how play turns into achievement progress, first on single Achievement objects with
 * made-up events, then through the app with an account linked by taps. The app tests drive the
 * player's seat and read the result back from the games service.
 */
#include "app/PlayedApp.h"
#include "features/achievements/Achievement.h"
#include "foundation/events/EconomyEvents.h"
#include "foundation/events/PlayEvents.h"
#include "frame/lobby/AccountLinking.h"
#include "platform/services/GamesService.h"

namespace gems {
namespace {

struct AchievementTest : PlayedApp {
  // Gives the percentage the service holds, or -1 for an id it doesn't know. Loading is
  // asynchronous, so the engine runs for up to ten frames meanwhile.
  static double Reached(std::string_view id) {
    const auto all = GamesService::Get().LoadAchievementsAsync();
    for (int frame = 0; frame < 10 && !all.completed(); ++frame) Engine::Get().Frame(1.0 / 60);
    const auto known = all.Result();
    for (const GamesAchievement& achievement : *known) {
      if (achievement.id == id) return achievement.percentCompleted;
    }
    return -1;
  }
};

// The percentage before one event, the event, and the percentage expected after it.
struct Case {
  const char* about;
  AchievementModel model;
  double before;
  ProgressDetails details;
  double after;
};

TEST_F(AchievementTest, CountWhatTheyAreAbout) {
  using Progress = AchievementProgressType;
  using Detail = AchievementDetailType;
  Open("limbo");
  // One event counts as 1 of 10, which is 10 percent; an amount of 250 of 1000 makes 25. A best of
  // 1500 of 5000 is only 30 and leaves the 40, while 3000 makes 60. A multiplier must reach its
  // value, a rank must not exceed it.
  const Case cases[] = {
      // clang-format off
      {"a count", {.target = 10}, 0, {}, 10},
      {"an amount", {.target = 1000, .progressType = Progress::Amount}, 0, {.Amount = 250}, 25},
      {"the best so far stays", {.target = 5000, .progressType = Progress::Progress}, 40, {.Amount = 1500}, 40},
      {"a new best", {.target = 5000, .progressType = Progress::Progress}, 40, {.Amount = 3000}, 60},
      {"at once", {.target = 7, .progressType = Progress::Unlock}, 0, {}, 100},
      {"too small a win", {.detailType = Detail::Multiplier, .detailValue = 10}, 0, {.Multiplier = 9.9f}, 0},
      {"good enough a place", {.detailType = Detail::LeaderboardRank, .detailValue = 9}, 0, {.Rank = 9}, 100},
      {"a place too low", {.detailType = Detail::LeaderboardRank, .detailValue = 9}, 0, {.Rank = 10}, 0},
      // clang-format on
  };
  for (const Case& row : cases) {
    Achievement achievement(row.model);
    achievement.LoadProgress({{.id = row.model.id, .percentCompleted = row.before}});
    achievement.ProcessProgressEvent(row.details);
    EXPECT_NEAR(achievement.progress(), row.after, 1e-6) << row.about;
  }
}

TEST_F(AchievementTest, LinkingThatCannotWorkSaysSo) {
  for (const char* trouble : {"offline on", "games off", "account fail", "his own no"}) {
    SCOPED_TRACE(trouble);
    Open("limbo");
    seat.Wait(3);  // he is a guest by then
    // Where Set returns false there is no trouble to wait for: the player says no himself, and
    // then the message must not appear.
    const bool isTrouble = ServiceSwitches::Get().Set(trouble);
    ShowAchievements();
    seat.Until("Link", 2);
    seat.Wait(0.5);
    seat.Tap("Link");
    seat.Wait(0.5);
    if (!isTrouble) seat.Tap("No");
    seat.Wait(0.5);
    EXPECT_EQ(seat.Sees("This is not available right now"), isTrouble);
    EXPECT_FALSE(seat.Sees("Signed in"));
    // Each trouble gets an app of its own.
    Kill();
  }
}

TEST_F(AchievementTest, PlayingLeadsToThem) {
  Open("limbo");
  seat.Wait(10);
  EXPECT_FALSE(GamesService::Get().IsAuthenticated()) << "nobody was asked";
  ShowAchievements();
  seat.Until("Link", 2);
  seat.Wait(0.5);
  seat.Tap("Link");
  seat.Until("Yes", 2);
  seat.Tap("Yes");
  seat.Wait(1);
  ASSERT_TRUE(GamesService::Get().IsAuthenticated());
  // Two bets are 2 of 100 plays. The win counts as the first one, but its multiplier of 1.5 falls
  // short of tenfold.
  Raise(PlayEvent{.BetAmount = 20});
  Raise(PlayEvent{.BetAmount = 20});
  Raise(FinishEvent{.WinAmount = 30, .EarnedMultiplier = 1.5f});
  app->engine.SetFocus(false);  // what was held back is sent now
  EXPECT_NEAR(Reached("plays_100"), 2, 0.01);
  EXPECT_NEAR(Reached("first_win"), 100, 0.01);
  EXPECT_NEAR(Reached("tenfold_win"), 0, 0.01);
  EXPECT_EQ(Reached("jumps_50"), -1) << "there is nothing to jump over";

  // Who has said yes is not asked again.
  Kill();
  Open("limbo");
  // No tap this time: the link has to come back by itself.
  seat.Wait(5);
  EXPECT_TRUE(GamesService::Get().IsAuthenticated());
}

}  // namespace
}  // namespace gems
