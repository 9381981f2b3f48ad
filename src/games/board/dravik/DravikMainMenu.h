#pragma once

#include <algorithm>
#include <optional>

#include "frame/menu/BaseStepGameMenu.h"
#include "games/board/dravik/DravikMachine.h"

namespace gems {

// Before the round it has bet, choices and Play, in it the two calls and what was reached.
class DravikGameControlGroup : public GameControlGroup {
 public:
  // What can be called: it is lit once it is, and fades once the other one is.
  struct Call {
    Ref<CanvasGroup> whole, light;
  };
  Ref<CanvasGroup> guesses;
  Ref<Button> headsButton, tailsButton, collectButton;
  std::vector<Call> calls;  // tails and heads
  // What the call is about, where Collect would be: the stake or what was reached, and what a right one makes of it.
  Ref<CanvasGroup> prospect;
  Ref<AmountText> atStake, atBest;
  Ref<Text> loss;

  void ShowRound(bool isCallAwaited, int64_t collectAmount);
  void ShowProspect(int64_t reached, int64_t next);
  void ShowCall(std::optional<int> called);
  void ShowWrongCall();
};

// The player calls heads or tails, and watches the coins turn. In a series each right call is worth more.
class DravikMainMenu
    : public MainMenuOf<DravikModel, DravikGameControlGroup, DravikMachine, BaseStepGameMenu> {
 public:
  void OnHeadsClick() { Step(kHeads); }
  void OnTailsClick() { Step(kTails); }
  void OnCollectSelected() { Take(); }

  gems::MenuType ClaimMenuType() const override { return gems::MenuType::Result; }
  float RewardedClaimMultiplier() const override { return MachineModel().RewardedMultiplier; }
  float ReclaimMultiplier() const override { return MachineModel().ReclaimMultiplier; }
  int RiskOptionCount() override { return Road().RiskCount(); }
  std::vector<std::string> BoardOptionDescriptions() override;
  std::vector<std::string> RiskOptionDescriptions() override;
  void UpdateBoard() override;
  std::function<bool()> GetConditionFor(TutorialType tutorial) override;

 protected:
  StepOutcome DrawStep(int call) override;
  Task<> ShowStep(int call, StepOutcome outcome) override;
  Task<> ShowTake() override { co_return; }  // the toss that has won it was cheered
  void ShowRoundState() override;
  void PrepareNextRound() override {
    machine->Setup(MachineModel(), SelectedRiskIndex(), SelectedBoardIndex());
  }
  void FinishLost(StepOutcome fatal) override;

 private:
  static constexpr int kTails = 0, kHeads = 1;

  const DravikRoadModel& Road();
  // At least the stake.
  float ReachedMultiplier() const { return std::max(LastMultiplier(), 1.0f); }
  void UpdateRiskMultiplierLabels();
};

}  // namespace gems
