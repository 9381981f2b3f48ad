/*
 * Plays a table with several bets at once and checks that no chip is lost or paid twice, whatever
 * ends the round. TableMenu supplies the options, the round and its end, while the base takes the
 * chips and calls RunRound and FinishGame. A chip is paid for when it is laid, so the balance
 * falls before Play and has to be made good on undo, failure, stop or restart. MultiBet adds short
 * helpers for laying chips, playing, undoing and closing the result.
 */
#include "foundation/events/AppEvents.h"
#include "foundation/events/EconomyEvents.h"
#include "frame/GameMenuTest.h"
#include "frame/controls/ControlPanel.h"
#include "frame/menu/BaseMultiBetMenu.h"
#include "frame/popups/OutcomePicture.h"
#include "platform/data/Format.h"
#include "platform/tasks/Waits.h"

namespace gems {
namespace {

struct TableModel : PlayCountSegmentedModelContainer<PlayCountSegmentedModel> {
  BetList Bets;

  void Visit(auto& f) {
    PlayCountSegmentedModelContainer::Visit(f);
    f("bets", Bets);
  }
};

// Three numbers to bet on. The wheel turns for a second and stops at the one that the test has chosen.
class TableMenu
    : public MultiBetMenuOf<TableModel, PlayCountSegmentedModel, BetGameControlGroup, BaseMachine> {
 public:
  int result = 0;
  bool isBroken = false;

  std::vector<int64_t> LoadBets() override { return MachineModel().Bets; }
  std::string_view BetWarningKey() const override { return "TABLE.NO_BET"; }
  // Option 0 has no bit and so is never locked; the others use their own number.
  std::optional<int> UnlockBit(int option) override {
    return option == 0 ? std::nullopt : std::optional(option);
  }
  std::vector<BetsWithOption> CreateBetOptions() override {
    return {{1.95f, EqualOptionDetail{0, "Zero"}},
            {2, EqualOptionDetail{1, "One"}},
            {3, EqualOptionDetail{2, "Two"}}};
  }
  Task<> RunRound(CancellationToken stopped) override {
    if (isBroken) throw std::runtime_error("No such card");
    // The reward is kept before the wheel turns. If the app dies during the second that follows,
    // the next start can still pay what was drawn.
    KeepReward(Reward());
    // The token of the round lets StopRound end this wait.
    co_await Delay(1s, stopped);
  }
  Task<> FinishGame() override {
    const int64_t reward = Reward();
    // A lost round hands over the stake, not 0, because the result offers part of it back for a
    // video: half of 40 is 20.
    FinishAndGiveReward(reward > 0 ? reward : TotalBet(), 1, reward > 0);
    co_await Delay(0.5s, DestroyToken());
    // Clears the table half a second later, so TotalBet must be read before this.
    ResetGame();
  }

 private:
  int64_t Reward() const {
    int64_t reward = 0;
    for (const BetsWithOption& option : Bets()) reward += option.GetReward(result);
    return reward;
  }
};

void BuildTable(Node& screen) {
  auto& menu = screen.Add<TableMenu>();
  Node& table = screen.AddChild("Table", Stretch{});
  menu.machine = table.Add<BaseMachine>();
  menu.machine->SetReadyToUse(true);
  menu.rectStater = table.Add<RectStater>();
  menu.rectStater->states = {screen.AddChild("ForBets", Stretch{}), screen.AddChild("ForRound", Stretch{})};
  for (int i = 0; i < 4; ++i) {
    menu.betButtons.emplace_back(
        AddBetField(table, Place::Top({0, -200.0f * static_cast<float>(i)}, {500, 162})));
  }
  auto& panel = ControlPanel<BetGameControlGroup>(menu);
  BetChipsWithUndo(panel, Spots::FirstRow);
  PlayButton(panel);
  panel.chipEffects = AddVFXSpawner(screen, BuildGemVFX);
}

struct MultiBet : GameMenuTest<TableMenu, TableModel> {
  MultiBet()
      : GameMenuTest(
            BuildTable,
            R"({"bets": [10, 50], "segments": [{}], "rewarded_multiplier": 2, "reclaim_multiplier": 0.5})") {}

