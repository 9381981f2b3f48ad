#pragma once

#include "frame/characters/Hen.h"
#include "games/drop/flight/FlightCharacter.h"

namespace gems {

// Who flies in which edition. Each stands upright on its place until it starts.
FlightCharacter& AddRocket(Node& parent);
FlightCharacter& AddPlane(Node& parent);
// On a node of its own.
void BuildFlyingHen(Node& node, HenLook look);

}  // namespace gems
