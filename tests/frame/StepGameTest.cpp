/*
 * Plays a step game from stake to payout through a real menu, with a machine whose steps are
 * scripted instead of drawn by luck. StepGame feeds the road and the stake in as JSON, BuildStairs
 * makes the menu, and the tests press Play, Step and Take and compare the gems afterwards. The
 * machine holds the shared state: the menu counts its step up, and a test sets its fatalStep to
 * choose the losing step. Time moves through Wait, so a press without a Wait before it lands in
 * the middle of whatever is still going on.
 */
#include "frame/GameMenuTest.h"
#include "frame/controls/ControlPanel.h"
#include "frame/machines/LaneModel.h"
#include "frame/menu/BaseStepGameMenu.h"
#include "platform/tasks/Waits.h"

namespace gems {
namespace {

struct StairsModel {
  std::vector<int64_t> Bets;
  RoadModel Road;
  float FinishShowChance = 0;
  bool IsFirstStepPlayed = false;
  float RewardedMultiplier = 0;

  // The keys must match the JSON that StepGame puts together. The last three come in through its
  // rules argument.
  void Visit(auto& f) {
    f("bets", Bets);
    f("road", Road);
    f("finish_show_chance", FinishShowChance);
    f("first_step_played", IsFirstStepPlayed);
    f("rewarded_multiplier", RewardedMultiplier);
  }
};

// The test says which step fails, and how the animation ends.
class Stairs : public BaseMachine {
 public:
  int step = 0;
  // Steps count from 0, so -1 matches none of them and the round can't be lost.
  int fatalStep = -1;
  bool isBroken = false;
};

class StairsMenu : public MainMenuOf<StairsModel, PollarnGameControlGroup, Stairs, BaseStepGameMenu> {
 public:
  std::vector<int64_t> LoadBets() override { return MachineModel().Bets; }
  gems::MenuType ClaimMenuType() const override { return gems::MenuType::Result; }
  float FinishMenuShowChance() const override { return MachineModel().FinishShowChance; }
  float RewardedClaimMultiplier() const override { return MachineModel().RewardedMultiplier; }
  void ChangeBoardIndex() override {}
  void ChangeRiskIndex() override {}
  // The base refreshes the board first; then the machine goes back to step 0 and is ready, as it
  // must be before a round can start.
  void UpdateBoard() override {
    MainMenuOf::UpdateBoard();
    PrepareNextRound();
  }

