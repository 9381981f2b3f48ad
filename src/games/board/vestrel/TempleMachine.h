#pragma once

#include "foundation/timer/Timer.h"
#include "frame/machines/BaseMachine.h"
#include "games/board/vestrel/TemplePath.h"
#include "games/board/vestrel/TempleRun.h"
#include "games/board/vestrel/VestrelCharacter.h"
#include "games/board/vestrel/VestrelControlGroup.h"

namespace gems {

// The run: where the hen is, how long she may think, and which boulders come.
class TempleMachine : public BaseMachine {
 public:
  static constexpr int kLanes = 3, kMiddle = 1;

  Ref<PropSpawner> propSpawner;
  Ref<ObstacleSpawner> obstacleSpawner;
  Ref<MultiplierBoard> multiplierBoard;
  Ref<LaneSelectionCountdownView> laneSelectionCountdownView;
  Ref<TemplePath> path;
  Ref<VestrelCharacter> character;
  Ref<CanvasGroup> templeLight;  // falls on her when she has won

  Delegate<> LaneSelectionTimedOut;
  Delegate<> onHit;  // the hen, by a boulder

  void Setup(const VestrelModel& model, const TempleRiskModel& risk);
  void ResetMachine();
  void StartGame();

  int CurrentLaneIndex() const { return _lane; }
  TempleRun& run() { return _run; }
  // Into the lane, and then the boulders come.
  Task<> Run(int lane, bool isPassed);
  // The sign of what was won stays until its gems have left.
  void Pass(float multiplier);
  void Celebrate();

  void StartLaneSelectionTimer();
  void StopLaneSelectionTimer();

  void OnDisable() override { StopLaneSelectionTimer(); }

 private:
  void SelectLane(int lane);
  void StopAtBoulder();
  std::vector<int> DecideRockLaneIndexes(bool isPassed) const;
  void ShowSigns();
  void OnTimerTick();
  void OnTimeOver();

  const VestrelModel* _model = nullptr;
  const TempleRiskModel* _risk = nullptr;
  TempleRun _run;
  int _lane = kMiddle;
  Tween _nextSigns;
  Timer _timer{
      0, 0, {*this, &TempleMachine::OnTimerTick}, {*this, &TempleMachine::OnTimeOver}, TimeMode::GameTime};
};

}  // namespace gems
