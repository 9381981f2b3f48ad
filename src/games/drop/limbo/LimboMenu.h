#pragma once

#include "frame/menu/BaseMainMenuSegmented.h"
#include "games/drop/limbo/LimboMachine.h"
#include "games/drop/limbo/LimboMultiplierController.h"
#include "games/drop/limbo/LimboStage.h"
#include "games/drop/limbo/LimboTargetSelectionController.h"

namespace gems {

class LimboGameControlGroup : public GameControlGroup {
 public:
  Ref<LimboTargetSelectionController> targetSelectionController;
};

// The player picks a target and wins that many times the bet when the result reaches it.
class LimboMenu
    : public BaseMainMenuSegmented<LimboModel, LimboSegmentModel, LimboGameControlGroup, LimboMachine> {
 public:
  Ref<LimboMultiplierController> multiplierController;
  Seconds multiplierCompletionDelay = 0.3s;
  Ease multiplierEaseCurve = Ease::InOutSine;
  Ref<TargetRing> ring;
  Ref<RisingSparks> sparks;
  Ref<LastWins> lastWins;
  Ref<Node> prize;  // where the popup after a win counts it up

  // What a win pays: the target, not the result, times the bet.
  static int64_t Reward(int64_t bet, float target) { return TimesRounded(bet, target); }

  int RiskOptionCount() override { return static_cast<int>(currentSegment().ModelsByRisk.size()); }
  std::vector<std::string> BoardOptionDescriptions() override {
    return TextsOf(Risk().Boards, &LimboBoardModel::TargetMultiplier, "{0:0.##}x");
  }
  void UpdateBoard() override;
  void ChangeBoardIndex() override;
  bool HasShortRounds() const override { return true; }
  bool Play(bool isRewarded) override;
  void OnCreate() override;
  void OnAfterShow(const MenuParam& param) override;

 private:
  void OnTargetChanged(float target) { ring->ShowTarget(target); }
  void OnMultiplierUpdated(float multiplier);
  const LimboRiskModel& Risk();
  Task<> PlayAsync();
  Task<> PlayRound(LimboResult result, int64_t reward);

  float _result = 0;  // of the round that is shown
};

}  // namespace gems
