#pragma once

#include "frame/menu/BaseMainMenuSegmented.h"
#include "frame/menu/BaseStepGameMenu.h"
#include "games/cards/hilo/HiloGameControlGroup.h"
#include "games/cards/hilo/HiloMachine.h"

namespace gems {

struct CardMovedNextEvent;
struct TutorialCompletedEvent;

// The player says whether the next card is lower or higher, as often as the board allows. Every right guess
// raises what he can take, a wrong one ends the round.
class HiloMenu : public BaseMainMenuSegmented<HiloModel, HiloSegmentModel, HiloGameControlGroup, HiloMachine,
                                              BaseStepGameMenu> {
 public:
  void OnLowerClicked() { Step(kLower); }
  void OnHigherClicked() { Step(kHigher); }
  void OnTakeClicked() { Take(); }

  gems::MenuType ClaimMenuType() const override { return gems::MenuType::Result; }
  int SegmentForReports() const override { return -1; }
  float RewardedClaimMultiplier() const override { return MachineModel().RewardedMultiplier; }
  float ReclaimMultiplier() const override { return MachineModel().ReclaimMultiplier; }
  bool UseBoardFeatureResetting() const override { return true; }
  int RiskOptionCount() override { return static_cast<int>(Board().Risks.size()); }
  std::vector<std::string> BoardOptionDescriptions() override {
    return TextsOf(currentSegment().Boards, &HiloBoardModel::CardCount);
  }
  void UpdateBoard() override;
  std::function<bool()> GetConditionFor(TutorialType tutorial) override;

  void OnCreate() override;

 protected:
  int64_t KeptRewardFor(float multiplier) override;
  Task<> ShowStart() override;
  StepOutcome DrawStep(int choice) override;
  Task<> ShowStep(int choice, StepOutcome outcome) override;
  void ShowRoundState() override;
  void PrepareNextRound() override;
  ResultMenuArgs CreateResultMenuArgs(const std::vector<ProductItem>& rewards, float multiplier,
                                      bool isWin) override;
  void FinishLost(StepOutcome) override { FinishAndGiveReward(CurrentReward(), LastMultiplier(), false); }

 private:
  // Another card is a step that neither wins nor loses.
  enum Choice { kLower, kHigher, kOtherCard };

  const HiloBoardModel& Board();
  void DealFirstCard();
  Task<> ShowLost();
  Task<> SkipCard();
  void OnSkipVideoWatched() { SkipCard().Forget(); }
  void OnCardMovedNext(const CardMovedNextEvent& moved);
  void OnTutorialCompleted(const TutorialCompletedEvent& completed);
  void UpdateSkipButton();

  int _usedSkipCount = 0;  // since the app has started
};

}  // namespace gems
