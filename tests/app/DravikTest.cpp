/*
 * Plays the coin game through its buttons: single tosses, which end the round either way, and a
 * series that is broken off by a kill. The balance is checked after each round, and a round still
 * open at the kill must be paid at the worth it had reached.
 */
#include "app/PlayedApp.h"
#include "games/board/dravik/DravikMainMenu.h"

namespace gems {
namespace {

struct DravikTest : PlayedApp {
  DravikMainMenu& Menu() { return *app->engine.scene.Find<DravikMainMenu>(); }
  void CollectOrContinue(bool isWon) {
    seat.Until(isWon ? "Collect" : "Continue", 5);
    seat.Wait(1);
    seat.Tap(isWon ? "Collect" : "Continue");
    seat.Wait(1);
  }
};

TEST_F(DravikTest, ASingleTossEndsTheRoundEitherWay) {
  Open("dravik");
  int wins = 0, losses = 0;
  while (wins < 2 || losses < 2) {
    const int64_t before = Gems();
    seat.Tap("Play");
    seat.Wait(0.5);
    seat.Tap(wins % 2 ? "Heads" : "Tails");
    seat.Wait(4);
    const bool isWon = seat.Sees("Collect");
    CollectOrContinue(isWon);
    EXPECT_EQ(Gems(), before - 10 + (isWon ? 19 : 0));  // x1.92
    ++(isWon ? wins : losses);
  }
}

// The coins still turn when the phone dies: what was drawn counts.
TEST_F(DravikTest, ASeriesPaysWhatWasReachedAfterAKill) {
  // Indexed by the number of right tosses. Before the first one the stake of 10 comes back.
  constexpr int64_t kWorth[] = {10, 19, 38, 76};
  Open("dravik");
  Menu().ControlGroup().selectionController->ConfigureSelectedIndices(0, 1);
  for (int kill = 0; kill < 12; ++kill) {
    Menu().UpdateConfig();
    const int64_t before = Gems();
    seat.Tap("Play");
    seat.Wait(0.5);
    int right = 0;
    // The rounds take turns at asking for 0, 1 or 2 tosses. A wrong one closes the round early,
    // and then nothing is paid.
    while (right < kill % 3 && Menu().IsRoundOpen()) {
      seat.Tap("Heads");
      seat.Wait(3.5);
      ++right;
    }
    const bool isOpen = Menu().IsRoundOpen();
    Kill();
    Open("dravik");
    EXPECT_EQ(Gems(), before - 10 + (isOpen ? kWorth[right] : 0)) << right;
    Menu().ControlGroup().selectionController->ConfigureSelectedIndices(0, 1);
  }
}

}  // namespace
}  // namespace gems
