/*
 * Plays the balloon game to a timely collect and to a burst, then checks its picture against given
 * times. The two rounds go through taps and the balance. The last test leaves play aside, sets the
 * machine's settings itself and asks it to draw a single moment.
 */
#include "app/PlayedClimb.h"
#include "games/drop/skarro/SkarroMachine.h"

namespace gems {
namespace {

struct SkarroTest : PlayedClimb {
  // The base has to be set up before the climb can be opened.
  void SetUp() override {
    PlayedClimb::SetUp();
    OpenClimb(TarvoApp::Skarro);
  }
};

TEST_F(SkarroTest, PaysWhoCollectsBeforeTheBurst) {
  const int64_t gems = Gems();
  seat.Tap("Play");
  seat.Wait(1);
  const int64_t won = CashOut("Collect");
  // After a second the stake of 20 has about doubled. The tolerance allows for the frame in which
  // the tap lands.
  EXPECT_NEAR(won, 41, 1);
  seat.Wait(2);  // the popup's button says the same
  Close("Collect");
  EXPECT_EQ(Gems(), gems - 20 + won);
}

// Neither too late a collect nor another round, however often the player presses until the result comes up.
TEST_F(SkarroTest, OnlyTheStakeIsLostInABurst) {
  const int64_t gems = Gems();
  seat.Tap("Play");
  // By now the balloon has burst, and the presses go on for another second.
  seat.Wait(2.05);
  for (int press = 0; press < 10; ++press) {
    menu->OnPlayButtonClick();
    seat.Wait(0.1);
  }
  Close("Continue");
  EXPECT_EQ(Gems(), gems - 20);
  EXPECT_FALSE(menu->IsGameRunning());
}

TEST_F(SkarroTest, TheBalloonShowsHowMuchTimeIsOver) {
  auto& machine = static_cast<SkarroMachine&>(menu->Machine());
  // The places before anything has moved. What follows is measured from them.
  const Vec2 knot = machine.balloonRoot->anchoredPosition(), ground = machine.baseRect->anchoredPosition();
  machine.balloonDownwardOffset = -50;
  // Inflation grows evenly in two parts: 3 of 10 seconds bring it to 0.2, and half of the other 7
  // adds half of 0.8, which makes 0.6. The rise follows the whole time, 700 * 0.65 - 50 = 405. The
  // ground sinks by 180 a second, 6.5 * 180 = 1170.
  const struct {
    float riseDistance, fastShare;
    Seconds fast, whole, elapsed;
    float inflation, risen, sunk;
  } kCases[] = {{200, 0.6f, 6s, 15s, 11.14s, 0.828f, 98.5f, 2005},
                {700, 0.2f, 3s, 10s, 6.5s, 0.6f, 405, 1170}};
  for (const auto& shown : kCases) {
    machine.riseDistance = shown.riseDistance;
    machine.fastInflateThreshold = shown.fastShare;
    machine.fastInflateDuration = shown.fast;
    machine.Config.TotalFlyDuration = shown.whole;
    machine.UpdateVisuals(shown.elapsed);
    EXPECT_NEAR(machine.GetInflationProgress(shown.elapsed), shown.inflation, 0.001);
    EXPECT_NEAR(machine.balloonRoot->anchoredPosition().y - knot.y, shown.risen, 0.1);
    EXPECT_NEAR(ground.y - machine.baseRect->anchoredPosition().y, shown.sunk, 1);
  }
}

}  // namespace
}  // namespace gems
