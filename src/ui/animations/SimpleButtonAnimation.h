#pragma once

#include "platform/controls/Control.h"
#include "ui/theme/Theme.h"

namespace gems {

// The look of a button that is a picture of its own: it shrinks under the finger.
class SimpleButtonAnimation : public Component, public IControlLook {
 public:
  Ref<Node> animatable = node();
  Seconds duration = Pace::Press;
  Vec2 originalScale{1, 1}, targetScale{0.95f, 0.95f};
  bool completeExistingAnimations = true;

  void PlayAnimation(Vec2 scale);

  void ShowState(ControlState state, bool atOnce) override;

 private:
  bool _isPressed = false;
};

}  // namespace gems
