/*
 * Declares the description of Skarro and the builder of its screen.
 */
#pragma once

#include "platform/objects/Node.h"
#include "shell/config/GameKind.h"

namespace gems {

GameKind SkarroGame();
void BuildSkarro(Node& screen);

}  // namespace gems