  void Bet(std::initializer_list<int> options) {
    // Each number lays one chip of the current bet on that option, so a number given three times
    // lays three chips.
    for (const int option : options) menu->betButtons[option]->OnClicked();
  }
  void Play() { menu->ControlGroup().playButton->Click(); }
  void Undo() { menu->ControlGroup().undoButton->Click(); }
  static void CloseResult(bool isWin) {
    auto& result = Opened<ResultMenu>();
    isWin ? result.OnCollectButtonClick() : result.OnRejectButtonClick();
  }
};

TEST_F(MultiBet, ARoundPaysEveryOptionThatWon) {
  int64_t gems = 1000;
  // 30 lie on option 0 and 10 on option 1. Result 0 pays 30 * 1.95, shown as 59, result 1 pays 10
  // * 2 = 20, and result 2 pays nothing. A video doubles a win.
  for (const auto& [result, reward, title, shown, withVideo] :
       {std::tuple{0, 59, "", "59", 118}, {1, 20, "You staked 40", "20", 40}, {2, 0, "", "-40", 20}}) {
    Bet({0, 0, 1, 0});
    gems -= 40;
    EXPECT_EQ(Gems(), gems);
    menu->result = result;
    Play();
    Bet({1});  // too late
    Wait(3);
    EXPECT_EQ(Opened<ResultMenu>().picture->title->text(), title);
    EXPECT_EQ(Opened<ResultMenu>().picture->amount->text->text(), shown);
    EXPECT_EQ(Opened<ResultMenu>().descriptionText->text(), Format("Get {0} with a video", withVideo));
    CloseResult(reward > 0);
    Wait(1);
    gems += reward;
    EXPECT_EQ(Gems(), gems) << result;
    EXPECT_FALSE(menu->IsGameRunning());
    EXPECT_EQ(menu->TotalBet(), 0);
  }
}

TEST_F(MultiBet, UnplayedChipsComeBack) {
  const struct {
    const char* way;
    std::function<void()> leave;
  } kCases[] = {
      {"undo",
       [this] {
         // One undo more than there are chips: the last must give nothing.
         for (int i = 0; i < 5; ++i) Undo();
       }},
      {"undo, then a kill",
       [this] {
         // The chips are already paid back here, so the restart must not pay them back again.
         for (int i = 0; i < 4; ++i) Undo();
         KillAndRestart();
       }},
      {"a round that fails", [this] { menu->isBroken = true, Play(), Wait(1), menu->isBroken = false; }},
      {"a round that is stopped", [this] { Play(), Wait(1), menu->StopRound(), menu->StopRound(); }},
      {"the app is killed", [this] { KillAndRestart(); }},
  };
  for (const auto& [way, leave] : kCases) {
    Bet({0, 2, 0, 0});
    ASSERT_EQ(Gems(), 960) << way;
    // The lambdas reach the menu through this, so after a restart they and the checks below use
    // the new one.
    leave();
    Wait(2);
    EXPECT_EQ(Gems(), 1000) << way;
    EXPECT_EQ(menu->TotalBet(), 0) << way;
    EXPECT_EQ(menu->CurrentState(), MultiBetMenuStates::InBet) << way;
  }
  KillAndRestart();
  EXPECT_EQ(Gems(), 1000) << "and only once";
}

TEST_F(MultiBet, ANewConfigurationWaitsForTheTable) {
  Bet({0, 0, 1});
  Configure(R"({"bets": [5], "segments": [{}]})");
  EXPECT_EQ(menu->TotalBet(), 30);
  // The chips on the table were bought at the old bet, so the new list has to wait. It takes over
  // once the round is over and the table is empty.
  EXPECT_EQ(menu->CurrentBet(), 10);
  Play();
  Wait(3);
  CloseResult(true);
  Wait(1);
  // 30 staked and 20 * 1.95 = 39 won.
  EXPECT_EQ(Gems(), 1000 - 30 + 39);
  EXPECT_EQ(menu->CurrentBet(), 5);
}

TEST_F(MultiBet, AKilledRoundEndsAsItWasDrawn) {
  // Each round stakes 40 and starts from the balance of the last: 1000 - 40 + 59 = 1019, then
  // 1038, then 998 without a win. At 0.5 seconds the wheel still turns; at 2 the round is over but
  // its result has not been collected.
  for (const auto& [result, time, gems] : {std::tuple{0, 0.5, 1019}, {0, 2.0, 1038}, {2, 0.5, 998}}) {
    Bet({0, 0, 0, 1});
    menu->result = result;
    Play();
    Wait(time);
    KillAndRestart();
    EXPECT_EQ(Gems(), gems) << result;
  }
}

TEST_F(MultiBet, NothingTakesTheTableAwayWhileChipsLieOnIt) {
  Bet({0, 1});
  menu->machine->SetReadyToUse(false);
  menu->machine->SetReadyToUse(true);
  Raise(MachineConfigChangedEvent{});
  EXPECT_EQ(menu->TotalBet(), 20);
  // Chips on the table count as a running game even before Play is pressed.
  EXPECT_TRUE(menu->IsGameRunning());
  EXPECT_TRUE(menu->ControlGroup().undoButton->IsUsable());
}

TEST_F(MultiBet, OnlyWhoCanPayAndHasBetPlays) {
  Play();
  Wait(1);
  EXPECT_EQ(menu->CurrentState(), MultiBetMenuStates::InBet);
  // Leaves 5 gems, less than the smallest chip of 10, so the bet takes nothing and opens the
  // store.
  Raise(GemSpentEvent{.Items = {{ProductType::Gem, 995}}});
  Bet({0});
  Wait(0.5);
  EXPECT_EQ(Gems(), 5);
  EXPECT_EQ(CurrentMenu(), MenuType::Store);
}

TEST_F(MultiBet, AVideoUnlocksOneOptionForGood) {
  const auto isLocked = [this](size_t option) {
    return static_cast<ChipBetButton&>(*menu->betButtons[option]).unlockButton->node().active();
  };
  const auto watchFor = [this](std::initializer_list<size_t> options) {
    for (const size_t option : options)
      static_cast<ChipBetButton&>(*menu->betButtons[option]).unlockButton->OnWatchRewardClicked();
    RewardedVideoShowCompleteArgs show;
    show.Place = "range_bet_unlock_rewarded";
    Raise(RewardedVideoCompleteEvent{show});
    Wait(6);
  };
  // Two options ask but only one video is completed, so just the first to ask is unlocked.
  watchFor({1, 2});
  KillAndRestart();
  EXPECT_FALSE(isLocked(0));
  EXPECT_FALSE(isLocked(1));
  EXPECT_TRUE(isLocked(2));
  watchFor({2});
  // Unlocking option 2 must add to what is stored, not replace the bit of option 1.
  EXPECT_FALSE(isLocked(1));
  EXPECT_FALSE(isLocked(2));
}

TEST_F(MultiBet, AFieldShowsItsStakeAndTheLastTwoChips) {
  const auto& field = static_cast<ChipBetButton&>(*menu->betButtons[0]);
  const auto& chips = static_cast<CarouselBetController&>(*menu->ControlGroup().betController).Items();
  Bet({0, 0});
  chips[1]->Select();
  Bet({0});
  // Two chips of 10 and one of 50. The newest lies on top, and the field shows no more than two.
  EXPECT_EQ(field.stakeText->text(), "70");
  EXPECT_TRUE(field.upperChip->sprite == chips[1]->ChipSprite());
  EXPECT_TRUE(field.lowerChip->sprite == chips[0]->ChipSprite());
  Undo();
  EXPECT_EQ(field.stakeText->text(), "20");
  // After the undo, the two chips of 10 are the last ones again, so the pictures must be worked
  // out anew.
  EXPECT_TRUE(field.upperChip->sprite == chips[0]->ChipSprite());
  EXPECT_TRUE(field.lowerChip->enabled());
  Undo();
  EXPECT_FALSE(field.lowerChip->enabled());
  Undo();
  EXPECT_EQ(field.stakeText->text(), "");
  EXPECT_FALSE(field.chips->active());
}

}  // namespace
}  // namespace gems
