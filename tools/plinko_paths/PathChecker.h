#pragma once

#include <string>
#include <vector>

#include "games/drop/plinko/PathData.h"

namespace gems {

// Replays every path as the game does and tells, in one line each, what a player could notice: a chip inside
// a peg, a bounce off nothing, a wrong slot, a bonus item out of reach. No line means the paths are good.
std::vector<std::string> FindFaults(const BoardPaths& board);

// The same for all boards; one is needed for every number of rows that a configuration may ask for.
std::vector<std::string> FindFaults(const PathData& paths);

}  // namespace gems
