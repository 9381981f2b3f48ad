#include <cmath>
#include <numeric>
#include <set>

#include "app/PlayedApp.h"
#include "games/tables/dice/DiceMenu.h"
#include "shell/config/GameConfigs.h"

namespace gems {
namespace {

struct DiceTest : PlayedApp {
  DiceMenu& Menu() { return *app->engine.scene.Find<DiceMenu>(); }
};

// The middle one of three numbers is picked at the start. Both sides lose with it.
TEST_F(DiceTest, RoundsPayTheSideOnWhichTheNumberFalls) {
  SetRemote({{"game_machine_model",
              R"({"base_multiplier": 0.97, "bet_amounts": [20], "boards": [{"min": 1, "max": 3}]})"}});
  Open("dice");
  std::set<std::pair<bool, int>> seen;
  for (int round = 0; round < 60 && seen.size() < 6; ++round) {
    const bool isUnder = round % 2 == 0;
    const int64_t before = Gems();
    seat.Tap(isUnder ? "Under" : "Over");
    EXPECT_EQ(Gems(), before - 20);
    seat.Wait(3);
    const int rolled = std::stoi(Menu().machine->rolledNumberText->text());
    const bool isWin = rolled == (isUnder ? 1 : 3);
    seen.emplace(isUnder, rolled);
    EXPECT_EQ(Gems(), before - 20 + (isWin ? 58 : 0)) << "rolled " << rolled;
    EXPECT_TRUE(seat.Sees(isWin ? "+58" : "−20"));
  }
  EXPECT_EQ(seen.size(), 6);
}

// What is drawn counts, whether the player has seen it or not: for him and against him.
TEST_F(DiceTest, AKillWhileTheNumberRollsChangesNothing) {
  Open("dice");
  int wins = 0, losses = 0;
  for (int round = 0; round < 30 && (wins == 0 || losses == 0); ++round) {
    const int64_t before = Gems();
    Menu().OnOverClick();
    app->engine.Frame(1.0 / 60);
    Kill();
    Open("dice");
    ++(Gems() > before ? wins : losses);
    EXPECT_TRUE(Gems() == before - 20 || Gems() == before + 18) << Gems() - before;
  }
  EXPECT_GT(wins, 0);
  EXPECT_GT(losses, 0);
}

TEST_F(DiceTest, WhoBetsWhileTheWheelTurnsGetsWhatHeSees) {
  Open("dice");
  seat.Drag("Picker", {0, 390}, 0.2);
  seat.Wait(0.2);
  const std::string shown = Menu().machine->selectedNumberText->text();
  ASSERT_NE(shown, "50");
  Menu().OnOverClick();
  EXPECT_TRUE(Menu().IsGameRunning());
  EXPECT_EQ(std::to_string(Menu().SelectedNumber()), shown);
}

// On the way to another screen and back, too.
TEST_F(DiceTest, APickedNumberStaysUntilTheBoardChanges) {
  Open("dice");
  seat.Drag("Picker", {0, 390}, 0.5);
  seat.Wait(2);
  const int picked = Menu().SelectedNumber();
  EXPECT_GT(picked, 50);
  Menu().UpdateConfig();
  EXPECT_EQ(Menu().SelectedNumber(), picked);
  Menu().ControlGroup().selectionController->ConfigureSelectedIndices(0, 1);
  Menu().UpdateConfig();
  EXPECT_EQ(Menu().SelectedNumber(), 10);  // of 1 to 20
}

TEST(DiceModelTest, TheFewerNumbersWinTheMoreTheyPay) {
  DiceModel model;
  model.BaseMultiplier = 0.99f;
  const DiceBoardModel board{.Min = 1, .Max = 100};
  constexpr struct {
    int picked;
    float under, over;
  } kCases[] = {{50, 2.02f, 1.98f}, {21, 4.95f, 1.25f}, {2, 99, 1.01f}, {99, 1.01f, 99}};
  for (const auto& [picked, under, over] : kCases) {
    EXPECT_EQ(model.Multiplier(board, picked, DiceSide::Under), under) << picked;
    EXPECT_EQ(model.Multiplier(board, picked, DiceSide::Over), over) << picked;
  }
  model.BaseMultiplier = 0.97f;
  EXPECT_EQ(model.Multiplier(board, 2, DiceSide::Over), 0) << "a win would cost the player gems";
}

// Two hundred thousand rolls of the built-in record, each of them judged for every bet that is offered.
TEST(DiceOddsTest, EveryBetPaysBackTheSame) {
  Engine engine{{}};
  Random::Default().Seed(1);
  const auto model = FromJson<DiceModel>(engine.resources.Read("config/dice/game_machine_model.json"));
  Node& node = engine.scene.root().Build(
      "Machine", [](Node& parts) { parts.Add<DiceMachine>().rolledNumberText = parts.Add<Text>(); });
  auto& machine = *node.Get<DiceMachine>();
  constexpr int64_t bet = 100;  // on smaller ones the fraction of a gem that is lost counts
  for (int index = 0; index < std::ssize(model.Boards); ++index) {
    const DiceBoardModel& board = model.Boards[index];
    machine.Setup(board, index);
    constexpr int kRolls = 200'000;
    std::vector<int> timesRolled(static_cast<size_t>(board.Max) + 1);
    for (int i = 0; i < kRolls; ++i) ++timesRolled.at(machine.Roll(bet));

    for (int picked = board.Min + 1; picked < board.Max; ++picked) {
      for (const DiceSide side : {DiceSide::Under, DiceSide::Over}) {
        const float multiplier = model.Multiplier(board, picked, side);
        if (multiplier == 0) continue;
        const auto middle = timesRolled.begin() + picked;
        const int wins = side == DiceSide::Under ? std::accumulate(timesRolled.begin(), middle, 0)
                                                 : std::accumulate(middle + 1, timesRolled.end(), 0);
        const int64_t reward = TimesTruncated(bet, multiplier);
        EXPECT_GT(reward, bet);
        // Four deviations of that many rolls, and the fraction of a gem that a reward loses.
        const double tolerance = 0.01 + 4 * std::sqrt(static_cast<double>(multiplier) / kRolls);
        EXPECT_NEAR(static_cast<double>(wins * reward) / (static_cast<double>(bet) * kRolls), 0.97, tolerance)
            << "board " << index << ", number " << picked;
      }
    }
  }
}

}  // namespace
}  // namespace gems
