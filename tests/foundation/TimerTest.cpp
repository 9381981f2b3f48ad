/*
 * Runs Timer in an engine whose frames the test steps by hand, and compares the calls it makes
 * with an expected text. Cooldown owns the timer and writes down each tick and each end; Wait
 * turns seconds into frames and Heard takes the text out, so each check sees only what came since
 * the last. Timer values are milliseconds.
 */
#include "foundation/timer/Timer.h"

#include <gtest/gtest.h>

#include <optional>

#include "platform/app/Engine.h"

namespace gems {
namespace {

// A button that shows when it can be used again.
struct Cooldown : Component {
  std::optional<Timer> timer;
  std::string heard;
  double restartFrom = 0;
  bool endsWithFirstCall = false;

  void Count(double from, double to, TimeMode mode = TimeMode::Realtime) {
    // emplace destroys the timer held before, which the last part of MayEndInsideItsOwnCall relies
    // on.
    timer.emplace(from, to, OwnedCall(*this, &Cooldown::Hear), OwnedCall(*this, &Cooldown::HearEnd), mode);
  }
  void Hear() {
    heard += timer->ToStringDDMM() + " ";
    if (endsWithFirstCall) node().Destroy();
  }
  void HearEnd() {
    heard += "over ";
    // The value is cleared as it is read, so the timer restarts once and not after each end.
    if (const double from = std::exchange(restartFrom, 0)) timer->Start(from);
  }
};

struct TimerTest : testing::Test {
  Engine engine{{}};
  Cooldown& button = engine.scene.root().AddChild("Button").Add<Cooldown>();

  void Wait(double seconds) {
    // Rounding keeps the number of frames exact where the product is not, such as 174 for 2.9
    // seconds.
    for (int i = 0; i < std::lround(seconds * 60); ++i) engine.Frame(1.0 / 60);
  }
  std::string Heard() { return std::exchange(button.heard, {}); }
};

TEST_F(TimerTest, TellsEverySecondAndTheEndThenMayStartAgain) {
  button.Count(0, 0);
  button.restartFrom = 2000;
  button.timer->Start(3000);
  // Each start tells its time twice, and the end tells zero twice before "over". The restart from
  // inside the end call then begins with its own pair, 00:02 00:02.
  EXPECT_EQ(Heard(), "00:03 00:03 ");
  Wait(1.5);
  EXPECT_EQ(Heard(), "00:02 ");
  EXPECT_FLOAT_EQ(button.timer->Progress(), 0.5f);
  Wait(1.5);
  EXPECT_EQ(Heard(), "00:01 00:00 00:00 over 00:02 00:02 ");
  Wait(2);
  EXPECT_EQ(Heard(), "00:01 00:00 00:00 over ");
  EXPECT_FALSE(button.timer->IsRunning());
}

TEST_F(TimerTest, ATimeThatIsOverEndsInsideTheStart) {
  button.Count(0, 0);
  button.timer->Start(0);
  // The pair of the start, the final zero and the end all come before any frame has passed.
  EXPECT_EQ(Heard(), "00:00 00:00 00:00 over ");
  EXPECT_FALSE(button.timer->IsRunning());
}

TEST_F(TimerTest, GoesOnFromTheLastSecondAfterAStop) {
  button.Count(0, 4000);
  button.timer->Start();
  Wait(1.5);
  button.timer->Stop();
  Wait(10);
  button.timer->Start();
  // The stop at 1500 falls back to the last full second, 1000, and the ten seconds of pause don't
  // count. That leaves 3 seconds up to 4000, waited for as 2.9 and 0.1.
  EXPECT_NEAR(button.timer->CurrentTime(), 1000, 0.1);
  Wait(2.9);
  EXPECT_TRUE(button.timer->IsRunning());
  Wait(0.1);
  EXPECT_FALSE(button.timer->IsRunning());
}

TEST_F(TimerTest, GameTimeStandsStillWithTheGame) {
  button.Count(1000, 0, TimeMode::GameTime);
  button.timer->Start();
  engine.clock.timeScale = 0;
  Wait(5);
  EXPECT_EQ(button.timer->CurrentTime(), 1000);
}

TEST_F(TimerTest, MayEndInsideItsOwnCall) {
  Ref<Component> alive = button;
  button.Count(2000, 0);
  button.timer->Start();
  // Set only after the start, because Start itself calls Hear at once and would already end the
  // owner there.
  button.endsWithFirstCall = true;
  Wait(3);
  EXPECT_FALSE(alive);

  // The same without its owner: a new one takes its place.
  auto& next = engine.scene.root().AddChild("Next").Add<Cooldown>();
  // The end call replaces the very timer that is making it. The new one isn't started, so nothing
  // may be running afterwards.
  next.timer.emplace(0, 500, OwnedCall(), OwnedCall(next, [&next] { next.Count(0, 200); }));
  next.timer->Start();
  Wait(1);
  EXPECT_FALSE(next.timer->IsRunning());
}

TEST_F(TimerTest, ShowsHoursOnlyWhenAskedFor) {
  // 3,725 seconds are 1 hour, 2 minutes and 5 seconds; the short form shows minutes and seconds
  // and drops the hour.
  const Timer timer(3'725'000);
  EXPECT_EQ(timer.ToStringDDMM(), "02:05");
  EXPECT_EQ(timer.ToStringHHDDMM(), "01:02:05");
}

}  // namespace
}  // namespace gems
