/*
 * Declares the game's kind and the function that fills its screen.
 */
#pragma once

#include "platform/objects/Node.h"
#include "shell/config/GameKind.h"

namespace gems {

GameKind VestrelGame();
void BuildVestrel(Node& screen);

}  // namespace gems
