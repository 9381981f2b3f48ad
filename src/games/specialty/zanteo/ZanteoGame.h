#pragma once

#include "platform/objects/Node.h"
#include "shell/config/GameKind.h"

namespace gems {

// Horses on a meadow at night.
GameKind ZanteoGame();
void BuildZanteo(Node& screen);

// The same game with karts on a road.
GameKind LumbrixGame();
void BuildLumbrix(Node& screen);

}  // namespace gems
