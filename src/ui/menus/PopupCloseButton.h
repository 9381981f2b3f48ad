#pragma once

#include "ui/menus/MenuManager.h"

namespace gems {

// Makes the button on its node return to the screen before.
class PopupCloseButton : public Component {
 public:
  void OnCreate() override;
  void ReturnPreviousMenu() { MenuManager::ReturnPreviousMenu(); }
};

}  // namespace gems
