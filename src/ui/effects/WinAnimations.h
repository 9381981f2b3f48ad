#pragma once

#include "platform/base/Random.h"
#include "platform/tween/Sequence.h"

namespace gems {

// How effects move when something was won. Each gives a sequence that is yet to run, as a step of another one
// or by itself. Distances are world units.

struct Pop {
  Vec2 scale{1, 1};
  float upMove = Random::Default().Between(0.6f, 1);
  float downMove = -0.2f;
  Vec2 finalScale;
};
// Grows and rises, then falls away.
Sequence DefaultAnimation(const Ref<Node>& effect, const Pop& pop = {});

// To where the attractor is now: up first, in an arc over it, straight into it, or in an arc that ends from below.
Sequence ReactiveAttractMoveAnimation(const Ref<Node>& effect, const Ref<Node>& attractor);
Sequence AttractedArcMoveAnimation(const Ref<Node>& effect, const Ref<Node>& attractor);
Sequence DirectAttractMoveAnimation(const Ref<Node>& effect, const Ref<Node>& attractor);
Sequence FromBelowAttractMoveAnimation(const Ref<Node>& effect, const Ref<Node>& attractor);

// An amount with something behind it that shines. At the end all of it is as it was, to be hidden in the same
// frame.
struct SlotTextAnimationParams {
  Ref<Node> effect;  // the whole
  Ref<Node> winObject;
  Ref<CanvasGroup> winObjectCanvas;
  Ref<Text> displayText;
  float rise;      // of all but the largest
  bool turnsGold;  // a medium one
};
// Fades in while it rises.
Sequence SmallSlotAnimation(const SlotTextAnimationParams& win);
// Its two parts meet from both sides.
Sequence MediumSlotAnimation(const SlotTextAnimationParams& win);
// Springs up, rises, spins and shrinks away.
Sequence BigSlotAnimation(const SlotTextAnimationParams& win);

}  // namespace gems
