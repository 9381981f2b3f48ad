#pragma once

#include "foundation/components/TarvoBehaviour.h"
#include "foundation/events/PlayEvents.h"
#include "platform/tween/Tween.h"

namespace gems {

// Shakes its target when somebody asks for it. Only a stronger shake takes the place of a running one.
class ShakeController : public TarvoBehaviour {
 public:
  Ref<Node> shakeTarget;

  void OnEnable() override;
  void OnDisable() override;

 private:
  void OnShakeRequested(const ShakeRequestEvent& request);
  void Reset();

  Tween _shake;
  Vec2 _rest;
  float _strength = 0;
};

}  // namespace gems
