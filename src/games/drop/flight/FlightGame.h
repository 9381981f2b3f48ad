#pragma once

#include "platform/objects/Node.h"
#include "shell/config/GameKind.h"

namespace gems {

GameKind FlightGame();
void BuildFlight(Node& screen);

}  // namespace gems
