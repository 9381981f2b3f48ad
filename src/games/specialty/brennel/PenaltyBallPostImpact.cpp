/*
 * Plays what follows a goal, from where the flight left the ball. AnimateAsync draws one of three
 * behaviors, runs slide, bounce or both in turn, and ends each of them with the small jumps on the
 * ground. The parts hand over through the ball itself: each reads its position anew and goes on
 * from there. Slide and sink drag the net along as they move.
 */
#include "games/specialty/brennel/PenaltyBallPostImpact.h"

#include "games/specialty/brennel/PenaltyBallFlight.h"
#include "platform/base/Random.h"
#include "platform/tasks/Waits.h"
#include "platform/tween/Sequence.h"

namespace gems {
namespace {

constexpr Vec2 kDown{0, -1};

// Around 1, by as much as the spread.
float Varied(float spread) { return 1 + Random::Default().Between(-spread, spread); }

}  // namespace

PostImpactBehavior PenaltyBallPostImpact::PickPostImpactBehavior() const {
  // The weights needn't add up to 1. With 0.4, 0.3 and 0.3 a draw of 0.35 slides, 0.55 bounces, as
  // 0.15 is left after the first weight, and 0.85 does both.
  const float drawn = Random::Default().Between(0, netSlideWeight + netBounceWeight + partialSlideWeight);
  if (drawn < netSlideWeight) return PostImpactBehavior::NetSlide;
  return drawn - netSlideWeight < netBounceWeight ? PostImpactBehavior::NetBounce
                                                  : PostImpactBehavior::PartialSlide;
}

Task<> PenaltyBallPostImpact::AnimateAsync() {
  const PostImpactBehavior behavior = PickPostImpactBehavior();
  if (behavior == PostImpactBehavior::NetSlide) co_await AnimateNetSlide(1);
  if (behavior == PostImpactBehavior::PartialSlide) {
    co_await AnimateNetSlide(Random::Default().Between(partialSlideMinRatio, partialSlideMaxRatio));
  }
  if (behavior != PostImpactBehavior::NetSlide) co_await AnimateBounceToFloor();
  co_await AnimateFloorBounce();
}

Task<> PenaltyBallPostImpact::AnimateNetSlide(float slideRatio) {
  Vec2 at = ball->LocalPosition();
  // From 90 with the net's bottom at -260, a ratio of 0.4 ends at -50. The floor is the limit when
  // it lies higher than that.
  const float end = std::max(Lerp(at.y, goalkeeperNet->GetNetBottomLocalY(), slideRatio), FloorHeight());
  const float cruise = netSlideSpeed * Varied(netSlideRandomness);
  Seconds elapsed = 0s;
  float spin = 0;
  for (; at.y > end; co_await NextFrame(DestroyToken())) {
    const Seconds frame = Clock::Get().DeltaTime();
    elapsed += frame;
    // Three times the cruising speed at first, evenly down to one: with a cruise of 400 it makes
    // 800 units a second after 0.175 s. The pull on the net fades by the same factor.
    const float momentum = Lerp(impactMomentumMultiplier, 1.0f, Clamp01(elapsed / momentumDecayDuration));
    const float way = frame.count() * cruise * momentum;
    at.x += way * std::sin(8 * Clock::Get().Time()) * 0.05f;
    // Stops exactly at the end, however long the frame was; that is also what finishes the loop.
    at.y = std::max(at.y - way, end);
    ball->SetLocalPosition(at);
    goalkeeperNet->ApplyDragForce(at, kDown, GoalNetSimulation::kUsual, netSlideFrictionForce * momentum);
    spin += way * netSlideSpinDecay;
    ball->SetRotation(spin);
    const float pulse = dampingScalePulse * (1 - Clamp01(elapsed / dampingScaleDuration));
    ball->SetScale(_ballEndScale * (1 + pulse));
  }
}

void PenaltyBallPostImpact::Swell(float way, float by) {
  // Largest halfway and back at the end scale when way is 1. The clamp keeps rounding in the sine
  // from making it smaller than that.
  ball->SetScale(_ballEndScale * (1 + by * Clamp01(std::sin(kPi * way))));
}

Task<> PenaltyBallPostImpact::AnimateBounceToFloor() {
  const Vec2 hit = ball->LocalPosition();
  _motion = Tween::Value(*this, 0, 1, bounceSinkDuration, Ease::OutQuad, [=, this](float way) {
    const Vec2 at = hit + kDown * (bounceSinkDistance * way);
    ball->SetLocalPosition(at);
    Swell(way, dampingScalePulse);
    goalkeeperNet->ApplyDragForce(at, kDown, GoalNetSimulation::kUsual, netSlideFrictionForce);
  });
  co_await _motion.Await(DestroyToken());

  const float strength = Varied(bounceRandomness), ground = FloorHeight();
  const Vec2 from = ball->LocalPosition();
  // The peak only bends the curve and isn't reached. From -50 to a ground at -260, with a strength
  // of 1, it is 0, yet the ball rises just to about -42 before it falls.
  const float peak = std::max(from.y, ground) + strength * bounceHeight;
  // To either side, at most 24 units with a strength of 1. The same strength goes into the height,
  // so a higher bounce can also go wider.
  const float aside = Random::Default().Between(-0.3f, 0.3f) * strength * bounceForwardDistance;
  Sequence bounce;
  bounce.Append(Tween::Value(*this, 0, 1, bounceDuration, Ease::InQuad, [=, this](float way) {
    ball->SetLocalPosition({from.x + aside * way, QuadraticBezier(from.y, peak, ground, way)});
    Swell(way, bounceForwardScaleMultiplier - 1);
  }));
  bounce.Join(Tween::Turn(ball, -720, bounceDuration, Ease::OutQuad));
  _motion = bounce;
  co_await bounce.Await(DestroyToken());
}

Task<> PenaltyBallPostImpact::AnimateFloorBounce() {
  const float ground = FloorHeight();
  const auto lift = [this, ground](float height) {
    ball->SetLocalPosition({ball->LocalPosition().x, ground + height});
  };
  lift(0);
  Sequence bounces;
  float share = 1;
  // Height and time shrink together. With the defaults the first jump takes 0.25 s and rises 10,
  // half of its 20, the second takes 0.125 s and rises 5.
  for (int i = 0; i < floorBounceCount; ++i, share *= floorBounceDecay) {
    bounces.Append(Tween::Value(*this, 0, 1, floorBounceDuration * share, Ease::Linear,
                                [lift, height = floorBounceHeight * share](float way) {
                                  lift(QuadraticBezier(0.0f, height, 0.0f, way));
                                }));
  }
  _motion = bounces;
  co_await bounces.Await(DestroyToken());
  lift(0);
  ball->SetScale(_ballEndScale);
}

}  // namespace gems
