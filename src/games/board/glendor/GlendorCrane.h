#pragma once

#include "games/board/glendor/GlendorFloor.h"

namespace gems {

// Sweeps over the tower with the next floor on its hook, which swings after it.
class GlendorCrane : public Component {
 public:
  static constexpr float kStart = 220;  // degrees on its arc

  Ref<Node> craneArm, craneHook, ropes, blockAttachPoint;
  float movementSpeed = 70;  // degrees a second along its arc

  void Attach(GlendorFloor& floor);
  Task<> Rise();
  Task<> ComeDown();
  // When there is nothing more to build, and when there is again.
  void GoAway();
  void Return();

  void OnUpdate() override;

 private:
  void PlaceArm();
  void Swing(float moved, float time);

  float _phase = 0;  // 0 at one end of the arc, 1 at the other, 2 back at the first
  float _angle = kStart, _swing = 0, _swingSpeed = 0;
  float _raised = 0;
};

GlendorCrane& AddGlendorCrane(Node& parent);

}  // namespace gems
