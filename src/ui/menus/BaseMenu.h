#pragma once

#include "foundation/events/MenuType.h"
#include "ui/menus/UserInterface.h"

namespace gems {

// A screen that the menu service opens and closes.
class BaseMenu : public UserInterface {
 public:
  // Takes the place of all screens but the home screen, which waits below it. Others lie on top of what is
  // there.
  bool isRoot = false;
  // The screen that it belongs to; without it, it is not seen.
  gems::MenuType parentMenu = gems::MenuType::Main;

  virtual gems::MenuType MenuType() const = 0;

  // What its close button does.
  virtual void ReturnPreviousMenu();
  void RedirectToMoreApps();
};

}  // namespace gems
