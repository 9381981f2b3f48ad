#pragma once

#include "frame/menu/BaseMainMenuSegmented.h"
#include "games/board/tembrik/ArrowMachine.h"
#include "ui/effects/RoomForWords.h"
#include "ui/effects/VFXSpawner.h"

namespace gems {

// Each press of Play shoots an arrow at a turning target, also while others fly. It pays what it hits.
class TembrikMenu
    : public BaseMainMenuSegmented<TembrikModel, TembrikSegmentModel, GameControlGroup, ArrowMachine> {
 public:
  Ref<VFXSpawner> amountCreator;
  Ref<RoomForWords> words;
  Ref<TembrikOwl> owl;

  bool Play(bool isRewarded) override;

  gems::MenuType ClaimMenuType() const override { return gems::MenuType::None; }
  bool IsAutoExperienceAtGameComplete() const override { return false; }
  int SegmentForReports() const override { return -1; }
  int RiskOptionCount() override { return static_cast<int>(Board().Risks.size()); }
  std::vector<std::string> BoardOptionDescriptions() override;
  void UpdateBoard() override;

 protected:
  void SoundEnd(bool isGain) override {
    if (!isGain) BaseMainMenuSegmented::SoundEnd(false);  // a gain is heard as its amount rises
  }

 private:
  const TembrikBoardModel& Board();
  Task<> Shoot();
  void OnHit(float multiplier, int64_t reward, Vec2 at);
  void ShowAmount(int64_t reward, Vec2 arrow);

  int _arrowsInTheAir = 0;
  bool _isBoardOutdated = false;
};

}  // namespace gems
