/*
 * Works out where the cards of a winding chain stand and how the arrows between them lie, from
 * sizes and a count alone.
 */
#include "features/endless_chain/ChainPath.h"

#include <algorithm>
#include <cmath>

namespace gems {

std::vector<Vec2> ChainPositions(const ChainRoom& room, int itemCount) {
  const auto [size, item, spacing, padding] = room;
  const Vec2 free{std::max(0.0f, size.x - padding.left - padding.right),
                  std::max(0.0f, size.y - padding.top - padding.bottom)};
  // The last item needs no gap after it, hence the spacing added to the room: 800 wide, with items
  // of 300 and gaps of 100, holds 900 / 400 = 2. At least one, or the next line would divide by
  // zero.
  const int columns = std::max(1, static_cast<int>((free.x + spacing.x) / (item.x + spacing.x)));
  const int rows = (itemCount + columns - 1) / columns;
  // Of so many items side by side, in the middle of the room there is.
  const auto first = [](float room, float item, float spacing, int count) {
    const float all = item * static_cast<float>(count) + spacing * static_cast<float>(std::max(0, count - 1));
    return item / 2 + std::max(0.0f, (room - all) / 2);
  };

  std::vector<Vec2> positions;
  const float bottom = first(free.y, item.y, spacing.y, rows) + padding.bottom - size.y / 2;
  for (int row = 0; row < rows; ++row) {
    const int inRow = std::min(columns, itemCount - columns * row);
    const float left = first(free.x, item.x, spacing.x, inRow) + padding.left - size.x / 2;
    for (int i = 0; i < inRow; ++i) {
      // Odd rows run from right to left, so that the path turns back at the edge instead of
      // jumping across.
      const int column = row % 2 == 0 ? i : inRow - 1 - i;
      positions.push_back({left + (item.x + spacing.x) * static_cast<float>(column),
                           bottom + (item.y + spacing.y) * static_cast<float>(row)});
    }
  }
  return positions;
}

std::vector<ArrowSpot> ChainArrows(const std::vector<Vec2>& positions) {
  std::vector<ArrowSpot> arrows;
  // One arrow fewer than positions, and none for fewer than two.
  for (size_t i = 1; i < positions.size(); ++i) {
    const Vec2 from = positions[i - 1], to = positions[i];
    arrows.push_back({(from + to) / 2, std::atan2(to.y - from.y, to.x - from.x) * kRadToDeg});
  }
  return arrows;
}

}  // namespace gems