 protected:
  bool IsFirstStepPlayed() const override { return MachineModel().IsFirstStepPlayed; }
  // The step is counted up as it is drawn, before its animation, so machine->step is the number of
  // steps begun. With fatalStep 2 the third call sees step 2 and reports a loss. It is also the
  // last one, because 2 + 1 equals the three steps of the road.
  StepOutcome DrawStep(int) override {
    const RoadModel& road = MachineModel().Road;
    const int step = machine->step++;
    return {step != machine->fatalStep, road.LaneAt(step, 0).Multiplier, step + 1 == road.StepCount()};
  }
  // Half a second stands for the animation, and PassSteps waits a little longer than that. A
  // broken machine throws before the first wait.
  Task<> ShowStep(int, StepOutcome) override {
    if (machine->isBroken) throw std::runtime_error("a picture is missing");
    co_await Delay(0.5s, DestroyToken());
  }
  void ShowRoundState() override {
    // A reward is shown only while it can be taken, otherwise 0.
    ControlGroup().ShowRound(IsPlayerAwaited(), CanTake() ? CurrentReward() : 0);
  }
  void PrepareNextRound() override {
    machine->step = 0;
    machine->SetReadyToUse(true);
  }
  // The second chance is worth the multiplier reached before the fatal step: after x1.5 and x2 it
  // saves 200 of a stake of 100.
  SecondChance ChanceAfter(StepOutcome) override { return {.multiplier = LastMultiplier()}; }
};

void BuildStairs(Node& screen) {
  auto& menu = screen.Add<StairsMenu>();
  // The menu reaches its machine through this reference without a check, so it has to be set
  // before a round begins.
  menu.machine = screen.AddChild("Stairs").Add<Stairs>();
  auto& panel = ControlPanel<PollarnGameControlGroup>(menu);
  BetRow(panel);
  PlayButton(panel);
  StepButtons(panel, "Collect", "Go");
}

// 1000 gems, 100 a round; the steps pay x1.5, x2 and x3.
struct StepGame : GameMenuTest<StairsMenu, StairsModel> {
  // The rules are pasted in behind the road, before the closing brace, so they must begin with a
  // comma or be empty.
  explicit StepGame(std::string rules = "")
      : GameMenuTest(BuildStairs, R"({"bets": [100], "road": {"chance_items": [
          {"lane_by_risk": [{"multiplier": 1.5, "probability": 1}]},
          {"lane_by_risk": [{"multiplier": 2, "probability": 1}]},
          {"lane_by_risk": [{"multiplier": 3, "probability": 1}]}]})" +
                                      rules + "}") {}

  void PassSteps(int count) {
    for (int i = 0; i < count; ++i) {
      menu->Step();
      // Longer than the 0.5 s of ShowStep, so that the next Step isn't pressed during the
      // animation, where it would be ignored.
      Wait(0.6);
    }
  }
  void LeaveResult() {
    // The result menu needs time to open before its button can be pressed, and the second wait
    // lets the payout and the way back finish.
    Wait(1);
    Opened<ResultMenu>().OnCollectButtonClick();
    Wait(1);
  }
};
struct StepGameWithChance : StepGame {
  // The chance lies above 1 because the video test counts on the offer in both of its rounds.
  StepGameWithChance() : StepGame(R"(, "finish_show_chance": 1.1)") {}
};
struct StepGameThatBeginsByItself : StepGame {
  StepGameThatBeginsByItself() : StepGame(R"(, "first_step_played": true)") {}
};
struct StepGameWithPoorVideos : StepGame {
  // With 0.9 a video would turn a win of 150 into 135.
  StepGameWithPoorVideos() : StepGame(R"(, "rewarded_multiplier": 0.9)") {}
};

TEST_F(StepGame, OneStakeAndOneResultWhateverIsPressed) {
  menu->Step();
  menu->Take();
  EXPECT_EQ(Gems(), 1000) << "nothing was paid for";
  ASSERT_TRUE(menu->Play(false));
  EXPECT_FALSE(menu->Play(false));
  EXPECT_FALSE(menu->CanTake());
  Wait(0.1);
  // The first press starts the animation. The second one and Take come while it runs and must
  // change nothing, so one step is counted.
  menu->Step();
  menu->Step();
  menu->Take();
  EXPECT_EQ(menu->machine->step, 1);
  Wait(0.6);
  EXPECT_FALSE(menu->Play(false));
  // The first Take ends the round with 150. The second Take and the Step after it come too late,
  // and so does Play just before, as the round was still on.
  menu->Take();
  menu->Take();
  menu->Step();
  EXPECT_EQ(menu->machine->step, 1);
  EXPECT_EQ(menu->ControlGroup().goButton->state(), ControlState::Disabled);
  LeaveResult();
  // 1000 - 100 + 100 x 1.5.
  EXPECT_EQ(Gems(), 1050);
  EXPECT_FALSE(menu->IsGameRunning());

  ASSERT_TRUE(menu->Play(false));
  Wait(0.1);
  EXPECT_EQ(menu->ControlGroup().goButton->state(), ControlState::Normal);
  EXPECT_FALSE(menu->CanTake()) << "what the last round has reached is paid already";
}

// The first press has come too early and waits, the second one comes just before it has its turn.
TEST_F(StepGame, APressWhileAnotherOneStillWaitsBeginsNoSecondRound) {
  menu->machine->SetReadyToUse(false);
  menu->Play(false);
  menu->machine->SetReadyToUse(true);
  EXPECT_FALSE(menu->Play(false));
  Wait(0.1);
  // Two presses cost one stake, 1000 - 100 = 900. The three steps then bring 300, which makes
  // 1200.
  EXPECT_EQ(Gems(), 900);
  EXPECT_TRUE(menu->IsGameRunning());
  PassSteps(3);
  LeaveResult();
  EXPECT_EQ(Gems(), 1200);
  EXPECT_FALSE(menu->IsGameRunning());
}

