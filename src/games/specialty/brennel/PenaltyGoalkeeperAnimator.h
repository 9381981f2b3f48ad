#pragma once

#include "foundation/components/TarvoBehaviour.h"
#include "foundation/states/StateBy.h"
#include "games/specialty/brennel/Goalkeeper.h"
#include "platform/canvas/RectMask.h"

namespace gems {

// Which points of the goal one dive covers.
enum class GoalkeeperDive { LeftCatch, RightCatch, MiddleCatch, BelowCatch };

// Sends the keeper to the ball or the wrong way, knocks a saved ball out of the picture, and has him in ice for a
// while.
class PenaltyGoalkeeperAnimator : public TarvoBehaviour {
 public:
  Ref<Node> ball;
  std::vector<Ref<Goalkeeper>> looks;  // "character" chooses one of them
  Ref<RectMask> iceMask;
  Seconds goalkeeperReactionDelay = 0.12s;
  Seconds deflectionDuration = 0.9s;
  float deflectionHeight = 0.5f * kUnitsPerWorld;
  float deflectionExitDistance = 5 * kUnitsPerWorld;

  void ConfigureVisual();
  void Init(float ballEndScale) { _ballEndScale = ballEndScale; }

  static GoalkeeperDive DiveFor(int point);
  // Any point that another dive covers.
  static int PickDistantPoint(int point);

  // To the point `at`, which is the ball's unless the shot is a goal. Ends when he has arrived; he lies and gets up
  // by himself.
  Task<> DiveAsync(int point, Vec2 at, bool isSave);
  // A saved ball jumps up and away.
  Task<> DeflectBallAsync();

  void SetFrozen(bool isFrozen);
  // From 0 to 1: the ice goes from the top on.
  void ShowMelted(float share);
  void Kill() { _deflection.Kill(); }

 private:
  Goalkeeper& Keeper() const { return *looks.at(_look); }

  size_t _look = 0;
  float _ballEndScale = 1;
  Tween _deflection;
};

}  // namespace gems
