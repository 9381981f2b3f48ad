#pragma once

#include "games/drop/flight/FlightCharacter.h"

namespace gems {

// Stands upright on its place.
FlightCharacter& AddRocket(Node& parent);

}  // namespace gems
