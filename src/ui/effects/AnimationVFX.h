#pragma once

#include "platform/animator/Animator.h"
#include "ui/effects/VFX.h"

namespace gems {

// Drawn by the animator beside it, which answers the trigger "Play". Its clip ends with HideAndComplete, or
// with Complete when the effect is no copy of a spawner and is to be played again.
class AnimationVFX : public VFX {
 public:
  void Play() override {
    _isPlaying = true;
    Ref<Animator>(Get<Animator>())->Trigger("Play");
  }
};

}  // namespace gems
