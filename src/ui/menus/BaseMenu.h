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
  // Hands out one thing at a time: whoever opens it while it is in view waits for its turn. Without that it is the
  // same screen to everybody, and opening it again changes nothing.
  bool takesTurns = false;
  // For so long after it began to leave, what lies under it takes no touches. Where its last button was, there may
  // be one that costs gems.
  Seconds holdsTouches{};
  static constexpr Seconds kSecondTap = 400ms;  // by then a hasty finger has tapped again

  virtual gems::MenuType MenuType() const = 0;

  // What its close button does.
  virtual void ReturnPreviousMenu();
  void RedirectToMoreApps();
};

}  // namespace gems
