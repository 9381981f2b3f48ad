/*
 * Gives other code the game's entry and the function that builds its screen.
 */
#pragma once

#include "platform/objects/Node.h"
#include "shell/config/GameKind.h"

namespace gems {

GameKind BlackjackGame();
void BuildBlackjack(Node& screen);

}  // namespace gems
