#pragma once

#include "frame/machines/BaseMachine.h"
#include "games/specialty/brennel/PenaltyBallFlight.h"
#include "games/specialty/brennel/PenaltyBallPostImpact.h"
#include "games/specialty/brennel/PenaltyGoalkeeperAnimator.h"
#include "games/specialty/brennel/ShootPoint.h"

namespace gems {

// A shot, drawn before anything moves.
struct BrennelShot {
  Ref<ShootPoint> point;
  bool isGoal = false;

  // With what the point pays at this moment.
  int64_t Reward(int64_t bet) const;
};

// The goal with its points, the ball and the keeper.
class BrennelMachine : public BaseMachine {
 public:
  std::vector<Ref<ShootPoint>> shootPoints;  // by their ids
  Ref<CanvasGroup> shootPointsCanvasGroup;
  Ref<Node> ball;
  Ref<PenaltyBallFlight> ballFlight;
  Ref<PenaltyBallPostImpact> ballPostImpact;
  Ref<PenaltyGoalkeeperAnimator> goalkeeperAnimator;

  // Ready from then on.
  void Setup(const BrennelRiskModel& risk);

  // At that point, or at any when the player has aimed at none. Not ready until PrepareShot.
  BrennelShot Draw(Ref<ShootPoint> aimedAt);
  Task<> ShootAsync(BrennelShot shot, int64_t bet);
  // The ball is back on its spot.
  void PrepareShot();

  void OnCreate() override;
  void OnDestroy() override { KillAllAnimations(); }

 private:
  void ConfigurePoints(ShootPointVisuals look);
  void KillAllAnimations();

  const BrennelRiskModel* _risk = nullptr;
  std::vector<Ref<ShootPoint>> _activeShootPoints;
  Vec2 _ballStart, _ballStartScale;
};

}  // namespace gems
