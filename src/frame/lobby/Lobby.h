#pragma once

#include "frame/menu/BaseMainMenu.h"

namespace gems {

// Everything around the game on its home screen: balance, level, settings, the column of buttons that lead to
// rewards, and the offers that come up by themselves. Call it between the backdrop and the game's own parts:
//
//   Backdrop(screen);
//   AddLobby(menu);
void AddLobby(BaseMainMenu& menu);

}  // namespace gems
