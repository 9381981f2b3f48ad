/*
 * Draws the result of a shot before anything moves, and then plays it. Setup prices the points and
 * makes the machine ready; Draw takes that away, ShootAsync plays kick, dive, landing and outcome,
 * and PrepareShot restores the scene and makes it ready again. Boosts may call UpdateShootPoints
 * in between: whether the shot is a goal stays as drawn, but its price can change until the ball
 * lands.
 */
#include "games/specialty/brennel/BrennelMachine.h"

#include "foundation/events/SkillGameEvents.h"
#include "foundation/util/EnumerableUtils.h"
#include "platform/data/Amounts.h"
#include "platform/tasks/Waits.h"
#include "services/feedback/FeedbackManager.h"

namespace gems {
namespace {

constexpr Seconds kBeforeNext = 0.5s, kFade = 0.12s, kBetweenGolden = 0.03s;
constexpr float kFaded = 0.28f;

void BringBefore(Node& node, const Node& other) {
  // A higher sibling is drawn later and so in front. A node that is already in front stays where
  // it is.
  if (node.siblingIndex() < other.siblingIndex()) node.SetSiblingIndex(other.siblingIndex());
}

}  // namespace

// A miss pays 0. A goal pays by the multiplier kept at the landing, once there is one: with a bet
// of 100, a kept 3 gives 300 even if the point says 2 by now.
int64_t BrennelShot::Reward() const { return isGoal ? TimesTruncated(bet, Multiplier()) : 0; }

void BrennelMachine::OnCreate() {
  _ballStart = ball->LocalPosition();
  _ballStartScale = ball->scale();
}

void BrennelMachine::Setup(const BrennelRiskModel& risk) {
  // Only the address is kept, and UpdateShootPoints reads it again whenever a boost changes, so
  // the model has to outlive its use here.
  _risk = &risk;
  goalkeeperAnimator->Init(ballFlight->ballEndScale);
  ballPostImpact->Init(ballFlight->ballEndScale);
  UpdateShootPoints();
  PrepareShot();
}

void BrennelMachine::UpdateShootPoints() {
  const auto look = goldenGoalController->IsActive() ? ShootPointVisuals::Golden : ShootPointVisuals::Default;
  Seconds delay = 0s;
  // All are hidden first, since the risk before may have used points that this one lacks.
  for (const auto& point : shootPoints) point->node().SetActive(false);
  _activeShootPoints.clear();
  for (const ShootPointModel& model : _risk->ShootPoints) {
    const Ref<ShootPoint>& point = _activeShootPoints.emplace_back(shootPoints.at(model.Id));
    // Golden points follow one another: the first after 0.03 s, the second after 0.06 s. Without
    // the boost the delay stays 0.
    if (look == ShootPointVisuals::Golden) delay += kBetweenGolden;
    point->Configure(model, look, delay);
    point->ShowCovered(freezeController->IsActive() && freezeController->IsException(model.Id));
  }
}

void BrennelMachine::KillAllAnimations() {
  ballFlight->Kill();
  ballPostImpact->Kill();
  goalkeeperAnimator->Kill();
}

// --- A shot

BrennelShot BrennelMachine::Draw(Ref<ShootPoint> aimedAt, int64_t bet) {
  SetReadyToUse(false);
  if (freezeController->IsActive()) {
    const auto point = aimedAt ? aimedAt : freezeController->SelectShootPoint(_activeShootPoints);
    // In ice the probabilities don't count: the id of the point alone decides.
    return {point, freezeController->ResolveIsGoal(*point), bet};
  }
  const auto point = aimedAt ? aimedAt : EnumerableUtils::PickRandom(_activeShootPoints);
  return {point, point->IsGoal(), bet};
}

// Whoever stands in ice does not dive.
Task<> BrennelMachine::Dive(BrennelShot shot) {
  if (freezeController->IsActive()) co_return;
  const int id = shot.point->Id();
  // A goal sends him to a point far from the ball, a miss to the very point it flies to. The
  // result is the index into shootPoints, which are ordered by id.
  const int divesTo = shot.isGoal ? PenaltyGoalkeeperAnimator::PickDistantPoint(id) : id;
  const Vec2 at = shootPoints[divesTo]->node().LocalPosition();
  co_await goalkeeperAnimator->DiveAsync(divesTo, at, !shot.isGoal);
}

Task<> BrennelMachine::ShootAsync(BrennelShot shot) {
  shootPointsCanvasGroup->interactable = false;
  // The keeper goes in front of the points while he dives; PrepareShot turns that round again.
  BringBefore(goalkeeperAnimator->goalkeeper->node(), shootPointsCanvasGroup->node());
  Tween::Fade(shootPointsCanvasGroup, kFaded, kFade);
  FeedbackManager::Provider().Feed(kickSound).Feed(HapticPreset::MediumImpact);
  // Kept and not awaited here, or the ball would wait for the dive. It is awaited below, so the
  // shot does not end before the keeper has.
  const Task<> dive = Dive(shot);
  co_await ballFlight->AnimateAsync(shot.point->node().LocalPosition(), shot.isGoal);

  // Called before the outcome is shown, so that the menu fixes the multiplier at the moment of
  // landing and not after the net has swung.
  onArrived();
  if (shot.isGoal) {
    Raise(BrennelGoalEvent{.TotalReward = shot.Reward()});
    FeedbackManager::Provider().Feed(netSound).Feed(Feedback::PegCollision);
    co_await ballPostImpact->AnimateAsync();
  } else {
    FeedbackManager::Provider().Feed(Feedback::BallCatch);
    co_await goalkeeperAnimator->DeflectBallAsync();
  }
  co_await dive;
  co_await Delay(kBeforeNext, DestroyToken());
}

void BrennelMachine::PrepareShot() {
  KillAllAnimations();     // one of them may have failed, and the others go on
  ball->SetActive(false);  // or its trail would lead back there
  ball->SetActive(true);
  ball->SetLocalPosition(_ballStart);
  ball->SetScale(_ballStartScale);
  ball->SetRotation(0);
  shootPointsCanvasGroup->interactable = true;
  BringBefore(shootPointsCanvasGroup->node(), goalkeeperAnimator->goalkeeper->node());
  Tween::Fade(shootPointsCanvasGroup, 1, kFade);
  // Comes last: from here a new shot may be drawn, and it needs the ball on its spot and the
  // points open to a press.
  SetReadyToUse(true);
}

}  // namespace gems
