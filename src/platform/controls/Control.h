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

  // Its own switch and those of the groups above it.
  bool IsUsable() const;
  ControlState state() const { return _state; }
  // `atOnce` as for the looks. By itself it does so in every frame.
  void ShowState(bool atOnce);

  void OnTouchDown(const Touch& touch) override;
  void OnTouchUp(const Touch& touch) override;

  void OnEnable() override;
  void OnLateUpdate() override;
  void OnDisable() override;

 protected:
  // Whether the touch that ends now, or has just ended, may do something: it was usable all the time.
  bool Reacts() const { return _accepted && IsUsable(); }
  // Away from a button, a finger presses it no more; a slider it still holds.
  virtual bool IsHeld() const;

 private:
  ControlState _state = ControlState::Normal;
  bool _accepted = false;  // the last press
  bool _pressed = false;
};

}  // namespace gems
