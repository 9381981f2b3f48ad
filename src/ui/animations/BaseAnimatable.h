#pragma once

#include "foundation/components/TarvoBehaviour.h"
#include "ui/animations/BaseAnimation.h"

namespace gems {

// What may animate when it comes and when it goes.
class BaseAnimatable : public TarvoBehaviour {
 public:
  Ref<BaseAnimation> inAnimation, outAnimation;

  // Without an animation these end at once.
  Task<> PlayInAnimationAsync(CancellationToken token) { return Play(inAnimation, token); }
  Task<> PlayOutAnimationAsync(CancellationToken token) { return Play(outAnimation, token); }

 private:
  static Task<> Play(Ref<BaseAnimation> animation, CancellationToken token) {
    if (animation) co_await animation->Play(token);
  }
};

}  // namespace gems
