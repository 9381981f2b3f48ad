/*
 * Finds places for a gate: runs of neighbouring pegs that are not occupied. FindAvailableGroups
 * goes through the configured rows and gathers what FindGroupsInRow finds in each;
 * FindRandomAvailableGroup draws one of these, or gives nothing when there are none.
 */
#include "games/drop/plinko/PegGroupFinder.h"

#include <algorithm>

#include "foundation/util/EnumerableUtils.h"

namespace gems::PegGroupFinder {

std::vector<PegGroup> FindAvailableGroups(const PlinkoMachine& machine, const MultiplyGateModel& model,
                                          int selectedBoardIndex, std::span<const Ref<Peg>> occupiedPegs) {
  std::vector<PegGroup> groups;
  for (const int row : EnumerableUtils::ElementAtOrNew(model.AvailableRows, selectedBoardIndex)) {
    const std::vector<Ref<Peg>> pegs = machine.GetPegsInRow(row);
    // A row with fewer pegs than a gate covers can still be covered as a whole.
    const int size = std::min(model.CoveredPegCount, static_cast<int>(pegs.size()));
    std::ranges::move(FindGroupsInRow(row, pegs, size, occupiedPegs), std::back_inserter(groups));
  }
  return groups;
}

std::vector<PegGroup> FindGroupsInRow(int rowIndex, std::span<const Ref<Peg>> pegsInRow, int groupSize,
                                      std::span<const Ref<Peg>> occupiedPegs) {
  std::vector<PegGroup> groups;
  if (groupSize < 1) return groups;
  // The runs overlap: 5 pegs in groups of 3 give the starts 0, 1 and 2, and if the first peg is
  // occupied, 1 and 2 remain.
  for (int start = 0; start + groupSize <= std::ssize(pegsInRow); ++start) {
    const auto pegs = pegsInRow.subspan(static_cast<size_t>(start), static_cast<size_t>(groupSize));
    if (std::ranges::find_first_of(pegs, occupiedPegs) != pegs.end()) continue;
    groups.push_back({rowIndex, start, {pegs.begin(), pegs.end()}});
  }
  return groups;
}

std::optional<PegGroup> FindRandomAvailableGroup(const PlinkoMachine& machine, const MultiplyGateModel& model,
                                                 int selectedBoardIndex,
                                                 std::span<const Ref<Peg>> occupiedPegs) {
  const std::vector<PegGroup> groups = FindAvailableGroups(machine, model, selectedBoardIndex, occupiedPegs);
  if (groups.empty()) return std::nullopt;
  // Draws among groups and not rows, so a row with more free runs has more entries in the draw.
  return EnumerableUtils::PickRandom(groups);
}

Vec2 CalculateCenterPositionByEdges(std::span<const Ref<Peg>> pegs) {
  if (pegs.empty()) return {};
  // Needs the pegs in order, as the ones between the ends are not looked at: 100, 200 and 300 give
  // 200.
  return (pegs.front()->node().WorldPosition() + pegs.back()->node().WorldPosition()) / 2;
}

}  // namespace gems::PegGroupFinder
