/*
 * Fills in the hooks of the step game for a road with a hen. Taps and buttons call Step and Take
 * of the base, which calls back the overrides below to draw, show and end a round. What can be
 * chosen comes from the model: the boards are its roads, and the risks belong to the road
 * selected.
 */
#pragma once

#include "frame/characters/CharacterManager.h"
#include "frame/controls/PollarnGameControlGroup.h"
#include "frame/menu/BaseStepGameMenu.h"
#include "games/board/pollarn/GemRing.h"
#include "games/board/pollarn/PollarnMachine.h"
#include "games/board/pollarn/PollarnModel.h"
#include "ui/animations/PerfectTextAnim.h"

namespace gems {

// A hen crosses a road: each lane behind her is worth more, and what comes along the next one may hit her.
class PollarnMainMenu
    : public MainMenuOf<PollarnModel, PollarnGameControlGroup, PollarnMachine, BaseStepGameMenu> {
 public:
  Ref<CharacterManager> characters;
  Ref<GemRing> wonGems;
  Ref<RectStater> machineRectStater;  // makes room for the panel

  void OnMoveButtonClick() { Step(); }
  void OnCollectButtonClick() { Take(); }

  bool UseBoardFeatureResetting() const override { return true; }
  float RewardedClaimMultiplier() const override { return MachineModel().RewardedMultiplier; }
  float FinishMenuShowChance() const override;
  // Depends on the board, so it has to be asked again when another road is selected.
  int RiskOptionCount() override { return Road().RiskCount(); }
  // Each road is described by its number of lanes.
  std::vector<std::string> BoardOptionDescriptions() override {
    return TextsOf(MachineModel().Roads, &RoadModel::StepCount);
  }
  void UpdateBoard() override;
  std::function<bool()> GetConditionFor(TutorialType tutorial) override;
  bool ShowCharacterSelection() override { return characters->OpenSelection(); }

  void OnCreate() override;

 protected:
  bool IsFirstStepPlayed() const override { return true; }
  Task<> ShowStart() override;
  StepOutcome DrawStep(int) override;
  Task<> ShowStep(int, StepOutcome outcome) override;
  Task<> ShowTake() override;
  void SoundEnd(bool) override {}  // the hen does
  void ShowRoundState() override {
    // Outside an open round the reward is shown as 0.
    ControlGroup().ShowRound(IsPlayerAwaited(), IsRoundOpen() ? CurrentReward() : 0);
  }
  void OnRoundEnded() override { wonGems->Hide(); }
  void PrepareNextRound() override;
  void FinishLost(StepOutcome fatal) override;
  SecondChance ChanceAfter(StepOutcome fatal) override;
  // The second chance is offered without a pause, as ShowStep has already waited a second after
  // the hit.
  Seconds RestBeforeOffer() const override { return {}; }
  Task<> ShowRescue(StepOutcome fatal) override;

 private:
  const RoadModel& Road();
  void ReportJump(bool isSuccessful);
};

}  // namespace gems
