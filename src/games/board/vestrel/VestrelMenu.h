/*
 * Puts a step game with lanes on top of the shared segmented step menu. A click on a lane goes to
 * the base's Step and a click on collect to its Take, while the overrides supply the draw, the
 * animations and the rewards. The multipliers for claiming come from the machine model, the choice
 * of boards and risks from the current segment.
 */
#pragma once

#include "frame/characters/CharacterManager.h"
#include "frame/menu/BaseMainMenuSegmented.h"
#include "frame/menu/BaseStepGameMenu.h"
#include "games/board/vestrel/TempleMachine.h"
#include "ui/effects/VFXSpawner.h"

namespace gems {

struct TutorialStartedEvent;

// A hen runs to the temple. At each step she picks a lane before the boulders come: a safe one or a dear one.
class VestrelMenu : public BaseMainMenuSegmented<VestrelModel, VestrelSegmentModel, VestrelControlGroup,
                                                 TempleMachine, BaseStepGameMenu> {
 public:
  Ref<CharacterManager> characters;
  Ref<VFXSpawner> effectCreator;

  void OnLaneButtonClicked(int lane) { Step(lane); }
  void OnCollectButtonClicked() { Take(); }

  gems::MenuType ClaimMenuType() const override { return gems::MenuType::Result; }
  int SegmentForReports() const override { return -1; }
  float RewardedClaimMultiplier() const override { return MachineModel().RewardedMultiplier; }
  float ReclaimMultiplier() const override { return MachineModel().ReclaimMultiplier; }
  int BoardOptionCount() override { return static_cast<int>(currentSegment().Boards.size()); }
  int RiskOptionCount() override { return static_cast<int>(Board().ModelsByRisk.size()); }
  void UpdateBoard() override;
  bool ShowCharacterSelection() override { return characters->OpenSelection(); }
  std::function<bool()> GetConditionFor(TutorialType tutorial) override;

  void OnCreate() override;

 protected:
  // Rounded to a whole amount: a bet of 100 at a multiplier of 1.5 gives 150.
  int64_t RewardFor(float multiplier) override { return TimesRounded(CurrentBet(), multiplier); }
  Task<> ShowStart() override;
  StepOutcome DrawStep(int lane) override;
  Task<> ShowStep(int lane, StepOutcome outcome) override;
  Task<> ShowTake() override;
  void SoundEnd(bool) override {}  // the hen does
  void ShowRoundState() override;
  void PrepareNextRound() override;
  // The reward is 0, but the multiplier of the fatal step is still handed on with the result.
  void FinishLost(StepOutcome fatal) override { FinishAndGiveReward(0, fatal.multiplier, false); }

 private:
  const TempleBoardModel& Board();
  void ShowLaneMultipliers();
  void FillTakeButton(int lane);
  void OnHit();
  // When the time runs out, the lane the machine is on counts as if it had been clicked.
  void OnTimedOut() { Step(machine->CurrentLaneIndex()); }
  void OnTutorialStarted(const TutorialStartedEvent& tutorial);
};

}  // namespace gems
