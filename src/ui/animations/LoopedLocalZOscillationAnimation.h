#pragma once

#include "platform/tween/Tween.h"

namespace gems {

// Rocks gently.
class LoopedLocalZOscillationAnimation : public Component {
 public:
  Ref<Node> target = node();
  float halfAmplitudeDegrees = 0.5f;
  Seconds duration = 1.5s;  // from one side to the other
  Ease ease = Ease::InOutSine;

  void OnEnable() override;
  void OnDisable() override;

 private:
  Vec3 _rest;
  Tween _tween;
};

}  // namespace gems
