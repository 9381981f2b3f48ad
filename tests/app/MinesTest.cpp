#include <algorithm>

#include "app/CellOdds.h"
#include "app/PlayedApp.h"
#include "foundation/events/FeatureEvents.h"
#include "games/board/mines/MineMenu.h"
#include "shell/config/GameConfigs.h"
#include "ui/menus/MenuManager.h"

namespace gems {
namespace {

using Result = ICell::Result;

// Four cells with one mine, at a stake of 20. One gem or two pay 30, all three pay 80.
std::string Record(const std::string& winProbabilities, const std::string& rules, int requiredKeys = 0) {
  return R"({"distribution_sample_count": 1, "bets": [20], "segments": [{"risks": [{"cell_count": 4, "boards": [
      {"mine_count": 1, "required_keys": )" +
         std::to_string(requiredKeys) +
         R"(, "chance_model": {"multipliers": [1.5, 0, 4], "win_probabilities": )" + winProbabilities +
         "}}]}]}]," + rules + "}";
}
const std::string kBombAfterTwo = Record("[0, 0, 1]", R"("finish_show_chance": 0)");

struct MinesTest : PlayedApp {
  MineMenu* menu = nullptr;

  void OpenMines(const std::string& record) {
    app = std::make_unique<App>(TarvoApp::Mines,
                                Engine::Options{.dataFolder = folder, .utcNowMs = 1'767'225'600'000});
    Random::Default().Seed(1);
    ServiceSwitches::Get().remoteValues["mine_model_v2"] = Json::Parse(record);
    seat.Until("Play", 10);
    // Until there are adverts.
    seat.Wait(10);
    menu = app->engine.scene.Find<MineMenu>();
  }
  void Play() {
    seat.Tap("Play");
    seat.Wait(4);
  }
  void Tap(int cell) { seat.Tap("Cell#" + std::to_string(cell)); }
  void Open(int cells) {
    for (int cell = 1; cell <= cells; ++cell) {
      Tap(cell);
      seat.Wait(2.5);
    }
  }
};

TEST_F(MinesTest, ABoardPaysForItsGemsUntilTheBomb) {
  OpenMines(kBombAfterTwo);
  Open(1);
  EXPECT_TRUE(seat.Sees("Play")) << "a cell opened before anybody had paid";

  int64_t gems = Gems();
  for (const auto& [cells, won] : {std::pair{1, 30}, {2, 30}, {3, 0}}) {
    Play();
    const MineGameControlGroup& panel = menu->ControlGroup();
    EXPECT_LT(panel.mineCountText->node().WorldCorners()[1].y,
              panel.betController->node().WorldCorners()[0].y)
        << "counters lie over the bet, since there is nothing to choose";
    Open(cells);
    if (won > 0) {
      Open(1);  // there is nothing more in it
      for (int press = 0; press < 2; ++press) seat.Tap("Take 30");
    }
    Close(won > 0 ? "Collect" : "Continue");
    EXPECT_EQ(Gems(), gems += won - 20) << cells << " cells";
  }
}

TEST_F(MinesTest, AKillSavesNobodyFromABomb) {
  OpenMines(kBombAfterTwo);
  int64_t gems = Gems();
  for (const auto& [seen, won] : {std::pair{0, 30}, {1, 30}, {2, 0}}) {
    Play();
    Open(seen);
    Tap(seen + 1);  // and nobody has seen what is in it
    EXPECT_THROW(seat.Tap(seen == 0 ? "Take 0" : "Take 30"), SeatError) << "it is too late to take";
    Kill();
    OpenMines(kBombAfterTwo);
    EXPECT_EQ(Gems(), gems += won - 20) << "after " << seen << " cells";
  }
}

TEST_F(MinesTest, AVideoSavesTheLastMine) {
  OpenMines(Record("[1]", R"("finish_show_chance": 1.1)"));
  const int64_t gems = Gems();
  Play();
  Open(1);
  Close("Watch a video");
  Close("Collect");
  EXPECT_EQ(Gems(), gems - 20 + 80);
}

// By chance there is none: the last gems have the keys that are missing.
TEST_F(MinesTest, TheChestOpensBeforeTheBoardGoesOn) {
  OpenMines(Record("[0, 0, 0, 1]", R"("finish_show_chance": 0)", 2));
  const int64_t gems = Gems();
  Play();
  Open(3);
  seat.Until("Lucky chest", 5);
  seat.Wait(5);
  EXPECT_FALSE(seat.Sees("Collect"));
  MenuManager::Service().GetMenu(MenuType::LuckyChest)->ReturnPreviousMenu();
  Close("Collect");
  EXPECT_EQ(Gems(), gems - 20 + 80);

  Play();
  Open(2);
  Tap(3);
  seat.Wait(1.6);
  Raise(LuckyChestEvent{});  // the player has opened it while the last keys still flew
  Close("Collect");
}

// Three keys and three gems: each has one.
TEST_F(MinesTest, TheKeysGoWithTheBoard) {
  OpenMines(Record("[0, 0, 0, 1]", R"("finish_show_chance": 0)", 3));
  Play();
  Open(1);
  EXPECT_TRUE(seat.Sees("1/3"));
  seat.Tap("Take 30");
  Close("Collect");
  EXPECT_TRUE(seat.Sees("0/3")) << "the next board has its own";
}

// The third gem would only risk what the second one brought.
TEST_F(MinesTest, TheHighestPriceWinsTheBoard) {
  std::string record = Record("[0, 0, 1]", R"("finish_show_chance": 0)");
  record.replace(record.find("1.5, 0, 4"), 9, "1.5, 4, 4");
  OpenMines(record);
  const int64_t gems = Gems();
  Play();
  Open(2);
  Close("Collect");
  EXPECT_EQ(Gems(), gems - 20 + 80);
}

// Whatever lies under the cells by chance, the whole board is shown in the end.
TEST_F(MinesTest, EveryBoardHasItsMines) {
  for (const char* decision : {"0", "1"}) {
    OpenMines(Record("[0, 1]", R"("finish_show_chance": 0, "decision_type": )" + std::string(decision)));
    Play();
    Tap(1);
    seat.Wait(1);
    menu->OnPayoutButtonClick();
    seat.Wait(1);
    int mines = 0;
    for (const auto* cell : menu->machine->node().GetAllInChildren<Cell>()) {
      EXPECT_TRUE(cell->IsRevealed());
      mines += cell->CellResult() == Result::Bomb;
    }
    EXPECT_EQ(mines, 1) << "decision " << decision;
    Kill();
  }
}

// What a stake brings to who takes every second chance, and stops when that is best: it traps the mine, and the
// last trapped one opens the rest of the board.
double BestPlay(const MineBoard& board, int cells, double offered, int gems = 0, int trapped = 0) {
  const std::vector<float>& multipliers = board.ChanceModel.Multipliers;
  const int all = cells - board.MineCount;
  if (gems == all || trapped == board.MineCount) return multipliers.back();
  const double found = static_cast<double>(all - gems) / (cells - gems - trapped);
  const double goOn = found * BestPlay(board, cells, offered, gems + 1, trapped) +
                      (1 - found) * offered * BestPlay(board, cells, offered, gems, trapped + 1);
  return std::max<double>(gems == 0 ? 0 : multipliers[static_cast<size_t>(gems) - 1], goOn);
}

// Of the built-in record: however large the board, however many mines, and whenever the player stops.
TEST(MineOddsTest, EveryChoicePaysBackTheSame) {
  Engine engine{{}};
  Random::Default().Seed(7);
  const auto model = FromJson<MineModel>(engine.resources.Read("config/mines/mine_model_v2.json"));
  for (const MineRiskModel& risk : model.Segments.front().Risks) {
    for (const MineBoard& board : risk.Boards) {
      SCOPED_TRACE(testing::Message() << board.MineCount << " mines on " << risk.CellCount << " cells");
      ASSERT_EQ(std::ssize(board.ChanceModel.WinProbabilities), risk.CellCount - board.MineCount + 1);
      ExpectPaidBack(0.957, board.ChanceModel, risk.CellCount - board.MineCount, risk.CellCount,
                     model.DistributionSampleCount, model.Bets.back());
      EXPECT_LT(BestPlay(board, risk.CellCount, model.FinishShowChance), 1.5) << "videos print gems";
    }
  }
}

// A cell less makes the gems that are left more likely, and those that fill the board are certain.
TEST(RevealDrawsTest, BombsThatAreGoneRaiseTheChance) {
  Engine engine{{}};
  Random::Default().Seed(7);
  RevealDraws draws({.probabilities = {0.7f, 0.3f}, .gemCount = 1, .cellCount = 3, .sampleCount = 100});
  constexpr int kDraws = 20'000;
  for (const auto& [exploded, chance] : {std::pair{0, 0.3}, {1, 0.45}, {2, 1.0}}) {
    int found = 0;
    for (int i = 0; i < kDraws; ++i) found += draws.GetAllowedReveals(exploded);
    EXPECT_NEAR(static_cast<double>(found) / kDraws, chance, 0.016) << exploded << " bombs gone";
  }
}

}  // namespace
}  // namespace gems
