#pragma once

#include <optional>
#include <vector>

#include "foundation/events/MenuType.h"
#include "platform/tasks/Task.h"
#include "ui/menus/MenuParam.h"

namespace gems {

class BaseMenu;

// Moves the player between the screens.
class IMenuService {
 public:
  virtual ~IMenuService() = default;

  // The one on top; None, with a warning, when there is no screen.
  virtual MenuType CurrentMenu() const = 0;
  // Shows the first screen.
  virtual Task<> InitializeAsync() = 0;
  // A screen is coming or going. What is asked for meanwhile comes after it; steps back are ignored.
  virtual bool IsNavigating() const = 0;
  virtual void NavigateMenu(MenuType menuType, MenuParam param, bool closeCurrentMenu) = 0;
  virtual void ReturnToPreviousMenu() = 0;
  virtual void CloseAllMenus(std::optional<MenuType> menuToNavigate,
                             const std::vector<MenuType>& exceptionMenus) = 0;
  // From wherever it lies, also while others come and go.
  virtual void CloseMenu(BaseMenu& menu) = 0;
  // None when that screen was never opened.
  virtual BaseMenu* GetMenu(MenuType menuType) const = 0;
};

}  // namespace gems
