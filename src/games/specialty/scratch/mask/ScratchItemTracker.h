#pragma once

#include <vector>

#include "games/specialty/scratch/mask/ScratchCardGrid.h"

namespace gems {

// Knows which of the items under a scratch-off surface can be seen. They lie in rows and columns, counted
// from the upper left corner.
class ScratchItemTracker {
 public:
  static constexpr float kRevealed = 0.75f;  // of an item's part of the grid

  // All are hidden again.
  void InitializeTracker(int rows, int columns);
  // The indices of those that have come to light since the last time.
  std::vector<int> Update(const ScratchCardGrid& grid);

  // How much of it was rubbed when it was last looked at.
  float GetCellRevealPercentage(int index) const { return _shares.at(index); }
  bool IsCellRevealed(int index) const { return GetCellRevealPercentage(index) >= kRevealed; }

 private:
  int _rows = 0, _columns = 0;
  std::vector<float> _shares;
};

}  // namespace gems
