#pragma once

#include "frame/menu/BaseMainMenu.h"

namespace gems {

// What teaches the game that this home screen belongs to lies below this node, and is known while the screen is
// on. A game adds its own where it builds the screen:
//
//   TutorialsOf(menu).Add<MineFirstStepTutorial>();
Node& TutorialsOf(BaseMainMenu& menu);

// What every game has: how to begin, unless the game explains that itself, and how to play for free.
void AddHomeTutorials(BaseMainMenu& menu);

}  // namespace gems
