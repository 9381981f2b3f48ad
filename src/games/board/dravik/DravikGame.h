/*
 * Declares what gives the game's kind and what builds its screen.
 */
#pragma once

#include "platform/objects/Node.h"
#include "shell/config/GameKind.h"

namespace gems {

GameKind DravikGame();
void BuildDravik(Node& screen);

}  // namespace gems
