/*
 * Declares the Sic Bo game's description and the builder of its screen.
 */
#pragma once

#include "platform/objects/Node.h"
#include "shell/config/GameKind.h"

namespace gems {

GameKind SicBoGame();
void BuildSicBo(Node& screen);

}  // namespace gems
