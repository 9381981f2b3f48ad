#pragma once

#include "frame/machines/BaseMachine.h"
#include "games/board/forge/ForgeModel.h"
#include "games/board/forge/ForgeMultiplierDisplay.h"
#include "games/board/forge/Smith.h"
#include "platform/sound/Audio.h"

namespace gems {

// The smithy: a sword that glows more with every blow, until the player sells it or it breaks.
class ForgeMachine : public BaseMachine {
 public:
  Ref<ForgeMultiplierDisplay> multiplierDisplay;
  Ref<Smith> smith;
  Ref<ForgeSword> sword;
  const AudioClip *fireLoopSound = nullptr, *hitSound = nullptr;
  const AudioClip *successSound = nullptr, *failSound = nullptr;

  void Setup(const RoadModel& road, int risk);

  const LaneModel& NextLane() const { return _road->LaneAt(_blows, _risk); }
  bool IsLastBlow() const { return _blows + 1 == _road->StepCount(); }
  // Ends when the hammer hits.
  Task<> Strike(bool isSuccess);
  // What the smith thinks of it.
  Task<> React(bool isSuccess);
  Task<> Sell();

  void OnEnable() override;
  void OnDisable() override;

 private:
  const RoadModel* _road = nullptr;
  int _risk = 0;
  int _blows = 0;  // that succeeded
};

}  // namespace gems
