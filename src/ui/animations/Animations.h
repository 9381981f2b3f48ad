#pragma once

#include <optional>

#include "platform/canvas/Graphic.h"
#include "ui/animations/BaseAnimation.h"

namespace gems {

// The movements that templates choose from. Those of a rectangle move their own node unless told otherwise.

class FadeAnimation : public BaseAnimation {
 public:
  Ref<CanvasGroup> canvasGroup;
  std::optional<float> fromOpacity = 0;  // none: whatever it has at the moment
  float toOpacity = 1;

 protected:
  Tween CreateTween() override;
};

class BaseRectAnimation : public BaseAnimation {
 public:
  Ref<Node> targetRect = node();

  // Where the template has put it: all movements are measured from there, so that it always comes back.
  Vec2 OriginalAnchoredPosition();
  void OnCreate() override { OriginalAnchoredPosition(); }

 private:
  std::optional<Vec2> _originalAnchoredPosition;
};

// Between two places; one that isn't set is where the template has put it.
class AnchorPositionAnimation : public BaseRectAnimation {
 public:
  std::optional<Vec2> from, to;
  bool setStartPosition = false;  // jumps to `from` first

 protected:
  Tween CreateTween() override;
};

// In from somewhere beside its place, or out to there.
class MotionAnimation : public BaseRectAnimation {
 public:
  Vec2 fromAnchoredPosition;  // as seen from its place
  bool isIn = false;
  bool isRelative = false;  // by that much, on the way in from where it happens to be
  bool keepY = false;

  virtual Vec2 FromAnchoredPosition() const { return fromAnchoredPosition; }

 protected:
  Tween CreateTween() override;
};

// Degrees; through more than 360 it turns more than once.
class RotateAnimation : public BaseRectAnimation {
 public:
  Vec3 from, to;

 protected:
  Tween CreateTween() override;
};

class ScaleAnimation : public BaseRectAnimation {
 public:
  Vec2 from, to;

 protected:
  Tween CreateTween() override;
};

// --- The same without an end

template <typename Animation>
class Looped : public Animation {
 public:
  Looped() { this->loop = kEndless; }
};
using LoopedMotionAnimation = Looped<MotionAnimation>;
using LoopedScaleAnimation = Looped<ScaleAnimation>;

// Somewhere else each time it is played.
class LoopedRandomizedMotionAnimation : public LoopedMotionAnimation {
 public:
  Vec2 minAnchoredPosition, maxAnchoredPosition;

  Vec2 FromAnchoredPosition() const override;
};

class LoopedRotateAnimation : public Looped<RotateAnimation> {
 public:
  bool playWhenEnabled = false;

  void OnEnable() override;
  void OnDisable() override { _enabled.Cancel(); }

 private:
  CancellationSource _enabled;
};

}  // namespace gems
