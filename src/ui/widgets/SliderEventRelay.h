#pragma once

#include "platform/canvas/Touch.h"
#include "platform/objects/Component.h"
#include "platform/tween/OwnedCall.h"

namespace gems {

// On a slider's node: says when the player lets go of its handle.
class SliderEventRelay : public Component, public ITouchDrag {
 public:
  OwnedCall onHandleReleased;

  void OnDragBegin(const Touch& /*touch*/) override {}
  void OnDrag(const Touch& /*touch*/) override {}
  void OnDragEnd(const Touch& /*touch*/) override { onHandleReleased("::onHandleReleased"); }
};

}  // namespace gems
