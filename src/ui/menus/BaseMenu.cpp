/*
 * Lets a screen close itself wherever it lies, or make way for another.
 */
#include "ui/menus/BaseMenu.h"

#include "ui/menus/MenuManager.h"

namespace gems {

void BaseMenu::ReturnPreviousMenu() { MenuManager::Service().CloseMenu(*this); }

void BaseMenu::RedirectToMoreApps() { MenuManager::Navigate(MenuType::MoreApps, {}, true); }

}  // namespace gems
