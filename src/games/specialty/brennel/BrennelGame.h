/*
 * Declares what gives the game's kind and what builds its screen.
 */
#pragma once

#include "platform/objects/Node.h"
#include "shell/config/GameKind.h"

namespace gems {

GameKind BrennelGame();
void BuildBrennel(Node& screen);

}  // namespace gems
