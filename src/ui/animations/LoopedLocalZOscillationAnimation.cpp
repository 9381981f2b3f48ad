#include "ui/animations/LoopedLocalZOscillationAnimation.h"

namespace gems {

void LoopedLocalZOscillationAnimation::OnEnable() {
  _rest = target->rotation();
  const Vec3 side{0, 0, halfAmplitudeDegrees};
  _tween = Tween::Turn(target, _rest + side, duration, ease)
               .From(_rest - side)
               .Loops(kEndless, Loop::BackAndForth);
}

// Straight again, or it would lean a little more each time.
void LoopedLocalZOscillationAnimation::OnDisable() {
  _tween.Kill();
  if (target) target->SetRotation(_rest);
}

}  // namespace gems
