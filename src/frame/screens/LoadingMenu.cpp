/*
 * Shows a spinner and, if it was opened with a time, goes back by itself after it.
 */
#include "frame/screens/LoadingMenu.h"

#include "ui/theme/Blocks.h"

namespace gems {

void LoadingMenu::OnAfterShow(const MenuParam& param) {
  BaseMenu::OnAfterShow(param);
  // Arguments left at their default still start the routine, with a wait of zero; only a missing
  // parameter keeps the screen open.
  if (const auto* args = param.As<Args>()) StartRoutine(ReturnAfter(args->CloseAutomatically));
}

Routine LoadingMenu::ReturnAfter(Seconds time) {
  co_yield time;
  ReturnPreviousMenu();
}

void BuildLoading(Node& screen) {
  screen.Add<LoadingMenu>().isRoot = true;
  Backdrop(screen, {.at = {0.5f, 0.5f}, .radius = {600, 600}, .strength = 0.1f});
  Spinner(screen, Place::Center({}, {220, 220}));
}

}  // namespace gems
