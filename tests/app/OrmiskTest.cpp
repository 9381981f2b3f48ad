#include "app/PlayedApp.h"
#include "games/specialty/ormisk/OrmiskMainMenu.h"

namespace gems {
namespace {

struct OrmiskTest : PlayedApp {
  OrmiskMainMenu& Menu() { return *app->engine.scene.Find<OrmiskMainMenu>(); }

  void OpenOrmisk() { Open("ormisk"); }
  void Close(const char* popup) {
    seat.Until(popup, 5);
    seat.Wait(0.5);
    seat.Tap(popup);
    seat.Wait(1);
  }
};

TEST_F(OrmiskTest, ATakePaysWhatTheBugStandsOnAndOnlyOnce) {
  OpenOrmisk();
  for (const double seconds : {0.0, 1.0, 3.0}) {
    const int64_t before = Gems();
    seat.Tap("Play");
    EXPECT_FALSE(Menu().Play(false));
    seat.Wait(seconds);
    const int64_t offered = Menu().CurrentReward();
    Menu().OnPayoutButtonClick();
    Menu().OnPayoutButtonClick();
    Close("Collect");
    EXPECT_EQ(Gems(), before - 20 + offered);
    EXPECT_TRUE(seat.Sees("Play"));
  }
}

}  // namespace
}  // namespace gems
