#pragma once

#include "platform/objects/Node.h"
#include "shell/config/GameKind.h"

namespace gems {

GameKind PollarnGame();
void BuildPollarn(Node& screen);

}  // namespace gems
