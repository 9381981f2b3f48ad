#pragma once

#include "games/specialty/brennel/Goalkeeper.h"

namespace gems {

// Which points of the goal one dive covers.
enum class GoalkeeperDive { LeftCatch, RightCatch, MiddleCatch, BelowCatch };

// Sends the keeper to the ball or the wrong way, and knocks a saved ball out of the picture.
class PenaltyGoalkeeperAnimator : public Component {
 public:
  Ref<Node> ball;
  Ref<Goalkeeper> goalkeeper;
  Seconds goalkeeperReactionDelay = 0.12s;
  Seconds deflectionDuration = 0.9s;
  float deflectionHeight = 0.5f * kUnitsPerWorld;
  float deflectionExitDistance = 5 * kUnitsPerWorld;

  void Init(float ballEndScale) { _ballEndScale = ballEndScale; }

  static GoalkeeperDive DiveFor(int point);
  // Any point that another dive covers.
  static int PickDistantPoint(int point);

  // To the point `at`, which is the ball's unless the shot is a goal. Ends when he has arrived; he lies and
  // gets up by himself.
  Task<> DiveAsync(int point, Vec2 at, bool isSave);
  // A saved ball jumps up and away.
  Task<> DeflectBallAsync();

  void Kill() { _deflection.Kill(); }

 private:
  float _ballEndScale = 1;
  Tween _deflection;
};

}  // namespace gems
