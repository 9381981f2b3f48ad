/*
 * Declares a function that returns a GameKind and one that takes a screen node.
 */
#pragma once

#include "platform/objects/Node.h"
#include "shell/config/GameKind.h"

namespace gems {

GameKind DiceGame();
void BuildDice(Node& screen);

}  // namespace gems
