#pragma once

#include "games/specialty/brennel/BrennelMachine.h"

namespace gems {

// The ground under floodlights: the goal with its points, the keeper in it, the ball on its spot.
BrennelMachine& AddPenaltyArea(Node& room);

}  // namespace gems
