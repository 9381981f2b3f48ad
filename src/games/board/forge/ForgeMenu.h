/*
 * Fits the forge into the step game: a blow is a step, selling is taking the reward, and the
 * boards to choose from are roads, told apart by their number of blows.
 */
#pragma once

#include "frame/controls/PollarnGameControlGroup.h"
#include "frame/menu/BaseStepGameMenu.h"
#include "games/board/forge/ForgeMachine.h"

namespace gems {

// A sword on the anvil: every blow makes it hotter and dearer, or breaks it.
class ForgeMenu : public MainMenuOf<ForgeModel, PollarnGameControlGroup, ForgeMachine, BaseStepGameMenu> {
 public:
  void OnForgeButtonClick() { Step(); }
  void OnSellButtonClick() { Take(); }

  gems::MenuType ClaimMenuType() const override { return gems::MenuType::Result; }
  float RewardedClaimMultiplier() const override { return MachineModel().RewardedMultiplier; }
  float ReclaimMultiplier() const override { return MachineModel().ReclaimMultiplier; }
  // Asked of the chosen road, so it can change with the board.
  int RiskOptionCount() override { return Road().RiskCount(); }
  std::vector<std::string> BoardOptionDescriptions() override {
    return TextsOf(MachineModel().Roads, &RoadModel::StepCount);
  }
  void UpdateBoard() override;

 protected:
  bool IsFirstStepPlayed() const override { return true; }
  // Rounded to a whole amount: a bet of 200 at 1.25 pays 250.
  int64_t RewardFor(float multiplier) override { return TimesRounded(CurrentBet(), multiplier); }
  Task<> ShowStart() override;
  StepOutcome DrawStep(int) override;
  Task<> ShowStep(int, StepOutcome outcome) override;
  Task<> ShowTake() override {
    // Told before the sale is shown. ShowTake is no coroutine itself, so this happens as soon as
    // it is called.
    TellEnd(CurrentReward());
    return machine->Sell();
  }
  void ShowRoundState() override;
  // UpdateBoard calls this too, so the anvil shows a new choice at once.
  void PrepareNextRound() override { machine->Setup(Road(), SelectedRiskIndex()); }

 private:
  const RoadModel& Road();
};

}  // namespace gems
