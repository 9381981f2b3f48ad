#pragma once

#include "games/specialty/brennel/GoalNetSimulation.h"
#include "platform/canvas/ParticleBurst.h"
#include "platform/tween/Tween.h"

namespace gems {

// At 0 the first value, at 1 the last one; the way bends towards the middle one without getting there.
template <typename T>
constexpr T QuadraticBezier(T from, T bend, T to, float way) {
  const float rest = 1 - way;
  return from * (rest * rest) + bend * (2 * rest * way) + to * (way * way);
}

// Carries the ball in a curve from the spot into the picture. Positions are those in the ball's parent.
class PenaltyBallFlight : public Component {
 public:
  Ref<Node> ball;
  Ref<GoalNetSimulation> goalkeeperNet;
  Seconds ballFlightDuration = 0.55s;
  float ballCurveStrength = 120;
  Curve ballSpeedCurve = Curve::SlowAtBothEnds();
  float ballStartScale = 1, ballEndScale = 0.35f;
  Curve ballScaleCurve = Curve::SlowAtBothEnds();
  float ballSpinRotations = 3;
  Ref<ParticleBurst> successParticleSystem, failParticleSystem;

  // Ends at the point. A goal hits the net there.
  Task<> AnimateAsync(Vec2 target, bool isGoal);
  void Kill();

  // Where the flight bends to: outwards, on the side to which the shot goes.
  Vec2 CalculateBezierControlPoint(Vec2 start, Vec2 end) const;

 private:
  void Arrive(bool isGoal);

  Tween _flight;
};

}  // namespace gems
