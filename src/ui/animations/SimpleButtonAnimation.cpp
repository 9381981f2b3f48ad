/*
 * Scales the picture when the control's state changes to or from pressed.
 */
#include "ui/animations/SimpleButtonAnimation.h"

#include "platform/tween/Tween.h"

namespace gems {

void SimpleButtonAnimation::ShowState(ControlState state, bool /*atOnce*/) {
  const bool isPressed = state == ControlState::Pressed;
  // Changes between other states end here, so they neither repeat the press nor disturb a running
  // tween.
  if (std::exchange(_isPressed, isPressed) == isPressed) return;
  if (isPressed) Theme::Get().onPressed(node());
  completeExistingAnimations ? CompleteTweens(animatable) : KillTweens(animatable);
  PlayAnimation(isPressed ? targetScale : originalScale);
}

void SimpleButtonAnimation::PlayAnimation(Vec2 scale) { Tween::Scale(animatable, scale, duration); }

}  // namespace gems
