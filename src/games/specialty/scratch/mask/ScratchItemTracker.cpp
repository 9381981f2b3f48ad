/*
 * Sums up a fine grid of rubbed cells into a share for each item, and reports an item in the
 * update that lifts its share to kRevealed. InitializeTracker has to set the rows and columns
 * before Update finds anything.
 */
#include "games/specialty/scratch/mask/ScratchItemTracker.h"

#include <algorithm>

namespace gems {

void ScratchItemTracker::InitializeTracker(int rows, int columns) {
  _rows = rows;
  _columns = columns;
  _shares.assign(static_cast<size_t>(rows * columns), 0);
}

std::vector<int> ScratchItemTracker::Update(const ScratchCardGrid& grid) {
  std::vector<int> revealed;
  for (int index = 0; index < _rows * _columns; ++index) {
    // The grid's rows are counted from the bottom.
    const int column = index % _columns, row = _rows - 1 - index / _columns;
    // Multiplying first leaves no gaps: 10 cells over 3 columns split at 0, 3, 6 and 10.
    const int left = grid.Width() * column / _columns, right = grid.Width() * (column + 1) / _columns;
    const int bottom = grid.Height() * row / _rows, top = grid.Height() * (row + 1) / _rows;
    int visited = 0;
    for (int x = left; x < right; ++x) {
      for (int y = bottom; y < top; ++y) visited += grid.GetVisited(x, y);
    }
    const bool wasRevealed = IsCellRevealed(index);
    // An item can get no cells in a coarse grid; the 1 keeps the division from zero.
    const int cells = std::max(1, (right - left) * (top - bottom));
    _shares[index] = static_cast<float>(visited) / static_cast<float>(cells);
    if (!wasRevealed && IsCellRevealed(index)) revealed.push_back(index);
  }
  return revealed;
}

}  // namespace gems
