#pragma once

#include "foundation/pooling/ObjectPool.h"
#include "frame/machines/BaseMachine.h"
#include "games/board/glendor/GlendorCrane.h"
#include "games/board/glendor/GlendorModel.h"
#include "games/board/glendor/GlendorView.h"
#include "platform/sound/Audio.h"
#include "ui/animations/PerfectTextAnim.h"
#include "ui/theme/Frames.h"

namespace gems {

// The tower and all that builds it. Where the crane is when it lets go decides only where a floor comes to rest.
class GlendorMachine : public BaseMachine {
 public:
  Ref<GlendorCrane> craneController;
  Ref<GlendorView> view;
  Ref<GlendorMultipliers> multiplierScroll;
  Ref<Text> progressText;
  Ref<StageLight> light;
  Ref<PerfectTextAnim> perfectTextAnim;
  Ref<Node> towerContainer;  // floors stand on its middle
  Ref<GlendorFloor> floorTemplate;
  Delegate<float> onReached;  // a multiplier; 0 when the floor has missed
  const AudioClip *dropSoundSuccess = nullptr, *dropSoundFailed = nullptr;

  // Ready when the view has settled at the foot of the new tower.
  void Setup(const RoadModel& tower, int risk, int craneSpeed);

  const LaneModel& NextFloor() const { return _tower->LaneAt(TowerHeight(), _risk); }
  bool IsLastFloor() const { return TowerHeight() + 1 == _tower->StepCount(); }
  Task<> Drop(bool isSuccess);
  // The tower is worth something again after all.
  void Relight();
  void Celebrate();

 private:
  int TowerHeight() const { return static_cast<int>(_floors.size()); }
  void TakeFloor();
  void ShowProgress();
  void SwitchLights(bool areOn);
  void Praise();
  Task<> Settle();
  Task<> ExchangeFloor();
  Task<> Land(Ref<GlendorFloor> floor);

  const RoadModel* _tower = nullptr;
  int _risk = 0;
  int _setups = 0;
  ObjectPool<GlendorFloor> _pool;
  std::vector<Ref<GlendorFloor>> _floors;  // that stand, from the lowest on
  Ref<GlendorFloor> _hanging;
};

}  // namespace gems
