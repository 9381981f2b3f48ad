#pragma once

#include "platform/canvas/Touch.h"
#include "platform/objects/Component.h"
#include "platform/objects/Delegate.h"

namespace gems {

// A switch that can be tapped, or swiped to the side that it should be on: right is on.
class SwipeToggle : public Component, public ITouchPress, public ITouchClick, public ITouchDrag {
 public:
  Ref<Node> onObject, offObject;  // either may be missing
  float minSwipeDistance = 40;    // canvas units
  Delegate<bool> onValueChanged;
  // For its look: also raised by quiet changes.
  Delegate<bool> onShown;

  bool isOn() const { return _isOn; }
  void SetSilentValue(bool on) { SetState(on, false); }
  void SetState(bool on, bool invokeEvent);
  void Toggle() { SetState(!_isOn, true); }

  void OnCreate() override { UpdateVisuals(); }
  void OnTouchDown(const Touch& touch) override;
  void OnTouchUp(const Touch& /*touch*/) override {}
  void OnTouchClick(const Touch& /*touch*/) override { Toggle(); }
  void OnDragBegin(const Touch& /*touch*/) override {}
  void OnDrag(const Touch& /*touch*/) override {}
  void OnDragEnd(const Touch& touch) override;

 private:
  void UpdateVisuals();

  bool _isOn = true;
};

}  // namespace gems
