/*
 * Offers the game's description and the function that builds its screen.
 */
#pragma once

#include "platform/objects/Node.h"
#include "shell/config/GameKind.h"

namespace gems {

GameKind FishingGame();
void BuildFishing(Node& screen);

}  // namespace gems
