#pragma once

#include "frame/menu/BaseMainMenuSegmented.h"
#include "games/specialty/ormisk/OrmiskHistory.h"
#include "games/specialty/ormisk/OrmiskMachine.h"
#include "platform/sound/Audio.h"

namespace gems {

// In a round it holds nothing but the strip of past takes and the button that ends it.
class OrmiskGameControlGroup : public GameControlGroup {
 public:
  Ref<OrmiskHistoryController> historyController;
  Ref<RectStater> machineRectStater;  // the chart's window, which is higher in a round
  Ref<CanvasGroup> end;
  Ref<Button> takeButton;
  Ref<Text> hint;  // in place of the strip, until something has been taken

  void ShowBetting();
  void ShowRound();
  // Where nothing is left, there is nothing to take.
  void ShowReward(int64_t reward);
  // What was taken stays lit.
  void ShowOver();
  void AddTaken(float percent);

 private:
  void ShowHint(bool isShown);
};

// A price line rises and falls. The player takes what it stands at, or loses the stake when it runs out.
class OrmiskMainMenu
    : public BaseMainMenuSegmented<OrmiskModel, OrmiskSegmentModel, OrmiskGameControlGroup, OrmiskMachine> {
 public:
  const AudioClip* inGameMusic = nullptr;

  bool Play(bool isRewarded) override;
  void OnPayoutButtonClick();

  gems::MenuType ClaimMenuType() const override { return gems::MenuType::Result; }
  float RewardedClaimMultiplier() const override { return MachineModel().RewardedMultiplier; }
  float ReclaimMultiplier() const override { return MachineModel().ReclaimMultiplier; }
  float LastMultiplier() const override { return machine->CurrentMultiplier(); }
  int SegmentForReports() const override { return -1; }
  bool UseBoardFeatureResetting() const override { return true; }
  void ProcessBoardFeatureResetting() override;
  std::vector<std::string> BoardOptionDescriptions() override;
  void UpdateBoard() override;

  void OnResultMenuClosed() override { machine->pointer->Return(); }

  void OnCreate() override;

 protected:
  void SoundEnd(bool isGain) override {
    if (isGain) BaseMainMenuSegmented::SoundEnd(true);  // a loss splashes
  }

 private:
  Task<> PlayRound();

  bool _isTaken = false;  // in this round
  double _startedAt = 0;
};

}  // namespace gems
