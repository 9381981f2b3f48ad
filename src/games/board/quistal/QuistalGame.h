/*
 * Declares the game's description and the builder of its screen.
 */
#pragma once

#include "platform/objects/Node.h"
#include "shell/config/GameKind.h"

namespace gems {

GameKind QuistalGame();
void BuildQuistal(Node& screen);

}  // namespace gems
