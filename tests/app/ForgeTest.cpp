/*
 * Forges swords until two have been sold and two have broken, since a round may go either way.
 * Each round strikes up to three blows and then compares the gems with those held before it.
 */
#include "app/PlayedApp.h"
#include "games/board/forge/ForgeMenu.h"

namespace gems {
namespace {

struct ForgeTest : PlayedApp {
  ForgeMenu& Menu() { return *app->engine.scene.Find<ForgeMenu>(); }
  // The first one comes with Play.
  void Strike(int blow) {
    seat.Tap(blow == 0 ? "Play" : "Forge");
    seat.Wait(blow == 0 ? 2 : 1.6);
  }
};

TEST_F(ForgeTest, ASwordIsSoldForWhatItsLastBlowHasReached) {
  Open("forge");
  int sold = 0, broken = 0;
  while (sold < 2 || broken < 2) {
    const int64_t before = Gems();
    int blow = 0;
    for (; blow < 3; ++blow) {
      Strike(blow);
      // A blow that breaks the sword leaves the loop before it is counted, so 3 afterwards means
      // that all three held; breaking at the third leaves 2.
      if (!Menu().IsRoundOpen()) break;
    }
    if (blow == 3) {
      const int64_t worth = Menu().CurrentReward();
      EXPECT_EQ(worth, 12);  // 10 at x1.19, rounded
      seat.Tap("Sell");
      seat.Until("Collect", 5);
      seat.Wait(1);
      seat.Tap("Collect");
      seat.Wait(1);
      EXPECT_EQ(Gems(), before - 10 + worth);
      ++sold;
    } else {
      EXPECT_EQ(Gems(), before - 10);
      seat.Until("Continue", 5);
      seat.Wait(1);
      seat.Tap("Continue");
      seat.Wait(1);
      ++broken;
    }
  }
}

}  // namespace
}  // namespace gems
