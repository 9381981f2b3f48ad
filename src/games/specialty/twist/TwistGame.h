/*
 * Declares the entry of the twist game and the builder of its screen.
 */
#pragma once

#include "platform/objects/Node.h"
#include "shell/config/GameKind.h"

namespace gems {

GameKind TwistGame();
void BuildTwist(Node& screen);

}  // namespace gems
