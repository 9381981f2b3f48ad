/*
 * Puts made-up round results into the result popup and checks what the player gets and sees.
 * ShowResult opens the popup with gems as the reward and 700 more on offer for a video. The first
 * test leaves each outcome in every listed way, then restarts the app and reads the balance from
 * the same folder. The second shows several results in one running app, so each of them changes
 * the balance for the next.
 */
#include "app/PlayedApp.h"
#include "frame/popups/ResultMenu.h"
#include "ui/menus/MenuManager.h"

namespace gems {
namespace {

struct ResultTest : PlayedApp {
  void ShowResult(RoundOutcome outcome, int64_t gems = 300) {
    MenuManager::Navigate(MenuType::Result,
                          ResultMenuArgs{.Rewards = {.Rewards = {{ProductType::Gem, gems}},
                                                     .AdRewards = {{ProductType::Gem, 700}}},
                                         .Outcome = outcome});
    seat.Wait(1);
  }
};

// What is the player's is credited once, however he leaves; what isn't never is.
TEST_F(ResultTest, PaysWhatIsThePlayersWhicheverWayHeLeaves) {
  const struct {
    RoundOutcome outcome;
    const char* wayOn;
    int64_t pays;
  } kOutcomes[] = {{RoundOutcome::Won, "Collect", 300},
                   {RoundOutcome::NoGain, "Collect", 300},
                   {RoundOutcome::Lost, "Continue", 0}};
  const char* const kVideo = "Get 700 with a video";
  const std::pair<const char*, std::function<void(const char*)>> kWays[] = {
      {kVideo, [&](const char*) { seat.Wait(10), seat.Tap(kVideo), seat.Wait(8); }},
      {"its button", [&](const char* wayOn) { seat.Tap(wayOn), seat.Wait(1); }},
      {"the way back", [&](const char*) { MenuManager::ReturnPreviousMenu(), seat.Wait(1); }},
      {"the end of the app", [&](const char*) { app->engine.Quit(); }},
      {"a kill", [&](const char*) { app->engine.store->Flush(); }}};

  Open("limbo");
  for (const auto& [outcome, wayOn, pays] : kOutcomes) {
    for (const auto& [name, leave] : kWays) {
      const int64_t before = Gems();
      ShowResult(outcome);
      // Whatever leave does, the app is then destroyed and opened again, so the balance compared
      // is the one that was stored.
      leave(wayOn);
      app.reset();
      Open("limbo");
      // Both sides hold copies of the same pointer, so comparing addresses is enough to tell the
      // video from the other ways.
      EXPECT_EQ(Gems(), before + (name == kVideo ? 700 : pays)) << wayOn << ", left by " << name;
    }
  }
}

// All are shown by the same popup, one after the other.
TEST_F(ResultTest, OnlyAWinOfATenthOfTheBalanceFallsIntoAHeap) {
  const struct {
    RoundOutcome outcome;
    int64_t gems;
    bool isLarge;
  } kResults[] = {{RoundOutcome::Lost, -500, false},
                  {RoundOutcome::Won, 100, true},
                  {RoundOutcome::Won, 109, false},  // of 1100
                  {RoundOutcome::NoGain, 500, false}};
  Open("limbo");
  for (const auto& [outcome, gems, isLarge] : kResults) {
    ShowResult(outcome, gems);
    EXPECT_EQ(seat.Sees("Gems"), isLarge) << gems;
    EXPECT_TRUE(seat.Sees(std::to_string(gems)));
    seat.Tap(IsPaid(outcome) ? "Collect" : "Continue");
    seat.Wait(1);
  }
}

}  // namespace
}  // namespace gems
