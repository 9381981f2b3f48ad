#pragma once

#include "platform/tween/Sequence.h"

namespace gems::HandAnimationUtils {

enum class AnimType { Slide, Click };

// A hand that shows the player what to do: it slides from one place to the other and back for as long as it
// may take, or taps the target. Places are in world units. With `willBeClosed` it is gone afterwards.
Sequence Animate(AnimType animType, const Ref<Node>& handObject, Vec2 startPos, Vec2 targetPos,
                 Seconds duration, Seconds delay, bool willBeClosed);

}  // namespace gems::HandAnimationUtils
