/*
 * Builds the sequence of a pointing hand and returns it to the caller. Animate resets the hand,
 * waits, and lets either a slide or a click add its steps; both grow the hand from nothing and
 * shrink it again. A click uses neither the start position nor the duration.
 */
#include "ui/animations/HandAnimationUtils.h"

#include <cmath>

namespace gems {
namespace {

void AddSlide(Sequence& sequence, const Ref<Node>& hand, Vec2 from, Vec2 to, Seconds duration) {
  // The 0.6 s are for growing and shrinking, the rest is for passes of one second: 5 s leave 4.4,
  // so 4 passes. There is at least one, however short the duration. An odd number ends at the far
  // place, an even one back at the start.
  const float passes = std::floor(std::max(1.0f, duration.count() - 0.6f));
  sequence.Append(Tween::MoveWorld(hand, from, 0s));
  sequence.Append(Tween::Scale(hand, 1, 0.3s, Ease::OutBack));
  sequence.Append(
      Tween::MoveWorld(hand, to, 1s, Ease::InOutSine).Loops(static_cast<int>(passes), Loop::BackAndForth));
  sequence.Append(Tween::Scale(hand, 0, 0.3s, Ease::InBack));
}

void AddClick(Sequence& sequence, const Ref<Node>& hand, Vec2 at) {
  sequence.Append(Tween::MoveWorld(hand, at, 0s));
  sequence.Append(Tween::Scale(hand, 1, 0.8s, Ease::OutBack)).Wait(0.4s);
  sequence.Append(Tween::Scale(hand, 0.8f, 0.3s, Ease::InQuad));
  sequence.Append(Tween::Scale(hand, 1, 0.3s, Ease::OutQuad));
  // Two loops of 0.3 s tilt the hand and bring it back, outlasting the scaling beside them; the
  // taps begin once it is upright.
  sequence.Join(Tween::Rotate(hand, 15, 0.3s, Ease::InOutSine).Loops(2, Loop::BackAndForth));
  for (int tap = 0; tap < 3; ++tap) {
    sequence.Append(Tween::Scale(hand, 0.85f, 0.12s, Ease::InQuad));
    sequence.Append(Tween::Scale(hand, 1, 0.12s, Ease::OutQuad));
  }
  sequence.Append(Tween::Scale(hand, 0, 0.3s, Ease::InBack));
}

}  // namespace

Sequence HandAnimationUtils::Animate(AnimType animType, const Ref<Node>& handObject, Vec2 startPos,
                                     Vec2 targetPos, Seconds duration, Seconds delay, bool willBeClosed) {
  handObject->SetActive(true);
  // Set now and not in the sequence, so that nothing shows during the delay.
  handObject->SetScale(0);
  handObject->SetRotation(0);

  Sequence sequence;
  sequence.Wait(delay);
  if (animType == AnimType::Slide) {
    AddSlide(sequence, handObject, startPos, targetPos, duration);
  } else {
    AddClick(sequence, handObject, targetPos);
  }
  sequence.OnComplete({handObject, [hand = handObject, willBeClosed] {
                         if (willBeClosed) hand->SetActive(false);
                         hand->SetRotation(0);
                       }});
  return sequence;
}

}  // namespace gems
