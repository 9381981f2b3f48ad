#pragma once

#include <optional>
#include <span>
#include <vector>

#include "games/drop/plinko/PlinkoMachine.h"
#include "shell/config/FeatureModels.h"

namespace gems {

// Neighbouring pegs of a row, from left to right, with room for a gate over them.
struct PegGroup {
  int RowIndex = 0;
  int StartIndex = 0;
  std::vector<Ref<Peg>> Pegs;
};

namespace PegGroupFinder {

// In the rows that the configuration names for this board.
std::vector<PegGroup> FindAvailableGroups(const PlinkoMachine& machine, const MultiplyGateModel& model,
                                          int selectedBoardIndex,
                                          std::span<const Ref<Peg>> occupiedPegs = {});
std::vector<PegGroup> FindGroupsInRow(int rowIndex, std::span<const Ref<Peg>> pegsInRow, int groupSize,
                                      std::span<const Ref<Peg>> occupiedPegs);
std::optional<PegGroup> FindRandomAvailableGroup(const PlinkoMachine& machine, const MultiplyGateModel& model,
                                                 int selectedBoardIndex,
                                                 std::span<const Ref<Peg>> occupiedPegs = {});
// In world units; the origin for no pegs.
Vec2 CalculateCenterPositionByEdges(std::span<const Ref<Peg>> pegs);

}  // namespace PegGroupFinder
}  // namespace gems
