/*
 * Boils the usable switches and the current press down to one state, and hands it to the looks on
 * the node when it changes.
 */
#include "platform/controls/Control.h"

#include "platform/canvas/HitTest.h"
#include "platform/canvas/touch/TouchInput.h"

namespace gems {

bool Control::IsUsable() const { return interactable && IsInteractable(node()); }

bool Control::IsHeld() const { return TouchInput::Get().IsOver(node()); }

void Control::OnTouchDown(const Touch& /*touch*/) {
  _accepted = _pressed = IsUsable();
  ShowState(false);
}

void Control::OnTouchUp(const Touch& /*touch*/) {
  _pressed = false;
  ShowState(false);
}

void Control::OnEnable() { ShowState(true); }

void Control::OnLateUpdate() {
  // The press stays refused even if the control is usable again before the finger lifts.
  if (_pressed && !IsUsable()) {
    _accepted = false;
    TouchInput::Get().LetGo(node());
  }
  ShowState(false);
}

void Control::OnDisable() {
  if (_pressed) TouchInput::Get().LetGo(node());
}

void Control::ShowState(bool atOnce) {
  const ControlState state = !IsUsable()            ? ControlState::Disabled
                             : _pressed && IsHeld() ? ControlState::Pressed
                                                    : ControlState::Normal;
  // Looks are spared repeats; `atOnce` gets through because a control that comes up must show even
  // an unchanged state.
  if (state == _state && !atOnce) return;
  _state = state;
  for (IControlLook* look : node().GetAll<IControlLook>()) look->ShowState(state, atOnce);
}

}  // namespace gems
