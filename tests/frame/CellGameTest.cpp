/*
 * Plays whole rounds of a cell game on a board whose results the test dictates. Board draws one
 * cell again and again and reports clicks, draws and reveals to the menu; BoardMenu turns the
 * number of gems into a multiplier. CellGame presses the buttons, closes the result and compares
 * the balance, which starts at 1000. Many tests kill the app at some point in a round and check
 * what has been kept.
 */
#include "foundation/events/EconomyEvents.h"
#include "frame/GameMenuTest.h"
#include "frame/controls/ControlPanel.h"
#include "frame/menu/BaseCellGameMenu.h"
#include "frame/popups/OutcomePicture.h"
#include "platform/tasks/Waits.h"

namespace gems {
namespace {

using Result = ICell::Result;

struct BoardModel : PlayCountSegmentedModelContainer<PlayCountSegmentedModel> {
  std::vector<int64_t> Bets;
  float FinishShowChance = 0;
  float IdleDelaySeconds = 0;
  // Not visited below, so the rules can't change it. The type is qualified because the member has
  // the same name.
  gems::DecisionType DecisionType = DecisionType::Deterministic;

  void Visit(auto& f) {
    PlayCountSegmentedModelContainer::Visit(f);
    f("bets", Bets);
    f("finish_show_chance", FinishShowChance);
    f("idle_delay_seconds", IdleDelaySeconds);
  }
};

struct BoardCell : ICell {
  Result result = Result::None;
  Result CellResult() const override { return result; }
  void SetResult(Result value) override { result = value; }
};

// One cell, which is opened again and again and holds what the test says.
class Board : public BaseCellMachine {
 public:
  Ref<BoardCell> cell;
  bool isUsable = true;
  int shakes = 0;

  // Ready means that no round is open: StartNewGame clears it and CompleteGame sets it again.
  void Setup(const BoardModel&, const Ref<HitController>&, int, int, int) { SetReadyToUse(true); }
  // Does nothing while a cell is turning or the board is closed. The reveal runs on by itself, so
  // a test can go on before it has ended.
  void Open(Result result) {
    if (isUsable) Reveal(result).Forget();
  }

  Task<> StartNewGame() override {
    SetReadyToUse(false);
    _gems = 0;
    _isLost = false;
    isUsable = true;
    co_return;
  }
  Task<> ContinueGame(Result result) override {
    // Only a plain bomb ends the round. After any other result, a shielded bomb included, the cell
    // can be opened again.
    _isLost = result == Result::Bomb;
    isUsable = !_isLost;
    if (_isLost) co_await CompleteGame();
  }
  Task<> CompleteGame() override {
    // A call after the round has been closed must not announce it again.
    if (IsReadyToUse()) co_return;
    co_await Delay(0.3s, DestroyToken());
    // Raised before the board becomes ready, so listeners still find the round open.
    Raise(MineBoardCompletedEvent{.IsWon = !_isLost, .RevealCount = _gems});
    SetReadyToUse(true);
  }
  int GemReveals() const override { return _gems; }
  int RemainingGems() const override { return 9 - _gems; }
  void UpdateResultStrategy(DecisionType) override {}
  void ConfigureCellInteractable(bool isInteractable) override { isUsable = isInteractable; }
  void VibratePlayableCells() override { ++shakes; }

 private:
  Task<> Reveal(Result result) {
    // The click is reported first, and only then is it checked whether a round is open; without
    // one, nothing is drawn.
    onCellClicked(*cell);
    if (IsReadyToUse()) co_return;
    isUsable = false;
    cell->result = result;
    // Counted and reported as drawn before the delay, reported as revealed after it. A kill within
    // these 0.2 seconds therefore finds a result that is decided but not yet seen.
    if (result == Result::Gem) ++_gems;
    onCellDrawn(*cell);
    co_await Delay(0.2s, DestroyToken());
    onCellRevealed(*cell);
  }

