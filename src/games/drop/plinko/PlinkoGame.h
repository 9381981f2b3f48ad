#pragma once

#include "platform/objects/Node.h"
#include "shell/config/GameKind.h"

namespace gems {

GameKind PlinkoGame();
void BuildPlinko(Node& screen);
// The same on a square board of wooden pegs, with eggs.
GameKind EggPlinkoGame();
void BuildEggPlinko(Node& screen);

}  // namespace gems
