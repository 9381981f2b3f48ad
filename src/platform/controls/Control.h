#pragma once

#include "platform/canvas/Touch.h"
#include "platform/objects/Component.h"

namespace gems {

enum class ControlState { Normal, Pressed, Disabled };

// How a control shows its state. The theme's looks implement it and sit on the control's node.
class IControlLook {
 public:
  virtual ~IControlLook() = default;
  // `atOnce`: the control has just come up, so there is nothing to animate from.
  virtual void ShowState(ControlState state, bool atOnce) = 0;
};

// What buttons, toggles, sliders and text fields have in common: whether they react, and that one sees it.
class Control : public Component, public ITouchPress {
 public:
  bool interactable = true;

  // Whether it reacts: its own switch and those of the groups above it.
  bool Usable() const;
  ControlState state() const { return _state; }

  void OnTouchDown(const Touch& touch) override;
  void OnTouchUp(const Touch& touch) override;

  void OnEnable() override;
  void OnLateUpdate() override;
  void OnDisable() override;

 protected:
  // Off the control a finger doesn't press a button any more, but still holds a slider.
  virtual bool IsHeld() const;

 private:
  void Show(ControlState state, bool atOnce);

  ControlState _state = ControlState::Normal;
  bool _pressed = false;
};

}  // namespace gems