  int _gems = 0;
  bool _isLost = false;
};

// Each gem adds a half to the multiplier; without one there is none.
class BoardMenu : public CellGameMenuOf<BoardModel, PlayCountSegmentedModel, Board> {
 public:
  float GetMultiplier(int revealCount) override {
    // One gem gives 1.5, two give 2 and three give 2.5.
    return revealCount == 0 ? 0 : 1 + 0.5f * static_cast<float>(revealCount);
  }
  void OnPostCompletion(bool) override {}
  gems::MenuType ClaimMenuType() const override { return gems::MenuType::Result; }
};

void BuildBoard(Node& screen) {
  auto& menu = screen.Add<BoardMenu>();
  menu.machine = screen.AddChild("Board").Add<Board>();
  menu.machine->cell = menu.machine->node().Add<BoardCell>();
  auto& panel = ControlPanel<MineGameControlGroup>(menu);
  BetRow(panel);
  PlayButton(panel);
  TakeButton(panel).onClick.Add(menu, &BoardMenu::OnPayoutButtonClick);
  KeepBetReadable(panel);
}

struct CellGame : GameMenuTest<BoardMenu, BoardModel> {
  // The extra rules go in before the closing brace, so they have to begin with a comma.
  explicit CellGame(std::string rules = "")
      : GameMenuTest(BuildBoard, R"({"bets": [5, 100, 1000], "segments": [{}])" + rules + "}") {}

