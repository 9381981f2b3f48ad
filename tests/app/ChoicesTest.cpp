/*
 * Opens one game after another, chooses the second board and the second risk, and compares what
 * the game would play with that entry of its model. A game that mixed up the two indices or stayed
 * with its first choice would show another lane, price or number of cells. The games share no
 * common way to ask for this, so each brings its own comparison.
 */
#include "app/PlayedApp.h"
#include "games/board/dravik/DravikMainMenu.h"
#include "games/board/ferunt/FeruntMenu.h"
#include "games/board/forge/ForgeMenu.h"
#include "games/board/glendor/GlendorMainMenu.h"
#include "games/board/mines/MineMenu.h"
#include "games/board/pollarn/PollarnMainMenu.h"
#include "games/drop/skarro/SkarroMainMenu.h"
#include "games/specialty/brennel/BrennelMenu.h"
#include "games/specialty/scratch/ScratchMenu.h"
#include "games/tables/thimbles/ThimbleMenu.h"

namespace gems {
namespace {

// The second risk on the second board.
template <typename Menu>
Menu& Choose() {
  auto& menu = *Scene::Get().Find<Menu>();
  // Indices count from 0. The choice alone is not enough: UpdateBoard has to follow, so that the
  // machine is set up for it.
  menu.ControlGroup().selectionController->ConfigureSelectedIndices(1, 1);
  menu.UpdateBoard();
  return menu;
}

struct ChoicesTest : PlayedApp {};

TEST_F(ChoicesTest, WhatIsChosenIsPlayed) {
  // More gems than the boards hold. GetMultiplier has to answer with the last price of the list,
  // which shows that it reads the right one.
  constexpr int kAllGems = 99;
  const struct {
    const char* edition;
    std::function<void()> compare;
  } kGames[] = {
      {"forge",
       [] {
         auto& game = Choose<ForgeMenu>();
         // The addresses are compared, not the contents: another lane with equal numbers would not
         // pass.
         EXPECT_EQ(&game.machine->NextLane(), &game.MachineModel().Roads[1].LaneAt(0, 1));
       }},
      {"glendor",
       [] {
         auto& game = Choose<GlendorMainMenu>();
         EXPECT_EQ(&game.machine->NextFloor(), &game.MachineModel().Towers[1].LaneAt(0, 1));
       }},
      {"dravik",
       [] {
         auto& game = Choose<DravikMainMenu>();
         EXPECT_EQ(&game.machine->NextLane(), &game.MachineModel().Roads[1].LaneAt(0, 1));
       }},
      {"pollarn",
       [] {
         auto& game = Choose<PollarnMainMenu>();
         const RoadModel& road = game.MachineModel().Roads[1];
         // Here the machine does not hand out the lane of the model itself, so the number of lanes
         // and the price of the next one are compared instead.
         EXPECT_EQ(game.machine->TotalLaneCount(), road.StepCount());
         EXPECT_EQ(game.machine->NextLane().Multiplier(), road.LaneAt(0, 1).Multiplier);
       }},
      {"thimbles",
       [] {
         auto& game = Choose<ThimbleMenu>();
         EXPECT_EQ(game.GetMultiplier(kAllGems), game.currentSegment().Boards[1].Risks[1].Multipliers.back());
       }},
      {"ferunt",
       [] {
         auto& game = Choose<FeruntMenu>();
         EXPECT_EQ(game.GetMultiplier(kAllGems),
                   game.currentSegment().Boards[1].Risks[1].ChanceModel.Multipliers.back());
       }},
      {"mines",
       [] {
         auto& game = Choose<MineMenu>();
         // In this model the risks come first and the boards lie within them, the other way round
         // than in the games above.
         EXPECT_EQ(game.GetMultiplier(1),
                   game.currentSegment().Risks[1].Boards[1].ChanceModel.Multipliers.front());
       }},
      {"skarro",
       [] {
         auto& game = Choose<SkarroMainMenu>();
         // The settings of the flight are read after the start of a round, so the round has to
         // begin first.
         game.Play(false);
         const FlightBoardModel& board = game.MachineModel().ModelsByRisk[1].Boards[1];
         EXPECT_EQ(game.machine->Config.EndMultiplier, board.MaxMultiplier);
         EXPECT_FLOAT_EQ(game.machine->Config.TotalFlyDuration.count(),
                         static_cast<float>(board.MaxFlightDurationMs) / 1000);
       }},
      {"brennel",
       [] {
         auto& game = Choose<BrennelMenu>();
         const std::vector<ShootPointModel>& points = game.currentSegment().Boards[1].Risks[1].ShootPoints;
         const auto isShown = [](const auto& point) { return point->node().active(); };
         EXPECT_EQ(std::ranges::count_if(game.machine->shootPoints, isShown), std::ssize(points));
         // The id of a point is also its place in the list of the machine.
         EXPECT_EQ(game.machine->shootPoints.at(points[0].Id)->Multiplier(), points[0].Multiplier);
       }},
      {"scratch",
       [this] {
         auto& game = Choose<ScratchMenu>();
         seat.Wait(2);  // until the other card has made room
         const ScratchCardModel& card = game.currentSegment().Risks[1].Cards[1];
         const auto cells = game.machine->card->gridLayoutGroup->node().GetAllInChildren<ScratchItem>(true);
         EXPECT_EQ(std::ranges::count_if(cells, [](const auto* cell) { return cell->node().active(); }),
                   card.ItemCount);
         // Cells that are not in use stay in the grid and are passed over. A visible one must show
         // one of the prizes of the card: the bet times a multiplier, cut to whole gems and
         // written as the game writes amounts.
         for (const ScratchItem* cell : cells) {
           EXPECT_TRUE(!cell->node().active() || std::ranges::any_of(card.Items, [&](const auto& item) {
             const int64_t pays = TimesTruncated(game.CurrentBet(), item.Multiplier);
             return cell->label->text() == FormatNumber(pays, "#,0", kAmountStyle);
           })) << cell->label->text();
         }
       }},
  };
  for (const auto& [edition, compare] : kGames) {
    SCOPED_TRACE(edition);
    Open(edition);
    compare();
    // The app has to be gone before the next one opens, since Choose searches whichever scene is
    // current.
    app.reset();
  }
}

}  // namespace
}  // namespace gems
