/*
 * Plays limbo rounds on the screen and then tests the odds of its machine without one. The played
 * tests repeat rounds until chance has brought the outcome they need, and fail when it doesn't
 * come within a fixed number. A win leaves a popup that has to be collected before the next round.
 * The odds tests build a bare machine from the built-in record and call Spin directly.
 */
#include "app/PlayedApp.h"
#include "foundation/events/PlayEvents.h"
#include "games/drop/limbo/LimboMenu.h"
#include "shell/config/GameConfigs.h"

namespace gems {
namespace {

struct LimboTest : PlayedApp {
  // Off for a win: then the popup has to be collected.
  bool PlayRound() {
    seat.Tap("Play");
    auto& menu = *app->engine.scene.Find<LimboMenu>();
    EXPECT_TRUE(menu.IsGameRunning());
    seat.Wait(6);
    return !seat.Sees("Collect");
  }
};

TEST_F(LimboTest, RoundsPayTheTargetTimesTheBet) {
  Open("limbo");
  int wins = 0, losses = 0;
  for (int round = 0; round < 200 && (wins == 0 || losses == 0); ++round) {
    const int64_t before = Gems();
    if (PlayRound()) {
      ++losses;
      EXPECT_EQ(Gems(), before - 20);
    } else {
      ++wins;
      seat.Tap("Collect");
      seat.Wait(1);
      // A stake of 20 at 1.1 pays 22, so a win leaves 2 more than before.
      EXPECT_EQ(Gems(), before - 20 + 22);  // the lowest target is 1.1
      EXPECT_EQ(AppContext::Get().account->BestScore(), 1.1f) << "however high the ball went";
    }
  }
  EXPECT_GT(wins, 0);
  EXPECT_GT(losses, 0);
}

TEST_F(LimboTest, NextRoundCanBeginTwoSecondsAfterAMiss) {
  Open("limbo");
  for (int round = 0; round < 200; ++round) {
    seat.Tap("Play");
    seat.Wait(1.95);
    // A miss ends the test well. Otherwise the round should be a win, and Collect has to be there;
    // a miss that takes longer has none and fails at that tap.
    if (!app->engine.scene.Find<LimboMenu>()->IsGameRunning()) return;
    seat.Wait(4);
    seat.Tap("Collect");
    seat.Wait(1);
  }
  FAIL() << "200 rounds without a miss";
}

// The win is the player's from the draw on, whether he has seen it or not.
TEST_F(LimboTest, WinSurvivesAKillInTheAir) {
  Open("limbo");
  auto* menu = app->engine.scene.Find<LimboMenu>();
  for (int round = 0; round < 30; ++round) {
    const int64_t before = Gems();
    menu->OnPlayButtonClick();
    app->engine.Frame(1.0 / 60);
    Kill();
    Open("limbo");
    // The old menu went with the killed app.
    menu = app->engine.scene.Find<LimboMenu>();
    EXPECT_TRUE(Gems() == before - 20 || Gems() == before + 2) << Gems();
    if (Gems() == before + 2) return;
  }
  FAIL() << "30 rounds without a win";
}

// The built-in record, without a screen.
struct LimboOddsTest : testing::Test {
  // Stands before the model, which is read through it when the members are initialised.
  Engine engine{{}};
  LimboModel model = FromJson<LimboModel>(engine.resources.Read("config/limbo/limbo_model.json"));

  // Change the model before calling this, since Setup reads it. All parts are one empty node,
  // because only the draws matter.
  LimboMachine& Machine() {
    Node& node = engine.scene.root().Build("Machine", [](Node& parts) {
      auto& machine = parts.Add<LimboMachine>();
      machine.ball = machine.spring = machine.environment = parts;
    });
    auto& machine = *node.Get<LimboMachine>();
    machine.Setup(model, model.Segments.front(), 2, 2);
    return machine;
  }
};

TEST_F(LimboOddsTest, ATargetThatIsJustReachedWins) {
  model.Segments.front().ModelsByRisk[2].Boards[2].LimboData = {{1.15f, 1.15f, 1}};
  LimboMachine& machine = Machine();
  EXPECT_TRUE(machine.Spin(1.15f).IsWin);
  EXPECT_FALSE(machine.Spin(1.16f).IsWin);
}

TEST_F(LimboOddsTest, EveryTargetPaysBackWhatItShould) {
  LimboMachine& machine = Machine();
  // With independent draws both tolerances lie between four and five standard deviations: at
  // target 2 one deviation is about 0.003, at target 10 about 0.009.
  for (const auto& [target, expected, tolerance] : {std::tuple{2.0f, 0.933, 0.015}, {10.0f, 0.968, 0.043}}) {
    double paid = 0;
    constexpr int kRounds = 100'000;
    for (int round = 0; round < kRounds; ++round) {
      if (machine.Spin(target).IsWin) paid += target;
    }
    EXPECT_NEAR(paid / kRounds, expected, tolerance) << "target " << target;
  }
}

}  // namespace
}  // namespace gems