  void PickBet(int index) { menu->ControlGroup().betController->pagingController->SetIndex(index); }
  void Play() { menu->ControlGroup().playButton->Click(); }
  void Take() { menu->ControlGroup().payoutButton->Click(); }
  void Open(std::initializer_list<Result> results) {
    for (const Result result : results) {
      menu->machine->Open(result);
      // Longer than the 0.2 seconds of a reveal, so the menu has answered before the next cell is
      // opened.
      Wait(0.25);
    }
  }
  void CloseResult() {
    Wait(1);
    auto& result = Opened<ResultMenu>();
    // Which button is shown depends on the result, so the helper serves wins and losses alike.
    result.collectButton->node().active() ? result.OnCollectButtonClick() : result.OnRejectButtonClick();
    Wait(1);
  }
};

TEST_F(CellGame, PaysWhatTheBoardIsWorth) {
  // The bet is 5. One gem makes 7.5, paid as 8, but three make 12.5, paid as 12: halves go to the
  // even number. A shielded bomb neither adds to the multiplier nor takes the win.
  const struct {
    std::vector<Result> cells;
    int64_t won;
  } kCases[] = {
      {{Result::Gem}, 8},                             // 7.5
      {{Result::Gem, Result::Gem, Result::Gem}, 12},  // 12.5
      {{Result::Gem, Result::ShieldedBomb}, 8},
      {{Result::Gem, Result::Gem, Result::Bomb}, 0},
      {{Result::Bomb}, 0},
  };
  int64_t gems = 1000;
  for (const auto& [cells, won] : kCases) {
    Play();
    Take();  // there is nothing yet
    EXPECT_TRUE(menu->IsBoardOpen());
    for (const Result cell : cells) Open({cell});
    // Taking must pay once. After a bomb it must pay nothing, and neither the late bomb nor the
    // second attempt may change the result.
    Take();
    menu->machine->Open(Result::Bomb);  // too late
    Take();
    CloseResult();
    gems += won - 5;
    EXPECT_EQ(Gems(), gems) << cells.size() << " cells";
    EXPECT_FALSE(menu->IsGameRunning());
  }
}

TEST_F(CellGame, ALossHasAMinusOnlyWhereItWasPaid) {
  const struct {
    std::function<void()> play;
    std::vector<Result> cells;
    const char* shown;
  } kCases[] = {{[this] { Play(); }, {Result::Bomb}, "-5"},
                {[this] { Play(); }, {Result::Gem, Result::Gem, Result::Bomb}, "-5"},
                {[] { Raise(RewardedPlayEarnedEvent{.BetAmount = 300}); }, {Result::Bomb}, "0"}};
  for (const auto& [play, cells, shown] : kCases) {
    // The rewarded play opens the board by itself and costs no gems, so its loss is shown as 0
    // instead of the bet.
    play();
    for (const Result cell : cells) Open({cell});
    Wait(1);
    EXPECT_EQ(Opened<ResultMenu>().picture->amount->text->text(), shown);
    CloseResult();
  }
}

TEST_F(CellGame, AnOpenBoardKeepsItsStake) {
  PickBet(1);
  Play();
  // Picked during the round, so it counts only from the next one: this round pays 100 times 1.5,
  // and 1000 - 100 + 150 is 1050.
  PickBet(0);
  Open({Result::Gem});
  EXPECT_EQ(menu->CurrentBet(), 100);
  Take();
  CloseResult();
  EXPECT_EQ(Gems(), 1050);
  EXPECT_EQ(menu->CurrentBet(), 5);
}

// The player has 1000 gems all the time, and a bet of 1000 chosen.
TEST_F(CellGame, AFreePlayIsKeptUntilSomethingIsDrawn) {
  const auto& bets = static_cast<BetController&>(*menu->ControlGroup().betController);
  PickBet(2);
  // While offline the earned play doesn't open the board at once, so it stays pending and can be
  // carried over a restart.
  ServiceSwitches::Get().offline = true;
  Raise(RewardedPlayEarnedEvent{.BetAmount = 300});
  EXPECT_FALSE(menu->IsBoardOpen());
  EXPECT_EQ(bets.betText->text(), "300");
  EXPECT_FALSE(bets.prevBetButton->interactable);
  KillAndRestart();

  Play();
  ASSERT_TRUE(menu->IsBoardOpen());
  // The board was open but no cell drawn, so the free play must come back as a free play and not
  // as 300 gems.
  KillAndRestart();
  EXPECT_EQ(Gems(), 1000) << "a free play was turned into gems";

  Play();
  Open({Result::Gem});
  EXPECT_TRUE(LookOf(*menu->ControlGroup().payoutButton).label->text().ends_with(">450"));
  // Now a gem has been drawn: the restart pays 300 times 1.5, which uses the play up. The next
  // round costs the ordinary 5 gems, since the bet picked at the start is forgotten.
  KillAndRestart();
  EXPECT_EQ(Gems(), 1450);

  Play();
  EXPECT_EQ(Gems(), 1445) << "it was played again";
}

TEST_F(CellGame, AFreePlayThatIsLostIsOver) {
  Raise(RewardedPlayEarnedEvent{.BetAmount = 300});
  // The restart follows with no wait, so the draw alone must use up the free play.
  menu->machine->Open(Result::Bomb);
  KillAndRestart();
  EXPECT_EQ(menu->CurrentBet(), 5);
  EXPECT_EQ(Gems(), 1000);
}

// Its video was asked for before the player pressed Play, and took a while to load.
TEST_F(CellGame, AFreePlayThatComesInARoundWaitsForTheNextOne) {
  const Text& shown = *static_cast<BetController&>(*menu->ControlGroup().betController).betText;
  Play();
  Raise(RewardedPlayEarnedEvent{.BetAmount = 300});
  Open({Result::Gem});
  EXPECT_EQ(menu->CurrentBet(), 5);
  EXPECT_EQ(shown.text(), "5");
  Take();
  CloseResult();
  EXPECT_EQ(menu->CurrentBet(), 300);
  EXPECT_EQ(shown.text(), "300");
}

TEST_F(CellGame, GemsFromElsewhereLeaveAnOpenBoardAlone) {
  PickBet(2);
  Play();
  // The bet took the whole balance. An open board is paid already, so new gems must not lead to a
  // check that locks it.
  ASSERT_EQ(Gems(), 0);
  Raise(GemPurchasedEvent{.Items = {{ProductType::Gem, 20}}, .Place = EconomyPlace::LuckyChest});
  EXPECT_TRUE(menu->machine->isUsable);
  Open({Result::Bomb});
  CloseResult();
  // Two purchases of 20 can't cover another 1000, so with no round open the same event now locks
  // the cells.
  Raise(GemPurchasedEvent{.Items = {{ProductType::Gem, 20}}, .Place = EconomyPlace::LuckyChest});
  EXPECT_FALSE(menu->machine->isUsable) << "the next board can't be paid";
}

TEST_F(CellGame, AKilledBoardPaysWhatWasDecided) {
  // What counts is the draw, not the reveal: an unseen gem pays like a seen one, and an unseen
  // bomb loses all. With nothing opened the stake of 100 comes back. Two gems pay 200 even though
  // the result was not collected.
  const struct {
    const char* what;
    std::function<void()> play;
    int64_t paid;
  } kCases[] = {
      {"nothing opened", [] {}, 100},
      {"a gem", [this] { Open({Result::Gem}); }, 150},
      {"a gem that nobody has seen", [this] { menu->machine->Open(Result::Gem); }, 150},
      {"a bomb that nobody has seen", [this] { Open({Result::Gem}), menu->machine->Open(Result::Bomb); }, 0},
      {"taken and not collected",
       [this] {
         Open({Result::Gem, Result::Gem}), Take(), Wait(2);
       },
       200},
  };
  int64_t gems = 1000;
  for (const auto& [what, play, paid] : kCases) {
    // Picked again in each round, because a restart goes back to the lowest bet.
    PickBet(1);
    Play();
    play();
    KillAndRestart();
    gems += paid - 100;
    EXPECT_EQ(Gems(), gems) << what;
  }
}

struct SecondChance : CellGame {
  // A chance above 1 leaves nothing to luck: the offer comes with each bomb.
  SecondChance() : CellGame(R"(, "finish_show_chance": 1.1, "idle_delay_seconds": 3)") {}
};

TEST_F(SecondChance, ABombMayBeSavedByAVideo) {
  for (const bool isSaved : {true, false}) {
    const int64_t before = Gems();
    Play();
    Open({Result::Gem, Result::Bomb});
    Wait(1.5);
    ASSERT_EQ(CurrentMenu(), MenuType::Finish);
    auto& offer = Opened<FinishMenu>();
    isSaved ? offer.rewardedVideoButton->VideoCompleted({}) : offer.OnRejectButtonClick();
    // Given after either answer, it must not undo a save or count twice.
    offer.OnRejectButtonClick();  // one answer is enough
    Wait(0.5);
    // Collects the one gem of a saved round, 7.5 paid as 8. After a refusal there is nothing to
    // take and only the 5 are lost.
    Take();
    CloseResult();
    EXPECT_EQ(Gems(), before - 5 + (isSaved ? 8 : 0));
  }
}

TEST_F(SecondChance, WhatAVideoHasSavedSurvivesAKill) {
  Play();
  Open({Result::Gem, Result::Bomb});
  Wait(1.5);
  Opened<FinishMenu>().rewardedVideoButton->VideoCompleted({});
  // No frame passes after the video, so the save has to be recorded at once for the restart to pay
  // the gem.
  KillAndRestart();
  EXPECT_EQ(Gems(), 1000 - 5 + 8);
}

TEST_F(SecondChance, CellsShakeWhileThePlayerHesitates) {
  // Without an open board the time doesn't count. Once it is open, 7 seconds hold two pauses of 3,
  // so the cells shake twice.
  Wait(4);
  EXPECT_EQ(menu->machine->shakes, 0);
  Play();
  Wait(7);
  EXPECT_EQ(menu->machine->shakes, 2);
}

}  // namespace
}  // namespace gems
