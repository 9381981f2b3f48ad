/*
 * Builds towers floor by floor and checks the gems once they are collected or have fallen, then
 * checks that a Play during a change of risk is kept until the machine is ready. The first test
 * replaces the game's record to fix which floors hold; the second plays the game as it opens.
 */
#include "app/PlayedApp.h"
#include "games/board/glendor/GlendorMainMenu.h"

namespace gems {
namespace {

struct GlendorTest : PlayedApp {
  GlendorMainMenu& Menu() { return *app->engine.scene.Find<GlendorMainMenu>(); }
  void Drop(bool isFirst) {
    seat.Tap(isFirst ? "Play" : "Go");
    seat.Wait(1.3);
  }
};

// Three floors hold, the fourth doesn't.
TEST_F(GlendorTest, ATowerPaysWhatItsHighestFloorIsWorth) {
  SetRemote({{"glendor_model", R"({"bets": [10], "roads": [{"chance_items": [
      {"lane_by_risk": [{"multiplier": 1.1, "probability": 1}]},
      {"lane_by_risk": [{"multiplier": 1.2, "probability": 1}]},
      {"lane_by_risk": [{"multiplier": 1.28, "probability": 1}]},
      {"lane_by_risk": [{"multiplier": 2, "probability": 0}]}]}], "finish_show_chance": 0})"}});
  Open("glendor");
  int64_t gems = Gems();
  // Wins and losses take turns so that a new round has to begin properly after either.
  for (const int floors : {3, 4, 3, 4}) {
    for (int floor = 0; floor < floors; ++floor) Drop(floor == 0);
    if (floors == 4) {
      seat.Wait(2);
      EXPECT_EQ(Gems(), gems -= 10);
      continue;
    }
    seat.Tap("Collect");
    seat.Wait(3);
    seat.Tap("Collect");
    seat.Wait(1.5);
    // The third floor is worth 10 x 1.28 = 12.8, paid as 13; the multipliers of the floors below
    // are not added.
    EXPECT_EQ(Gems(), gems += 13 - 10);
  }
}

// Play comes while the view still settles at the foot of another tower: it waits, and no stake is lost.
TEST_F(GlendorTest, PlayRightAfterAChangeOfRiskBeginsOneRound) {
  Open("glendor");
  const int64_t before = Gems();
  Menu().ChangeRiskIndex();
  EXPECT_FALSE(Menu().Machine().IsReadyToUse());
  seat.Wait(0.1);
  Menu().Play(false);
  EXPECT_EQ(Gems(), before);
  seat.Wait(0.6);
  EXPECT_EQ(Gems(), before - 10);
  EXPECT_TRUE(Menu().IsRoundOpen());
}

}  // namespace
}  // namespace gems
