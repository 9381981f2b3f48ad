/*
 * Set stores and shows the new state before it raises onChanged, so handlers see the finished
 * switch; setting the present state again does nothing, which ends loops.
 */
#include "platform/controls/Toggle.h"

namespace gems {

void Toggle::Set(bool on) {
  if (on == _isOn) return;
  SetQuietly(on);
  onChanged(on);
}

void Toggle::SetQuietly(bool on) {
  if (on == _isOn) return;
  _isOn = on;
  ShowValue();
}

void Toggle::OnTouchClick(const Touch& /*touch*/) {
  if (Reacts()) Set(!_isOn);
}

void Toggle::OnEnable() {
  Control::OnEnable();
  ShowValue();
}

void Toggle::ShowValue() {
  if (shownWhenOn) shownWhenOn->SetActive(_isOn);
  if (shownWhenOff) shownWhenOff->SetActive(!_isOn);
  onShown(_isOn);
}

}  // namespace gems
