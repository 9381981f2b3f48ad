#pragma once

#include "platform/objects/Node.h"
#include "shell/config/GameKind.h"

namespace gems {

// One game, flown by a rocket, a plane or a hen.
GameKind FlightGame();
GameKind HavrelGame();
GameKind MorvaneGame();
void BuildFlight(Node& screen);
void BuildHavrel(Node& screen);
void BuildMorvane(Node& screen);

}  // namespace gems
