/*
 * Declares the game's description and the function that builds its screen.
 */
#pragma once

#include "platform/objects/Node.h"
#include "shell/config/GameKind.h"

namespace gems {

GameKind OrmiskGame();
void BuildOrmisk(Node& screen);

}  // namespace gems
