#pragma once

#include <optional>

#include "frame/machines/BaseMachine.h"
#include "games/specialty/brennel/FreezeController.h"
#include "games/specialty/brennel/GoldenGoalController.h"
#include "games/specialty/brennel/PenaltyBallFlight.h"
#include "games/specialty/brennel/PenaltyBallPostImpact.h"
#include "games/specialty/brennel/PenaltyGoalkeeperAnimator.h"
#include "games/specialty/brennel/ShootPoint.h"
#include "platform/sound/Audio.h"

namespace gems {

// A shot, drawn before anything moves.
struct BrennelShot {
  Ref<ShootPoint> point;
  bool isGoal = false;
  int64_t bet = 0;
  std::optional<float> landedMultiplier;  // that its point had when the ball landed

  float Multiplier() const { return landedMultiplier.value_or(point->Multiplier()); }
  int64_t Reward() const;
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
  Ref<FreezeController> freezeController;
  Ref<GoldenGoalController> goldenGoalController;
  const AudioClip *kickSound = nullptr, *netSound = nullptr;

  Delegate<> onArrived;  // the ball, in the net or in the keeper's hands

  // Ready from then on.
  void Setup(const BrennelRiskModel& risk);

  // At that point, or at any when the player has aimed at none. Not ready until PrepareShot.
  BrennelShot Draw(Ref<ShootPoint> aimedAt, int64_t bet);
  Task<> ShootAsync(BrennelShot shot);
  // The ball is back on its spot.
  void PrepareShot();

  bool IsBoosted() const { return freezeController->IsActive() || goldenGoalController->IsActive(); }
  // What they pay and how they look, as the boosts say: these may begin and end under a flying ball.
  void UpdateShootPoints();

  void OnCreate() override;
  void OnDestroy() override { KillAllAnimations(); }

 private:
  Task<> Dive(BrennelShot shot);
  void KillAllAnimations();

  const BrennelRiskModel* _risk = nullptr;
  std::vector<Ref<ShootPoint>> _activeShootPoints;
  Vec2 _ballStart, _ballStartScale;
};

}  // namespace gems
