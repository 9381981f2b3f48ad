/*
 * Plays Vestrel rounds through the seat, by taps and waiting, and looks at the menu and its
 * machine for the outcome. In the plain fixture chance decides, so a test that needs a surviving
 * run starts over after a hit. The SafeVestrelTest fixture writes a remote record before opening
 * the game, and its tests begin with a round already running. The odds test needs no screen and
 * draws run after run straight from TempleRun.
 */
#include "app/PlayedApp.h"
#include "games/board/vestrel/VestrelMenu.h"
#include "platform/data/Amounts.h"

namespace gems {
namespace {

struct VestrelTest : PlayedApp {
  VestrelMenu& Menu() { return *app->engine.scene.Find<VestrelMenu>(); }
};

TEST_F(VestrelTest, WhoDoesNotChooseStaysInHisLane) {
  Open("vestrel");
  seat.Tap("Play");
  seat.Wait(9);
  EXPECT_EQ(Menu().machine->run().Step(), 0);
  EXPECT_TRUE(Menu().IsPlayerAwaited());
  // With the 9 s before it this makes 10.5 s: the time to choose ends between the two checks.
  seat.Wait(1.5);
  EXPECT_FALSE(Menu().IsPlayerAwaited()) << "the boulders roll";
  EXPECT_EQ(Menu().machine->CurrentLaneIndex(), TempleMachine::kMiddle);
}

// Nothing runs on behind the result: neither the time to choose nor another step.
TEST_F(VestrelTest, TakingEndsTheRun) {
  Open("vestrel");
  while (true) {
    // Read anew for each attempt, so stakes lost in earlier rounds stay out of the sum below.
    const int64_t before = Gems();
    seat.Tap("Play");
    seat.Wait(1);
    seat.Tap("Lane1");
    seat.Wait(3);
    if (!Menu().IsRoundOpen()) {
      seat.Until("Continue", 5);
      seat.Wait(1);
      seat.Tap("Continue");
      seat.Wait(1);
      continue;
    }
    seat.Wait(9.8 - 1.6);  // the time is nearly over
    Menu().Take();
    // Longer than the whole time to choose, so a timer left running would show.
    seat.Wait(12);
    seat.Tap("Collect");
    seat.Wait(1);
    EXPECT_EQ(Gems(), before - 10 + 11);
    EXPECT_TRUE(Menu().Machine().IsReadyToUse());
    return;
  }
}

struct SafeVestrelTest : VestrelTest {
  // Nobody is ever hit, and there is one risk only.
  void SetUp() override {
    VestrelTest::SetUp();
    const std::string lane = R"({"multiplier": 2, "add_multiplier": 1})";
    const std::string step = R"({"lane_options": [)" + lane + "," + lane + "," + lane + "]}";
    // The stream is a temporary that closes at the end of the statement, so the record is complete
    // on disk before Open.
    std::ofstream(folder + "/remote.json")
        << R"({"tutorials": {"tutorials_data": []}, "auto_lb": [], "game_machine_model": {"rtp": 100,
              "max_probability": 1, "bets": [10], "segments": [{"boards": [{"models_by_risk": [{"chance_items": [)"
        << step << "," << step << "," << step << "]}]}]}]}}";
    Open("vestrel");
    seat.Tap("Play");
    seat.Wait(1);
  }
};

// Who sees a boulder in his lane is too late.
TEST_F(SafeVestrelTest, NothingCanBeTakenWhileTheBouldersRoll) {
  const Button& take = *Menu().ControlGroup().takeButton;
  seat.Tap("Lane1");
  seat.Wait(3);
  EXPECT_TRUE(take.interactable);
  seat.Tap("Lane1");
  seat.Wait(0.2);
  EXPECT_FALSE(take.interactable);
}

TEST_F(SafeVestrelTest, TheLanesStandOnThePanelWhateverThereIsToChoose) {
  const Node& panel = Menu().ControlGroup().node();
  for (const auto& lane : Menu().ControlGroup().laneButtons) {
    EXPECT_LE(lane->node().RectIn(panel).max.y, panel.LocalRect().max.y);
  }
}

// A hundred thousand runs of the built-in record in the middle lane, ended after three steps.
TEST(VestrelOddsTest, ARunIsWorthItsStake) {
  Engine engine{{}};
  Random::Default().Seed(1);
  const auto model = FromJson<VestrelModel>(engine.resources.Read("config/vestrel/game_machine_model.json"));
  constexpr struct { double share, strays; } kRisks[] = {{0.957, 0.014}, {0.960, 0.018}, {0.950, 0.032}};
  for (size_t risk = 0; risk < std::size(kRisks); ++risk) {
    constexpr int kRuns = 100'000, kBet = 100, kSteps = 3;
    TempleRun run;
    int64_t paid = 0;
    for (int i = 0; i < kRuns; ++i) {
      run.Start(model, model.Segments.front().Boards.front().ModelsByRisk[risk]);
      float reached = 0;
      while (run.Step() < kSteps && run.DrawPass(1)) run.Pass(reached = run.TargetMultiplier(1));
      if (run.Step() == kSteps) paid += TimesRounded(kBet, reached);
    }
    // For risk 0 the share paid back must lie between 0.943 and 0.971 of the stakes.
    EXPECT_NEAR(static_cast<double>(paid) / kRuns / kBet, kRisks[risk].share, kRisks[risk].strays) << risk;
  }
}

}  // namespace
}  // namespace gems
