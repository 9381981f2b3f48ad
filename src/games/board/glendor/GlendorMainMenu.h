/*
 * Ties the tower machine to the step-by-step round of its base menu. The drop button asks for a
 * step and the collect button takes the reward, while the overrides supply the draw, its showing
 * and the sums. When each override is called is left to the base.
 */
#pragma once

#include "frame/controls/PollarnGameControlGroup.h"
#include "frame/menu/BaseStepGameMenu.h"
#include "games/board/glendor/GlendorMachine.h"

namespace gems {

// A tower that grows floor by floor. Each one that holds is worth more, and one that misses ends the round.
class GlendorMainMenu
    : public MainMenuOf<GlendorModel, PollarnGameControlGroup, GlendorMachine, BaseStepGameMenu> {
 public:
  void OnCreate() override;
  void OnDropButtonClick() { Step(); }
  void OnCollectButtonClick() { Take(); }

  bool UseBoardFeatureResetting() const override { return true; }
  float RewardedClaimMultiplier() const override { return MachineModel().RewardedMultiplier; }
  float FinishMenuShowChance() const override { return MachineModel().FinishShowChance; }
  // Belongs to the selected tower, so the number can change with the board.
  int RiskOptionCount() override { return Tower().RiskCount(); }
  std::vector<std::string> BoardOptionDescriptions() override {
    return TextsOf(MachineModel().Towers, &RoadModel::StepCount);
  }
  // Another risk means other lanes and another crane speed, so the tower is set up from the start.
  void ChangeRiskIndex() override { PrepareNextRound(); }
  void UpdateBoard() override;

 protected:
  bool IsFirstStepPlayed() const override { return true; }
  int64_t RewardFor(float multiplier) override { return TimesRounded(CurrentBet(), multiplier); }
  Task<> ShowStart() override;
  StepOutcome DrawStep(int) override;
  // The result is already drawn by now, and the machine only has to show it.
  Task<> ShowStep(int, StepOutcome outcome) override { return machine->Drop(outcome.isPassed); }
  Task<> ShowTake() override;
  Task<> ShowRescue(StepOutcome fatal) override;
  void ShowRoundState() override {
    // Without an open round the reward shown is 0, whatever CurrentReward would give.
    ControlGroup().ShowRound(IsPlayerAwaited(), IsRoundOpen() ? CurrentReward() : 0);
  }
  void PrepareNextRound() override;
  void OnRoundEnded() override;
  void FinishLost(StepOutcome fatal) override;
  SecondChance ChanceAfter(StepOutcome fatal) override;

 private:
  const RoadModel& Tower();
};

}  // namespace gems