TEST_F(StepGame, TheLastStepWinsByItself) {
  menu->Play(false);
  Wait(0.1);
  PassSteps(3);
  LeaveResult();
  EXPECT_EQ(Gems(), 1200);
}

TEST_F(StepGame, AWinIsPaidToWhoeverLeavesItByTheWayBack) {
  menu->Play(false);
  Wait(0.1);
  PassSteps(1);
  menu->Take();
  Wait(1);
  ASSERT_TRUE(Opened<ResultMenu>().node().activeInHierarchy());
  // The result is left without its collect button, and the 150 must arrive all the same.
  MenuManager::ReturnPreviousMenu();
  Wait(1);
  EXPECT_EQ(Gems(), 1050);
}

TEST_F(StepGameWithPoorVideos, NoVideoIsOfferedForLessThanWasWon) {
  menu->Play(false);
  Wait(0.1);
  PassSteps(1);
  menu->Take();
  Wait(1);
  EXPECT_FALSE(Opened<ResultMenu>().rewardedVideoButton->node().activeInHierarchy());
}

TEST_F(StepGameThatBeginsByItself, PlayIsTheFirstStepAndNotTwo) {
  menu->Play(false);
  // Play has begun the first step already, so this press and the one 0.3 s later both fall into
  // its animation. After 0.7 s one step is done and the reward is 150.
  menu->Step();
  Wait(0.3);
  menu->Step();
  Wait(0.4);
  EXPECT_EQ(menu->machine->step, 1);
  EXPECT_EQ(menu->CurrentReward(), 150);
}

TEST_F(StepGame, AFailingAnimationHoldsNothingUp) {
  // ShowStep throws at once, but the outcome was drawn before it, so the step counts and x1.5 can
  // be taken.
  menu->machine->isBroken = true;
  menu->Play(false);
  Wait(0.1);
  PassSteps(1);
  EXPECT_TRUE(menu->CanTake());
  menu->Take();
  LeaveResult();
  EXPECT_EQ(Gems(), 1050);
}

// What a round has brought at the next start, by the moment at which the phone dies.
TEST_F(StepGame, AKillGivesBackWhatCouldBeTaken) {
  // The gain includes the stake. One passed step gives 150 - 100 = 50; with no step passed the
  // stake itself comes back, which is 0; a fatal step loses the 100 even if two steps were passed
  // before it.
  constexpr struct {
    int passed;
    bool isNextFatal;
    int64_t gain;
  } kCases[] = {{0, false, 0}, {1, false, 50}, {2, false, 100}, {0, true, -100}, {2, true, -100}};
  for (const auto& [passed, isNextFatal, gain] : kCases) {
    // Gems carry over from case to case, so each one is measured from its own start.
    const int64_t before = Gems();
    menu->Play(false);
    Wait(0.1);
    PassSteps(passed);
    if (isNextFatal) {
      menu->machine->fatalStep = passed;
      // No wait follows: the kill comes during the animation, and the loss must be saved by then.
      // Otherwise a kill at the sight of a bad step would rescue the stake.
      menu->Step();
    }
    KillAndRestart();
    EXPECT_EQ(Gems(), before + gain) << passed << isNextFatal;
    // The second restart shows that the saved round was cleared when it was settled.
    KillAndRestart();
    EXPECT_EQ(Gems(), before + gain) << "paid again";
  }
}

TEST_F(StepGameWithChance, AVideoSavesWhatWasReached) {
  for (const bool isWatched : {true, false}) {
    const int64_t before = Gems();
    menu->Play(false);
    Wait(0.1);
    PassSteps(2);
    // Steps 0 and 1 pass and reach x2, the third one fails. A watched video pays 200 - 100 = 100,
    // a refusal costs the stake.
    menu->machine->fatalStep = 2;
    PassSteps(1);
    Wait(1.5);
    ASSERT_EQ(CurrentMenu(), MenuType::Finish);
    auto& offer = Opened<FinishMenu>();
    isWatched ? offer.rewardedVideoButton->VideoCompleted({}) : offer.OnRejectButtonClick();
    // The restart follows the press at once, so the choice has to be saved without waiting for a
    // menu to close.
    KillAndRestart();
    EXPECT_EQ(Gems(), before + (isWatched ? 100 : -100));
  }
}

}  // namespace
}  // namespace gems
