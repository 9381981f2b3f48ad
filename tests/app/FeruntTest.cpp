/*
 * Climbs a tower of windows, row by row, and checks the balance, what is in sight, and what
 * becomes of a round when the app is killed. Record builds a model whose chances put the bomb
 * behind a known number of rows, OpenTower starts the app with it, and Tap or Climb open windows
 * as a player would. The last test plays nothing: it computes from the built-in record what each
 * tower pays back, with and without second chances.
 */
#include <algorithm>
#include <map>
#include <utility>

#include "app/CellOdds.h"
#include "app/PlayedApp.h"
#include "games/board/ferunt/FeruntMenu.h"
#include "shell/config/GameConfigs.h"

namespace gems {
namespace {

using Result = ICell::Result;

// What a test may vary of the tower. The three windows in a row are fixed, both in Record and in
// the cell numbers that Tap computes.
struct Tower {
  int rows = 3, mines = 1;  // in each row of three windows
  int64_t bet = 20;
};
// Entry n of the probabilities is the chance of n gems before the bomb. The multipliers turn the
// usual stake of 20 into 30, 40 and 80. The rules follow a comma at the end of the object, so they
// must not be empty.
std::string Record(const std::string& winProbabilities, const std::string& rules, const Tower& tower = {}) {
  return R"({"distribution_sample_count": 1, "bets": [)" + std::to_string(tower.bet) +
         R"(], "segments": [{"boards": [{"column_count": 3, "row_count": )" + std::to_string(tower.rows) +
         R"(, "risks": [{"mine_count_by_row": )" + std::to_string(tower.mines) +
         R"(, "chance_model": {"multipliers": [1.5, 2, 4], "win_probabilities": )" + winProbabilities +
         "}}]}]}], " + rules + "}";
}
const std::string kBombAfterTwo = Record("[0, 0, 1]", R"("finish_show_chance": 0)");

struct FeruntTest : PlayedApp {
  // Points into the scene of the current app. It is null before OpenTower, which must be called
  // again after each kill.
  FeruntMenu* menu = nullptr;

