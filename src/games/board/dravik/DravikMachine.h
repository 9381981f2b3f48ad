#pragma once

#include "foundation/pooling/ObjectPool.h"
#include "frame/machines/BaseMachine.h"
#include "games/board/dravik/CoinView.h"
#include "games/board/dravik/DravikModel.h"
#include "platform/sound/Audio.h"
#include "ui/widgets/SteppedDynamicProgressBar.h"

namespace gems {

struct CoinLayoutSettings {
  float scaleMultiplier = 1, spacing = 0;  // between the middles of the coins, in world units
};

// One toss, which is drawn already.
struct SpinGame {
  std::vector<CoinSpinData> Coins;
  bool IsDead = false;
  bool UserPickedHead = false;
};

// One to three coins over a stage, and the steps of a series above them.
class DravikMachine : public BaseMachine {
 public:
  Ref<CoinView> coinTemplate;
  Ref<Node> coinParent;
  Seconds spawnAnimDuration = 0.4s;
  std::vector<CoinLayoutSettings> layoutSettings{{1, 3}, {0.72f, 2.35f}, {0.5f, 1.48f}};
  Ref<SteppedDynamicProgressBar> progressBar;
  Ref<Text> prize;      // of a single toss, in the bar's place
  Ref<Node> spotlight;  // on the ground; it shrinks when the coins rise
  const AudioClip *idleSound = nullptr, *spinSound = nullptr;

  void Setup(const DravikModel& model, int riskIndex, int boardIndex);
  // Back to the first step, with the coins that are there.
  void ResetProgress();
  Task<> Spin(SpinGame game);

  const BaseLaneModel& NextLane() const { return _road->LaneAt(_currentStep, _riskIndex); }
  bool IsLastStep() const { return _currentStep + 1 == _road->StepCount(); }

  void OnDisable() override;

 private:
  void SetCoinCount(int count);
  void StartIdle();

  const DravikModel* _model = nullptr;
  const DravikRoadModel* _road = nullptr;
  int _riskIndex = 0, _currentStep = 0;
  ObjectPool<CoinView> _pool;
  std::vector<Ref<CoinView>> _activeCoins;  // from left to right
};

}  // namespace gems
