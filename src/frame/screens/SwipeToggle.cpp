/*
 * Holds a state that taps, swipes and code all change through SetState, which updates the look
 * before it tells the listeners.
 */
#include "frame/screens/SwipeToggle.h"

#include "ui/theme/Theme.h"

namespace gems {

void SwipeToggle::SetState(bool on, bool invokeEvent) {
  if (_isOn == on) return;
  _isOn = on;
  UpdateVisuals();
  if (invokeEvent) onValueChanged(on);
}

void SwipeToggle::UpdateVisuals() {
  if (onObject) onObject->SetActive(_isOn);
  if (offObject) offObject->SetActive(!_isOn);
  onShown(_isOn);
}

void SwipeToggle::OnTouchDown(const Touch& /*touch*/) { Theme::Get().onPressed(node()); }

void SwipeToggle::OnDragEnd(const Touch& touch) {
  const float way = touch.position.x - touch.pressPosition.x;
  // Swiping to the side that is already set changes nothing, unlike a tap.
  if (std::abs(way) >= minSwipeDistance) SetState(way > 0, true);
}

}  // namespace gems
