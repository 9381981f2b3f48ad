/*
 * Declares the kind of the Limbo game and the builder of its screen.
 */
#pragma once

#include "platform/objects/Node.h"
#include "shell/config/GameKind.h"

namespace gems {

GameKind LimboGame();
void BuildLimbo(Node& screen);

}  // namespace gems
