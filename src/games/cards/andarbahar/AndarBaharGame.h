/*
 * Declares the game's description and the builder of its screen.
 */
#pragma once

#include "platform/objects/Node.h"
#include "shell/config/GameKind.h"

namespace gems {

GameKind AndarBaharGame();
void BuildAndarBahar(Node& screen);

}  // namespace gems
