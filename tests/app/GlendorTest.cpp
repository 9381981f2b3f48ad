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

TEST_F(GlendorTest, ATowerPaysWhatItsHighestFloorIsWorth) {
  Open("glendor");
  int collected = 0, missed = 0;
  while (collected < 2 || missed < 2) {
    const int64_t before = Gems();
    int floors = 0;
    while (floors < 4 && (Drop(floors == 0), Menu().IsRoundOpen())) ++floors;
    if (floors < 4) {
      seat.Wait(2);
      EXPECT_EQ(Gems(), before - 10);
      ++missed;
      continue;
    }
    seat.Tap("Collect");
    seat.Wait(3);
    seat.Tap("Collect");
    seat.Wait(1.5);
    EXPECT_EQ(Gems(), before - 10 + 13);  // x1.28
    ++collected;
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
