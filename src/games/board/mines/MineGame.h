/*
 * Declares the mine game and the function that builds its screen.
 */
#pragma once

#include "platform/objects/Node.h"
#include "shell/config/GameKind.h"

namespace gems {

GameKind MineGame();
void BuildMines(Node& screen);

}  // namespace gems
