/*
 * Flies the ball along a quadratic curve while it spins and changes its scale. At the end Arrive
 * bursts the particles where the ball is and, for a goal, dents the net there.
 */
#include "games/specialty/brennel/PenaltyBallFlight.h"

#include "platform/tween/Sequence.h"

namespace gems {

Vec2 PenaltyBallFlight::CalculateBezierControlPoint(Vec2 start, Vec2 end) const {
  const Vec2 direction = (end - start).Normalized();
  const float side = start.x <= end.x ? -ballCurveStrength : ballCurveStrength;
  // Pushes the middle of the way sideways. From (0, -600) to (350, 170) the middle is (175, -215)
  // and the bend about (284, -265); the ball passes 60 units beside the straight line, half of the
  // 120.
  return (start + end) / 2 + Vec2{-direction.y, direction.x} * side;
}

Task<> PenaltyBallFlight::AnimateAsync(Vec2 target, bool isGoal) {
  // Also stills the net, so a new shot doesn't start with the last dent.
  Kill();
  const Vec2 start = ball->LocalPosition(), bend = CalculateBezierControlPoint(start, target);
  Sequence flight;
  flight.Append(Tween::Value(*this, 0, 1, ballFlightDuration, ballSpeedCurve, [=, this](float way) {
    ball->SetLocalPosition(QuadraticBezier(start, bend, target, way));
    ball->SetScale(Lerp(ballStartScale, ballEndScale, Clamp01(ballScaleCurve.At(way))));
  }));
  flight.Join(Tween::Turn(ball, -360 * ballSpinRotations, ballFlightDuration, Ease::Linear));
  flight.Call({*this, [this, isGoal] { Arrive(isGoal); }});
  _flight = flight;
  co_await flight.Await(DestroyToken());
}

void PenaltyBallFlight::Arrive(bool isGoal) {
  const Vec2 at = ball->LocalPosition();
  const auto& pieces = isGoal ? successParticleSystem : failParticleSystem;
  pieces->Burst(at);
  if (isGoal) goalkeeperNet->ApplyBallImpact(at);
}

void PenaltyBallFlight::Kill() {
  _flight.Kill();
  goalkeeperNet->ResetNet();
}

}  // namespace gems
