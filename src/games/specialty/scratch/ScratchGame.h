/*
 * Declares the entry points of the scratch card game.
 */
#pragma once

#include "platform/objects/Node.h"
#include "shell/config/GameKind.h"

namespace gems {

GameKind ScratchGame();
void BuildScratch(Node& screen);

}  // namespace gems
