#pragma once

#include "games/drop/flight/FlightCharacter.h"

namespace gems {

// Who flies in which edition. Each stands upright on its place until it starts.
FlightCharacter& AddRocket(Node& parent);
FlightCharacter& AddPlane(Node& parent);
FlightCharacter& AddHen(Node& parent);

}  // namespace gems
