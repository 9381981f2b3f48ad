/*
 * Declares the forge's kind and the function that fills its screen.
 */
#pragma once

#include "platform/objects/Node.h"
#include "shell/config/GameKind.h"

namespace gems {

GameKind ForgeGame();
void BuildForge(Node& screen);

}  // namespace gems
