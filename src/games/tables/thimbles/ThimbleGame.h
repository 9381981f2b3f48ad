/*
 * Declares the game's kind and the builder of its screen.
 */
#pragma once

#include "platform/objects/Node.h"
#include "shell/config/GameKind.h"

namespace gems {

GameKind ThimbleGame();
void BuildThimbles(Node& screen);

}  // namespace gems
