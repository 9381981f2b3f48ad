/*
 * Plays the keeper's side of a shot as tasks that the caller awaits. One fixed table maps each
 * point to a dive, and both the pick of a wrong point and the dive itself go by it. A deflection
 * moves, shrinks and turns the ball in one sequence, a handle to which stays in a member so that
 * Kill can stop it.
 */
#include "games/specialty/brennel/PenaltyGoalkeeperAnimator.h"

#include "foundation/util/EnumerableUtils.h"
#include "games/specialty/brennel/BrennelModel.h"
#include "games/specialty/brennel/PenaltyBallFlight.h"
#include "platform/tasks/Waits.h"

namespace gems {
namespace {

constexpr GoalkeeperDive kDives[ShootPointModel::kPoints] = {
    GoalkeeperDive::LeftCatch,  GoalkeeperDive::RightCatch, GoalkeeperDive::LeftCatch,
    GoalkeeperDive::RightCatch, GoalkeeperDive::LeftCatch,  GoalkeeperDive::MiddleCatch,
    GoalkeeperDive::RightCatch, GoalkeeperDive::LeftCatch,  GoalkeeperDive::BelowCatch,
    GoalkeeperDive::RightCatch};

}  // namespace

GoalkeeperDive PenaltyGoalkeeperAnimator::DiveFor(int point) { return kDives[point]; }

// Distance here means another dive, not units: for point 0 the left dives at 0, 2, 4 and 7 drop
// out and six points remain. Since the table holds four dives, the list is never empty.
int PenaltyGoalkeeperAnimator::PickDistantPoint(int point) {
  std::vector<int> distant;
  for (int other = 0; other < ShootPointModel::kPoints; ++other) {
    if (DiveFor(other) != DiveFor(point)) distant.push_back(other);
  }
  return EnumerableUtils::PickRandom(distant);
}

Task<> PenaltyGoalkeeperAnimator::DiveAsync(int point, Vec2 at, bool isSave) {
  co_await Delay(goalkeeperReactionDelay, DestroyToken());
  const GoalkeeperDive dive = DiveFor(point);
  if (dive == GoalkeeperDive::LeftCatch || dive == GoalkeeperDive::RightCatch) {
    goalkeeper->DiveTo(at, isSave);
  } else {
    goalkeeper->Catch(dive == GoalkeeperDive::BelowCatch, isSave);
  }
  co_await Delay(Goalkeeper::kDive, DestroyToken());
}

Task<> PenaltyGoalkeeperAnimator::DeflectBallAsync() {
  Random& random = Random::Default();
  const Vec2 from = ball->LocalPosition();
  const float peak = from.y + deflectionHeight * random.Between(0.6f, 1),
              end = from.y + deflectionExitDistance;
  goalkeeper->ShowFace(Goalkeeper::Face::Glad);
  Sequence deflection;
  // The scale holds until way is 0.6 and then falls to nothing: at 0.8 the ball has half its end
  // scale.
  deflection.Append(Tween::Value(*this, 0, 1, deflectionDuration, Ease::OutCubic, [=, this](float way) {
    ball->SetLocalPosition({from.x, QuadraticBezier(from.y, peak, end, way)});
    ball->SetScale(_ballEndScale * (1 - Clamp01((way - 0.6f) / 0.4f)));
  }));
  deflection.Join(Tween::Turn(ball, random.Fraction() < 0.5 ? -540 : 540, deflectionDuration, Ease::OutQuad));
  _deflection = deflection;
  co_await deflection.Await(DestroyToken());
}

}  // namespace gems
