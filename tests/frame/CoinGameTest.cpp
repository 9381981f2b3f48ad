/*
 * Plays whole rounds of a minimal coin game on a running app and checks what the player is paid,
 * shown and played. CoinMenu takes its outcome from public fields, so a test sets claim,
 * multiplier, isWin or isMute first, then calls Play and lets the clock run past the half second a
 * round takes. CoinGame supplies the screen and bets of 100 and 200; the tests answer the popup
 * that claim selects.
 */
#include "frame/GameMenuTest.h"
#include "frame/controls/ControlPanel.h"
#include "frame/popups/OutcomePicture.h"
#include "platform/data/Amounts.h"
#include "platform/tasks/Waits.h"

namespace gems {
namespace {

struct CoinModel {
  std::vector<int64_t> Bets;

  void Visit(auto& f) { f("bets", Bets); }
};

// The smallest game there can be: the coin falls as it is told, and nobody locks its play button.
class CoinMenu : public MainMenuOf<CoinModel, GameControlGroup, BaseMachine> {
 public:
  gems::MenuType claim = gems::MenuType::RewardCollect;
  float multiplier = 2;
  bool isWin = true, isMute = false;
  std::string heard;

  gems::MenuType ClaimMenuType() const override { return claim; }
  void SoundEnd(bool isGain) override {
    if (isMute) throw std::runtime_error("no such sound");
    heard += isGain ? "fanfare" : "sigh";
  }
  bool Play(bool isRewarded) override {
    // When the base turns the press down, no round may start, or PlayRound would finish and pay
    // once more for a press that was refused.
    if (!MainMenuOf::Play(isRewarded)) return false;
    PlayRound().Forget();
    return true;
  }

 private:
  Task<> PlayRound() {
    machine->SetReadyToUse(false);
    co_await Delay(0.5s, DestroyToken());
    const int64_t reward = TimesRounded(CurrentBet(), multiplier);
    // A loss is told as 0, but the next call still gets the full product together with isWin, so
    // that a lost round can say what was missed.
    TellEnd(isWin ? reward : 0);
    FinishAndGiveReward(reward, multiplier, isWin);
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
  // 1000 less one bet of 100: the second press took no stake, and the 200 won arrives only when it
  // is collected.
  EXPECT_EQ(Gems(), 900);
  EXPECT_FALSE(menu->IsGameRunning());
  Opened<RewardCollect>().OnCollectButtonClick();
  Wait(1);
  EXPECT_EQ(Gems(), 1100);
  EXPECT_TRUE(menu->Play(false));
}

TEST_F(CoinGame, ARoundSaysWhatItWas) {
  // A paid win of no more than the stake, 60 or 100 for 100, names the stake and plays nothing. A
  // free round has no stake, so the same 60 gets the fanfare.
  const struct {
    bool isFree, isWin;
    float multiplier;  // of a bet of 100
    const char *title, *amount, *heard;
  } kRounds[] = {{false, false, 0, "", "-100", "sigh"},
                 {false, false, 2.5f, "Missed 250", "-100", "sigh"},
                 {false, true, 0.6f, "You staked 100", "60", ""},
                 {false, true, 1, "You staked 100", "100", ""},
                 {false, true, 2.5f, "", "250", "fanfare"},
                 {true, true, 0.6f, "", "60", "fanfare"},
                 {true, false, 0, "", "0", "sigh"},
                 {true, false, 2.5f, "Missed 250", "0", "sigh"}};
  menu->claim = MenuType::Result;
  for (const auto& [isFree, isWin, multiplier, title, amount, heard] : kRounds) {
    menu->isWin = isWin;
    menu->multiplier = multiplier;
    menu->heard.clear();
    menu->Play(isFree);
    Wait(2);
    auto& result = Opened<ResultMenu>();
    EXPECT_EQ(result.picture->title->text(), title) << amount;
    EXPECT_EQ(result.picture->amount->text->text(), amount);
    EXPECT_EQ(menu->heard, heard) << amount;
    isWin ? result.OnCollectButtonClick() : result.OnRejectButtonClick();
    Wait(1);
  }
}

TEST_F(CoinGame, ARoundIsPaidEvenIfItsEndCannotBeTold) {
  menu->claim = MenuType::None;
  menu->isMute = true;
  const int64_t before = Gems();
  menu->Play(false);
  Wait(2);
  // 100 staked and 200 paid, although SoundEnd throws before the reward is given.
  EXPECT_EQ(Gems(), before + 100);
  EXPECT_TRUE(menu->Play(false));
}

TEST_F(CoinGame, AnotherBoardKeepsTheChosenBet) {
  menu->ControlGroup().betController->pagingController->SetIndex(1);
  menu->UpdateBoard();
  EXPECT_EQ(menu->CurrentBet(), 200);
}

}  // namespace
}  // namespace gems
