#include "frame/GameMenuTest.h"
#include "frame/controls/ControlPanel.h"
#include "platform/tasks/Waits.h"

namespace gems {
namespace {

struct CoinModel {
  std::vector<int64_t> Bets;

  void Visit(auto& f) { f("bets", Bets); }
};

// The smallest game there can be: the coin always wins, and nobody locks its play button.
class CoinMenu : public MainMenuOf<CoinModel, GameControlGroup, BaseMachine> {
 public:
  bool Play(bool isRewarded) override {
    if (!MainMenuOf::Play(isRewarded)) return false;
    PlayRound().Forget();
    return true;
  }

 private:
  Task<> PlayRound() {
    machine->SetReadyToUse(false);
    co_await Delay(0.5s, DestroyToken());
    FinishAndGiveReward(2 * CurrentBet(), 2, true);
    machine->SetReadyToUse(true);
  }
};

struct CoinGame : GameMenuTest<CoinMenu, CoinModel> {
  CoinGame()
      : GameMenuTest(
            [](Node& screen) {
              auto& menu = screen.Add<CoinMenu>();
              menu.machine = screen.Add<BaseMachine>();
              menu.machine->SetReadyToUse(true);
              auto& panel = ControlPanel<GameControlGroup>(menu);
              BetRow(panel);
            },
            R"({"bets": [100, 200]})") {}
};

TEST_F(CoinGame, ASecondPressBeginsNoRoundBehindTheResultOfTheFirst) {
  menu->Play(false);
  Wait(0.2);
  menu->Play(false);
  Wait(2);
  EXPECT_EQ(Gems(), 900);
  EXPECT_FALSE(menu->IsGameRunning());
  Opened<RewardCollect>().OnCollectButtonClick();
  Wait(1);
  EXPECT_EQ(Gems(), 1100);
  EXPECT_TRUE(menu->Play(false));
}

TEST_F(CoinGame, AnotherBoardKeepsTheChosenBet) {
  menu->ControlGroup().betController->pagingController->SetIndex(1);
  menu->UpdateBoard();
  EXPECT_EQ(menu->CurrentBet(), 200);
}

}  // namespace
}  // namespace gems