  // The record is handed over before the wait for Play, so that the game finds it when it loads.
  // Clock and seed are fixed to make the runs alike.
  void OpenTower(const std::string& record) {
    app = std::make_unique<App>(TarvoApp::Ferunt,
                                Engine::Options{.dataFolder = folder, .utcNowMs = 1'767'225'600'000});
    Random::Default().Seed(1);
    ServiceSwitches::Get().remoteValues["ferunt_model"] = Json::Parse(record);
    seat.Until("Play", 10);
    // Until there are adverts.
    seat.Wait(10);
    // The tutorial need not come up again when the same folder is opened a second time.
    if (seat.Sees("CloseTutorial")) seat.Tap("CloseTutorial");
    seat.Wait(1);
    menu = app->engine.scene.Find<FeruntMenu>();
  }
  // Rows are counted from the bottom, and windows on the screen from the top.
  void Tap(int row) { seat.Tap("Cell#" + std::to_string(3 * (3 - row) + 1)); }
  // The middle of the window decides, so one that is cut off at its edge by less than half still
  // counts as seen.
  bool IsInSight(const Node& window) {
    const Node& view = menu->machine->scrollView->viewport();
    return view.LocalRect().Contains(window.RectIn(view).center());
  }
  void Climb(int rows) {
    for (int row = 1; row <= rows; ++row) {
      Tap(row);
      seat.Wait(1.5);
    }
  }
};

TEST_F(FeruntTest, AClimbPaysForItsRowsUntilTheBomb) {
  OpenTower(kBombAfterTwo);
  int64_t gems = Gems();
  // After the third row the bomb has gone off, so that the stake is lost. The expected balance is
  // carried from round to round.
  for (const auto& [rows, won] : {std::pair{1, 30}, {2, 40}, {3, 0}}) {
    // The second row is not open yet: this tap must neither start a round nor cost a stake.
    Tap(2);  // too high
    EXPECT_TRUE(seat.Sees("Play"));
    Climb(rows);  // the first window is paid as Play is
    if (won > 0) seat.Tap("Take " + std::to_string(won));
    Close(won > 0 ? "Collect" : "Continue");
    EXPECT_EQ(Gems(), gems += won - 20) << rows << " rows";
  }
}

TEST_F(FeruntTest, TheTopEndsTheClimb) {
  OpenTower(Record("[0, 0, 0, 1]", R"("finish_show_chance": 0)"));
  const int64_t gems = Gems();
  seat.Tap("Play");
  seat.Wait(0.5);
  Climb(2);
  Tap(3);
  seat.Wait(1.2);
  // CellsInRow counts from 0 and Tap from 1, so this is the third row, the top one.
  const float top = menu->machine->CellsInRow(2).front()->node().WorldCorners()[1].y;
  EXPECT_GT(menu->machine->climber->node().WorldCenter().y, top) << "it has jumped on into the turret";
  Close("Collect");
  EXPECT_EQ(Gems(), gems - 20 + 80);
}

// A tower of twelve rows is higher than the screen. Those above the third pay no more than that.
TEST_F(FeruntTest, TheOpenRowStaysInSight) {
  // The whole chance lies on entry 12, so no bomb can end the climb before the roof.
  OpenTower(Record("[0,0,0,0,0,0,0,0,0,0,0,0,1]", R"("finish_show_chance": 0)", {.rows = 12}));
  const int64_t gems = Gems();
  for (int row = 1; row <= 12; ++row) {
    // The open row changes with each click, so its first window has to be fetched anew.
    const Ref<Cell> window = menu->machine->PlayableCells().front();
    EXPECT_EQ(window->cellState.state(), Cell::State::Hidden) << "row " << row << " looks closed";
    EXPECT_TRUE(IsInSight(window->node())) << "row " << row;
    window->button->onClick();
    seat.Wait(1);
  }
  Close("Collect");
  EXPECT_EQ(Gems(), gems - 20 + 80);
}

TEST_F(FeruntTest, TheTreasureIsInSightFromTheStart) {
  OpenTower(Record("[0, 1]", R"("finish_show_chance": 0)", {.rows = 10}));
  const Node& view = menu->machine->scrollView->viewport();
  EXPECT_TRUE(view.LocalRect().Contains(menu->machine->turret->RectIn(view).max));
}

TEST_F(FeruntTest, TheTowerFollowsTheSizeOfTheWindow) {
  OpenTower(Record("[0,0,0,0,0,0,0,0,0,0,1]", R"("finish_show_chance": 0)", {.rows = 10}));
  const GridLayout& rows = *menu->machine->grid;
  // The height at the size with which the app opens. It must grow on a taller screen and return to
  // exactly this value afterwards.
  const float height = rows.cellSize.y;
  seat.Resize(1080, 2400);
  seat.Wait(0.1);
  EXPECT_GT(rows.cellSize.y, height);
  seat.Resize(1080, 1920);
  seat.Wait(0.1);
  EXPECT_EQ(rows.cellSize.y, height) << "the roof is behind the top bar";

  seat.Resize(1080, 2400);
  // Nine rows are climbed on the tall screen, which leaves the tenth open when the window becomes
  // low and wide.
  for (int row = 1; row < 10; ++row) {
    menu->machine->PlayableCells().front()->button->onClick();
    seat.Wait(1);
  }
  seat.Resize(1600, 1200);
  seat.Wait(0.5);
  EXPECT_TRUE(IsInSight(menu->machine->PlayableCells().front()->node())) << "the tenth row";
}

TEST_F(FeruntTest, AKillSavesNobodyFromABomb) {
  OpenTower(kBombAfterTwo);
  int64_t gems = Gems();
  // The rows that were seen, and what the round brings once one more window is tapped. That last
  // tap counts although the app dies at once: with two rows seen it hits the bomb, and nothing is
  // won.
  for (const auto& [seen, won] : {std::pair{0, 30}, {1, 40}, {2, 0}}) {
    Climb(seen);
    Tap(seen + 1);  // and nobody has seen what is in it
    Kill();
    OpenTower(kBombAfterTwo);
    EXPECT_EQ(Gems(), gems += won - 20) << "after " << seen << " rows";
  }
}

TEST_F(FeruntTest, WhoCannotPayOpensNothing) {
  OpenTower(Record("[0, 0, 1]", R"("finish_show_chance": 0)", {.bet = 1'000'000'000}));
  const int64_t gems = Gems();
  // This tap would both start the round and open a window, if the stake could be paid.
  Tap(1);
  seat.Wait(2);
  EXPECT_EQ(menu->machine->GemReveals(), 0);
  EXPECT_EQ(Gems(), gems);
}

// The climber tries another window of the same row, which has one bomb less.
TEST_F(FeruntTest, AVideoSavesTheClimb) {
  // The bomb lies behind the very first window, whichever is taken. A chance above 1 makes the
  // offer of a second try certain.
  OpenTower(Record("[1]", R"("finish_show_chance": 1.1)"));
  const int64_t gems = Gems();
  Tap(1);
  Close("Watch a video");
  seat.Wait(5);
  EXPECT_EQ(menu->machine->GemReveals(), 0);
  // The one bomb of this row has gone off, so both windows that remain must hold gems.
  for (const auto& window : menu->machine->PlayableCells()) EXPECT_EQ(window->CellResult(), Result::Gem);
  // The lowest row has the cells 6 to 8, and Tap(1) took number 7.
  seat.Tap("Cell#8");
  seat.Wait(1.5);
  seat.Tap("Take 30");
  Close("Collect");
  EXPECT_EQ(Gems(), gems - 20 + 30);
}

TEST_F(FeruntTest, EveryRowHasItsBombs) {
  for (const char* decision : {"0", "1"}) {
    OpenTower(Record("[0, 1]", R"("finish_show_chance": 0, "decision_type": )" + std::string(decision),
                     {.mines = 2}));
    seat.Tap("Play");
    seat.Wait(0.5);
    Tap(1);
    seat.Wait(0.6);
    // Taking the prize after one row uncovers the whole tower. The rows above were not played, yet
    // they must show their two bombs as well.
    menu->OnPayoutButtonClick();
    seat.Wait(0.5);
    for (int row = 0; row < 3; ++row) {
      int bombs = 0;
      for (const auto& window : menu->machine->CellsInRow(row)) {
        EXPECT_TRUE(window->IsRevealed());
        bombs += window->CellResult() == Result::Bomb;
      }
      EXPECT_EQ(bombs, 2) << "decision " << decision << ", row " << row;
    }
    Kill();
  }
}

// What a stake brings to who takes every second chance, and stops when that is best: it opens another window of
// the same row.
double BestPlay(const FeruntBoardModel& tower, const FeruntRiskModel& risk, double offered, int rows = 0,
                int exploded = 0) {
  // At the top there is no choice left, and the last price is paid.
  if (rows == tower.RowCount) return risk.ChanceModel.Multipliers.back();
  // The chance that the next window holds a gem, when the bombs that went off are out of the row.
  // With three windows and one bomb it is 2/3 at first and 2/2 after the explosion.
  const double safe =
      static_cast<double>(tower.ColumnCount - risk.MineCountByRow) / (tower.ColumnCount - exploded);
  double goOn = safe * BestPlay(tower, risk, offered, rows + 1);
  // A second chance stays in the same row with one bomb less. The condition also ends the
  // recursion, for once all bombs of the row are gone the chance is 1.
  if (safe < 1) goOn += (1 - safe) * offered * BestPlay(tower, risk, offered, rows, exploded + 1);
  // The player takes the better of stopping and going on. Before the first row there is nothing to
  // take, so stopping counts as 0.
  return std::max<double>(rows == 0 ? 0 : risk.ChanceModel.Multipliers[static_cast<size_t>(rows) - 1], goOn);
}

// Of the built-in record: however high the tower, however many bombs, and wherever the player stops.
TEST(FeruntOddsTest, EveryChoicePaysBackTheSame) {
  Engine engine{{}};
  Random::Default().Seed(7);
  const auto model = FromJson<FeruntModel>(engine.resources.Read("config/ferunt/ferunt_model.json"));
  std::map<int, float> highest;  // prices so far, by the bombs in each row
  for (const FeruntBoardModel& tower : model.Segments.front().Boards) {
    for (const FeruntRiskModel& risk : tower.Risks) {
      SCOPED_TRACE(testing::Message()
                   << risk.MineCountByRow << " bombs in each of " << tower.RowCount << " rows");
      // Both lengths must be right before BestPlay and ExpectPaidBack use them as bounds for their
      // indices.
      ASSERT_EQ(std::ssize(risk.ChanceModel.Multipliers), tower.RowCount);
      ASSERT_EQ(std::ssize(risk.ChanceModel.WinProbabilities), tower.RowCount + 1);
      ExpectPaidBack(0.957, risk.ChanceModel, tower.ColumnCount - risk.MineCountByRow,
                     tower.RowCount * tower.ColumnCount, model.DistributionSampleCount, model.Bets.back());
      EXPECT_LT(BestPlay(tower, risk, model.FinishShowChance), 1.5) << "videos print gems";
      const float top = risk.ChanceModel.Multipliers.back();
      // The exchange stores the new price and returns that of the tower before, which is 0 for the
      // first one. This relies on the record listing its towers from low to high.
      EXPECT_GT(top, std::exchange(highest[risk.MineCountByRow], top)) << "a lower tower pays more";
    }
  }
}

}  // namespace
}  // namespace gems
