#pragma once

#include "platform/objects/Node.h"
#include "shell/config/GameKind.h"

namespace gems {

GameKind PlinkoGame();
void BuildPlinko(Node& screen);

}  // namespace gems
