#include "games/specialty/brennel/BrennelMachine.h"

#include "foundation/events/SkillGameEvents.h"
#include "foundation/util/EnumerableUtils.h"
#include "platform/data/Amounts.h"
#include "platform/tasks/Waits.h"
#include "services/feedback/FeedbackManager.h"

namespace gems {
namespace {

constexpr Seconds kBeforeNext = 0.5s, kFade = 0.12s;
constexpr float kFaded = 0.28f, kResultVolume = 0.3f;

}  // namespace

int64_t BrennelShot::Reward(int64_t bet) const { return isGoal ? TimesTruncated(bet, point->Multiplier()) : 0; }

void BrennelMachine::OnCreate() {
  _ballStart = ball->LocalPosition();
  _ballStartScale = ball->scale();
}

void BrennelMachine::Setup(const BrennelRiskModel& risk) {
  _risk = &risk;
  goalkeeperAnimator->ConfigureVisual();
  goalkeeperAnimator->Init(ballFlight->ballEndScale);
  ballPostImpact->Init(ballFlight->ballEndScale);
  KillAllAnimations();
  ConfigurePoints(ShootPointVisuals::Default);
  PrepareShot();
}

void BrennelMachine::ConfigurePoints(ShootPointVisuals look) {
  for (const auto& point : shootPoints) point->node().SetActive(false);
  _activeShootPoints.clear();
  for (const ShootPointModel& model : _risk->ShootPoints) {
    const Ref<ShootPoint>& point = shootPoints.at(static_cast<size_t>(model.Id));
    const bool isGolden = look == ShootPointVisuals::Golden;
    point->Configure(model, isGolden ? model.GoldenGoalMultiplier : model.Multiplier, look);
    _activeShootPoints.push_back(point);
  }
}

void BrennelMachine::KillAllAnimations() {
  ballFlight->Kill();
  ballPostImpact->Kill();
  goalkeeperAnimator->Kill();
}

// --- A shot

BrennelShot BrennelMachine::Draw(Ref<ShootPoint> aimedAt) {
  SetReadyToUse(false);
  const Ref<ShootPoint> point = aimedAt ? aimedAt : EnumerableUtils::PickRandom(_activeShootPoints);
  return {point, point->IsGoal()};
}

Task<> BrennelMachine::ShootAsync(BrennelShot shot, int64_t bet) {
  shootPointsCanvasGroup->interactable = false;
  Tween::Fade(shootPointsCanvasGroup, kFaded, kFade);
  FeedbackManager::Provider().Feed(Feedback::BallKick);
  const auto id = static_cast<int>(std::ranges::find(shootPoints, shot.point) - shootPoints.begin());
  const int divesTo = shot.isGoal ? PenaltyGoalkeeperAnimator::PickDistantPoint(id) : id;
  const Task<> dive = goalkeeperAnimator->DiveAsync(
      divesTo, shootPoints[static_cast<size_t>(divesTo)]->node().LocalPosition(), !shot.isGoal);
  co_await ballFlight->AnimateAsync(shot.point->node().LocalPosition(), shot.isGoal);

  if (shot.isGoal) {
    Raise(BrennelGoalEvent{.TotalReward = shot.Reward(bet)});
    FeedbackManager::Provider().Feed(Feedback::PegCollision).Feed(Feedback::Success, {.volume = kResultVolume});
    co_await ballPostImpact->AnimateAsync();
  } else {
    FeedbackManager::Provider().Feed(Feedback::BallCatch).Feed(Feedback::Fail, {.volume = kResultVolume});
    co_await goalkeeperAnimator->DeflectBallAsync();
  }
  co_await dive;
  co_await Delay(kBeforeNext, DestroyToken());
}

void BrennelMachine::PrepareShot() {
  ball->SetLocalPosition(_ballStart);
  ball->SetScale(_ballStartScale);
  ball->SetRotation(0);
  shootPointsCanvasGroup->interactable = true;
  Tween::Fade(shootPointsCanvasGroup, 1, kFade);
  SetReadyToUse(true);
}

}  // namespace gems
