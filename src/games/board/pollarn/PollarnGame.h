#pragma once

#include "platform/objects/Node.h"
#include "shell/config/GameKind.h"

namespace gems {

GameKind PollarnGame();
void BuildPollarn(Node& screen);

// The same in a garden.
GameKind QuellanGame();
void BuildQuellan(Node& screen);

}  // namespace gems
