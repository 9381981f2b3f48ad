/*
 * Code can click without a press; a tap needs an accepted one.
 */
#include "platform/controls/Button.h"

namespace gems {

void Button::Click() {
  if (onAir() && IsUsable()) onClick();
}

void Button::OnTouchClick(const Touch& /*touch*/) {
  if (Reacts()) onClick();
}

}  // namespace gems
