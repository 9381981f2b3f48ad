#include "app/PlayedApp.h"
#include "foundation/events/PlayEvents.h"
#include "foundation/events/PlinkoEvents.h"
#include "games/drop/plinko/PlinkoMainMenu.h"
#include "shell/config/SlotModel.h"

namespace gems {
namespace {

struct PlinkoTest : PlayedApp {
  // At high risk.
  void OpenWithBoard() {
    Open("plinko");
    seat.Wait(2);  // the pegs come one by one
    auto& menu = *app->engine.scene.Find<PlinkoMainMenu>();
    menu.ControlGroup().selectionController->ConfigureSelectedIndices(2, 0);
    menu.ChangeRiskIndex();
  }
  void DropChips(int count) {
    auto& menu = *app->engine.scene.Find<PlinkoMainMenu>();
    for (int i = 0; i < count; ++i) menu.OnPlayButtonClick();
    app->engine.Frame(1.0 / 60);
  }
};

// Two players with the same draws ahead of them. One is cut off while his chips fall: he loses nothing, and
// what he has seen doesn't come again.
TEST_F(PlinkoTest, ChipsInTheAirSurviveAKill) {
  OpenWithBoard();
  DropChips(1);
  seat.Wait(6);
  Kill();
  const std::string other = TestFolder("other_player");
  std::filesystem::copy(folder, other, std::filesystem::copy_options::recursive);

  std::vector<int64_t> balances[2];
  for (const bool isKilled : {false, true}) {
    if (isKilled) folder = other;
    OpenWithBoard();
    for (int round = 0; round < 3; ++round) {
      DropChips(5);
      if (isKilled) {
        Kill();
        OpenWithBoard();
      }
      seat.Wait(6);
      balances[isKilled].push_back(Gems());
    }
    Kill();
  }
  EXPECT_EQ(balances[0], balances[1]);
}

// Nothing of it can be used until the boost ends, however many chips fall meanwhile.
TEST_F(PlinkoTest, WhatABoostBlocksStaysDarkBetweenTheChips) {
  OpenWithBoard();
  const auto& lobby = *app->engine.scene.root().Descendant("LobbyColumn")->Get<CanvasGroup>();
  Raise(ShieldEarnedEvent{});
  seat.Wait(8);
  EXPECT_LT(lobby.alpha, 0.5f);
  DropChips(1);
  for (int i = 0; i < 30; ++i) {
    seat.Wait(0.2);
    EXPECT_LT(lobby.alpha, 0.5f) << i;
  }
}

// The square board is as wide at the top, where others leave room for the buttons. Plinko gets one from afar.
TEST_F(PlinkoTest, SquareBoardsGrowOnLongPhonesWithoutCoveringButtons) {
  std::ifstream file("resources/config/plinko_model_v3.json");
  Json::Object record = *Json::Parse(std::string(std::istreambuf_iterator(file), {})).AsObject();
  record.push_back({"shape", 1});
  std::ofstream(folder + "/remote.json") << Json(Json::Object{{"plinko_model_v3", record}}).Text();

  const ShakeModel tremor{.IsActive = true, .Duration = 0.05f, .Strength = 10};
  for (const char* edition : {"ovrin", "plinko"}) {
    Open(edition);
    seat.Wait(3);
    const Node& screen = *app->engine.scene.root().Descendant("Main");
    const auto board = [&] { return screen.Descendant("Pegs")->RectIn(screen); };
    const float usualWidth = board().size().x;
    for (const auto& [height, growth] :
         {std::pair{1920, 1.0f}, {2160, 1.05f}, {2400, 1.34f}, {2640, 1.34f}, {1920, 1.0f}}) {
      Raise(ShakeRequestEvent{tremor});  // must not bring back the place that the board had before
      seat.Resize(1080, height);
      seat.Wait(0.1);
      EXPECT_GE(board().size().x, growth * usualWidth - 0.1f) << height;
      for (const char* column : {"LobbyColumn", "BoostColumn", "WinHistory"}) {
        for (const Node* button : screen.Child(column)->children()) {
          EXPECT_FALSE(button->RectIn(screen).Overlaps(board()))
              << edition << " " << height << " " << button->name;
        }
      }
    }
    Kill();
  }
}

}  // namespace
}  // namespace gems
