/*
 * Ties a button's click to the menu service's step back.
 */
#include "ui/menus/PopupCloseButton.h"

#include "platform/controls/Button.h"

namespace gems {

void PopupCloseButton::OnCreate() {
  Get<Button>()->onClick.Add(*this, &PopupCloseButton::ReturnPreviousMenu);
}

}  // namespace gems
