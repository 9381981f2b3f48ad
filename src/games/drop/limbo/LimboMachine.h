#pragma once

#include <memory>

#include "foundation/draws/CachedRandomDistribution.h"
#include "frame/machines/BaseMachine.h"
#include "games/drop/limbo/LimboModel.h"
#include "platform/tasks/Task.h"

namespace gems {

struct LimboResult {
  float GeneratedMultiplier = 0;
  bool IsWin = false;  // it reached the target
};

// Draws the result of a round, and plays the ball that a spring throws up and that hovers while the result
// counts up.
class LimboMachine : public BaseMachine {
 public:
  Ref<Node> ball, spring, environment;

  float ballLaunchHeight = 70;
  Seconds ballLaunchDuration = 0.22s;
  float springPushHeight = 42;
  Seconds springPushDuration = 0.05s;
  float minFlightHeight = 120;
  Vec2 swayAmount{8, 3};
  Vec2 swaySpeed{6, 9};
  float ballExitHeight = 220;
  Seconds ballExitDuration = 0.18s;
  Seconds resetDelayAfterExit = 0.06s;
  float environmentDropY = 140;
  Seconds environmentDropDuration = 0.2s;
  Seconds environmentResetDuration = 0.24s;

  // Ready from then on.
  void Setup(const LimboModel& model, const LimboSegmentModel& segment, int riskIndex, int boardIndex);
  // Not ready until the ball is back.
  LimboResult Spin(float selectedTargetMultiplier);

  void ResetRoundVisuals();
  Task<> PlayLaunchAsync();
  // While the result counts up: the ball rises with it.
  void UpdateVisualsByMultiplier(float currentMultiplier, float finalMultiplier);
  Task<> PlayExitAndReturnToIdleAsync();

  Vec2 BallPosition() const { return ball->WorldPosition(); }
  bool IsInAir() const { return _state == VisualState::InAir; }

  void OnCreate() override;

 private:
  enum class VisualState { Idle, Launching, InAir, Exiting };

  void StopAnimations();

  const LimboBoardModel* _board = nullptr;
  std::unique_ptr<CachedRandomDistribution> _distribution;

  VisualState _state = VisualState::Idle;
  Vec2 _ballStart, _springStart, _environmentStart;
  Vec2 _airborneAt;
  float _airborneSince = 0;
};

}  // namespace gems
