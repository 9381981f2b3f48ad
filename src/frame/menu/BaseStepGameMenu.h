#pragma once

#include "frame/menu/BaseMainMenu.h"
#include "frame/screens/FinishMenu.h"
#include "platform/data/Amounts.h"

namespace gems {

// The home screen of games that are played step by step: each step that succeeds raises what the player can take,
// one that fails ends the round. It keeps the rules: one stake and one result for a round, whatever is pressed
// and whenever the app ends. A game says how a step is drawn and how it is shown:
//
//   class CoinMenu : public MainMenuOf<CoinModel, CoinGameControlGroup, CoinMachine, BaseStepGameMenu> {
//    public:
//     void OnHeadsClicked() { Step(kHeads); }
//     void OnTakeClicked() { Take(); }
//
//    protected:
//     StepOutcome DrawStep(int side) override { return machine->Draw(side); }
//     Task<> ShowStep(int side, StepOutcome outcome) override { return machine->Toss(side, outcome.isPassed); }
//     void ShowRoundState() override { ControlGroup().Show(IsPlayerAwaited(), CanTake(), CurrentReward()); }
//     void PrepareNextRound() override { machine->Setup(Road(), SelectedRiskIndex()); }
//   };
class BaseStepGameMenu : public BaseMainMenu {
 public:
  // Refused while a round is open.
  bool Play(bool isRewarded) override;
  // What a button means that asks for a step, such as a lane or a side. Heard only when the player is awaited.
  void Step(int choice = 0);
  void Take();

  bool IsRoundOpen() const { return _isRoundOpen; }  // the stake is neither lost nor taken
  bool IsPlayerAwaited() const override { return _isRoundOpen && !_isShowing; }
  bool CanTake() const { return IsPlayerAwaited() && _multiplier > 0; }
  float LastMultiplier() const override { return _multiplier; }  // reached so far; 0 before the first success
  int64_t CurrentReward() override { return RewardFor(_multiplier); }

 protected:
  struct StepOutcome {
    bool isPassed = false;
    float multiplier = 0;  // of the stake, when it is passed
    bool isLast = false;   // then it wins by itself
    bool IsDecisive() const { return !isPassed || isLast; }
  };
  // Draws, once; nothing is shown yet.
  virtual StepOutcome DrawStep(int choice) = 0;
  // Ends when all of it has been seen. The panel's SetDecided belongs to the moment in which a decisive one is seen.
  virtual Task<> ShowStep(int choice, StepOutcome outcome) = 0;
  // The player's situation has changed: what the buttons say, and whether they listen.
  virtual void ShowRoundState() = 0;
  // Everything back to its start. The machine is ready from then on, or a little later.
  virtual void PrepareNextRound() = 0;

  int64_t RewardOf(const StepOutcome& outcome) {
    return outcome.isPassed ? RewardFor(outcome.multiplier) : 0;
  }
  virtual int64_t RewardFor(float multiplier) { return TimesTruncated(CurrentBet(), multiplier); }
  // The same for whoever ends the app instead.
  virtual int64_t KeptRewardFor(float multiplier) { return RewardFor(multiplier); }
  // After the stake is spent: the hero gets ready.
  virtual Task<> ShowStart() { co_return; }
  // Where Play means the first step, too.
  virtual bool IsFirstStepPlayed() const { return false; }
  // The player has what he has reached; after the last step without having to take it.
  virtual Task<> ShowTake() {
    TellEnd(CurrentReward());
    co_return;
  }
  // Hands over a lost round; some games tell what was missed.
  virtual void FinishLost(StepOutcome /*fatal*/) { FinishAndGiveReward(0, 0, false); }
  // Won or lost, just before the result is handed over.
  virtual void OnRoundEnded() {}
  // How long the end stays in sight.
  virtual Seconds RestAfterRound() const { return 0.4s; }

  // What a video brings back after a fatal step. FinishMenuShowChance says how often it is offered.
  struct SecondChance {
    float multiplier = 0;    // 0: the stake
    bool endsRound = false;  // it is won with that
    FinishMenu::Args offer;
  };
  virtual SecondChance ChanceAfter(StepOutcome /*fatal*/) { return {}; }
  // Between what ShowStep has shown and the offer.
  virtual Seconds RestBeforeOffer() const { return 1s; }
  virtual Task<> ShowRescue(StepOutcome /*fatal*/) { co_return; }

 private:
  Task<> Begin();
  Task<> PlayStep(int choice);
  Task<> Fail(StepOutcome fatal);
  Task<> TakeReward();
  Task<> End(std::function<void()> finish);
  void AwaitPlayer();
  void Show(bool isShowing);
  void KeepWorthOf(float multiplier);

  bool _isRoundOpen = false;
  bool _isShowing = false;  // something moves, and nothing can be decided
  float _multiplier = 0;
};

}  // namespace gems
