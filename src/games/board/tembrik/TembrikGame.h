/*
 * Declares the entry point of the game and its screen's builder.
 */
#pragma once

#include "platform/objects/Node.h"
#include "shell/config/GameKind.h"

namespace gems {

GameKind TembrikGame();
void BuildTembrik(Node& screen);

}  // namespace gems
