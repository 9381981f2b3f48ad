#pragma once

#include "games/specialty/brennel/GoalNetSimulation.h"
#include "platform/tween/Tween.h"

namespace gems {

enum class PostImpactBehavior { NetSlide, NetBounce, PartialSlide };

// What the ball does after a goal: it slides down the net, bounces out of it, or first one and then the
// other, and jumps on the ground until it lies still. Positions are those in the ball's parent and in the
// net, which are the same.
class PenaltyBallPostImpact : public Component {
 public:
  Ref<Node> ball;
  Ref<GoalNetSimulation> goalkeeperNet;
  Ref<Node> floor;  // the ball lies at its height

  // It comes in faster than it slides.
  float impactMomentumMultiplier = 3;
  Seconds momentumDecayDuration = 0.35s;
  float dampingScalePulse = 0.04f;
  Seconds dampingScaleDuration = 0.15s;

  float netSlideWeight = 0.4f, netBounceWeight = 0.3f, partialSlideWeight = 0.3f;

  float netSlideSpeed = 200, netSlideFrictionForce = 600;
  float netSlideSpinDecay = 0.92f;  // degrees for each unit
  float netSlideRandomness = 0.15f;

  float bounceSinkDistance = 15;
  Seconds bounceSinkDuration = 0.1s;
  float bounceForwardDistance = 80, bounceHeight = 50;
  Seconds bounceDuration = 0.5s;
  float bounceForwardScaleMultiplier = 1.3f;
  float bounceRandomness = 0.2f;

  float partialSlideMinRatio = 0.2f, partialSlideMaxRatio = 0.6f;

  Seconds floorBounceDuration = 0.25s;
  float floorBounceHeight = 20;
  int floorBounceCount = 2;
  float floorBounceDecay = 0.5f;

  void Init(float ballEndScale) { _ballEndScale = ballEndScale; }
  Task<> AnimateAsync();
  void Kill() { _motion.Kill(); }

  PostImpactBehavior PickPostImpactBehavior() const;

 private:
  // That share of the way down, or until it lies on the ground.
  Task<> AnimateNetSlide(float slideRatio);
  Task<> AnimateBounceToFloor();
  Task<> AnimateFloorBounce();
  float FloorHeight() const { return floor->LocalPosition().y; }
  // Larger, and back to its size.
  void Swell(float way, float by);

  float _ballEndScale = 1;
  Tween _motion;
};

}  // namespace gems
