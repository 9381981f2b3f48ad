/*
 * Declares what gives the tower game's kind and builds its screen.
 */
#pragma once

#include "platform/objects/Node.h"
#include "shell/config/GameKind.h"

namespace gems {

GameKind FeruntGame();
void BuildFerunt(Node& screen);

}  // namespace gems
