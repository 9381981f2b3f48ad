/*
 * Declares the kind of the game and the builder of its screen.
 */
#pragma once

#include "platform/objects/Node.h"
#include "shell/config/GameKind.h"

namespace gems {

GameKind HiloGame();
void BuildHilo(Node& screen);

}  // namespace gems
