/*
 * Each CreateTween turns the fields a template has set into one tween for BaseAnimation to play,
 * and may first put the node at its start. Rectangle movements measure from one remembered place,
 * so that playing them repeatedly adds up no error.
 */
#include "ui/animations/Animations.h"

#include "platform/base/Random.h"

namespace gems {

Tween FadeAnimation::CreateTween() {
  const auto fade = Tween::Fade(canvasGroup, toOpacity, duration, ease);
  return fromOpacity ? fade.From(*fromOpacity) : fade;
}

Vec2 BaseRectAnimation::OriginalAnchoredPosition() {
  // Read only once: after a movement the node may stand elsewhere, and that must not become its
  // place.
  if (!_originalAnchoredPosition) _originalAnchoredPosition = targetRect->anchoredPosition();
  return *_originalAnchoredPosition;
}

Tween AnchorPositionAnimation::CreateTween() {
  const Vec2 original = OriginalAnchoredPosition();
  if (setStartPosition) targetRect->SetAnchoredPosition(from.value_or(original));
  return Tween::Move(targetRect, to.value_or(original), duration, ease);
}

Tween MotionAnimation::CreateTween() {
  const Vec2 original = OriginalAnchoredPosition(), offset = FromAnchoredPosition();
  // With its place at y 100 and an offset of -40, coming in jumps to 60 and rises to 100; going
  // out ends at 60. With keepY this jump still sets both axes.
  if (isIn && !isRelative) targetRect->SetAnchoredPosition(original + offset);
  if (!isIn && isRelative) targetRect->SetAnchoredPosition(original);

  const Vec2 to = isRelative ? offset : isIn ? original : original + offset;
  const auto start = [this](const auto& tween) -> Tween { return isRelative ? tween.Relative() : tween; };
  return keepY ? start(Tween::MoveX(targetRect, to.x, duration, ease))
               : start(Tween::Move(targetRect, to, duration, ease));
}

Tween RotateAnimation::CreateTween() { return Tween::Turn(targetRect, to, duration, ease).From(from); }

Tween ScaleAnimation::CreateTween() { return Tween::Scale(targetRect, to, duration, ease).From(from); }

Vec2 LoopedRandomizedMotionAnimation::FromAnchoredPosition() const {
  Random& random = Random::Default();
  const float x = random.Between(minAnchoredPosition.x, maxAnchoredPosition.x);
  return {x, random.Between(minAnchoredPosition.y, maxAnchoredPosition.y)};
}

void LoopedRotateAnimation::OnEnable() {
  // OnDisable has cancelled the old source, so its token would stop a new round at once.
  _enabled = {};
  if (playWhenEnabled) Play(_enabled.token()).Forget();
}

}  // namespace gems
