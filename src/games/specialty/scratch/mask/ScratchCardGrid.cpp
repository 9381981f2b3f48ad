/*
 * Remembers which cells of a rectangle a brush has passed over, with one 64-bit word for each
 * column and one bit for each row. Generate chooses the size, VisitLine marks the cells near a
 * stroke, and GetVisitedPercent tells how much is done. The grid doesn't keep the rectangle, so
 * strokes and lookups must be given the same one to agree on the cells.
 */
#include "games/specialty/scratch/mask/ScratchCardGrid.h"

#include <algorithm>
#include <bit>
#include <cmath>

namespace gems {

ScratchCardGrid ScratchCardGrid::Generate(const Rect& rect, Vec2 brushScale, int gridScale,
                                          ScratchCardGrid previous) {
  // More than 64 rows wouldn't fit the bits of a column.
  constexpr float kMostColumns = 256, kMostRows = 64;
  const auto scale = static_cast<float>(gridScale);
  // A rectangle of 400 by 200 with scale 3 and a brush of 0.25 each way gets 3 * 2 / 0.25 = 24
  // columns and 3 / 0.25 = 12 rows.
  const int width = static_cast<int>(
      std::max(1.0f, std::min(kMostColumns, scale * (rect.width() / rect.height()) / brushScale.x)));
  const int height = static_cast<int>(std::max(1.0f, std::min(kMostRows, scale / brushScale.y)));
  // The marks come along; whoever wants an empty grid must call ClearVisited.
  if (previous.Width() == width && previous.Height() == height) return previous;
  ScratchCardGrid grid;
  grid._columns.resize(static_cast<size_t>(width));
  grid._height = height;
  return grid;
}

bool ScratchCardGrid::GetVisited(int x, int y) const { return Has(x, y) && (_columns[x] >> y & 1) != 0; }

bool ScratchCardGrid::SetVisited(int x, int y, bool value) {
  if (!Has(x, y) || GetVisited(x, y) == value) return false;
  // The bit is known to differ from the value here, so flipping it sets it.
  _columns[x] ^= uint64_t{1} << y;
  return true;
}

void ScratchCardGrid::ClearVisited() { std::ranges::fill(_columns, 0); }

float ScratchCardGrid::GetVisitedPercent() const {
  int visited = 0;
  for (const uint64_t column : _columns) visited += std::popcount(column);
  // A share from 0 to 1, not a percentage: 16 of 64 cells give 0.25.
  return static_cast<float>(visited) / static_cast<float>(Width() * Height());
}

ScratchCardGrid::Cell ScratchCardGrid::LocalPointToCell(const Rect& rect, Vec2 point) const {
  const Vec2 cells{static_cast<float>(Width()), static_cast<float>(Height())};
  const Vec2 at = (point - rect.min) / (rect.size() / cells);
  // Rounded down, not towards zero: -0.2 becomes cell -1, outside the grid, instead of 0.
  return {static_cast<int>(std::floor(at.x)), static_cast<int>(std::floor(at.y))};
}

Rect ScratchCardGrid::CalculateCellRect(const Rect& container, int x, int y) const {
  const Vec2 size = container.size() / Vec2{static_cast<float>(Width()), static_cast<float>(Height())};
  return Rect::FromCenter(
      container.min + size * Vec2{static_cast<float>(x) + 0.5f, static_cast<float>(y) + 0.5f}, size);
}

bool ScratchCardGrid::VisitLine(const Rect& rect, Vec2 from, Vec2 to, float radius) {
  const Vec2 line = to - from;
  // A tap has no length; the minimum avoids 0 / 0 and leaves a round spot at from.
  const float squaredLength = std::max(line.SquaredLength(), 1e-6f);
  bool isNew = false;
  for (int x = 0; x < Width(); ++x) {
    for (int y = 0; y < Height(); ++y) {
      const Vec2 middle = CalculateCellRect(rect, x, y).center();
      // The closest point of the stroke, ends included. From (0, 0) to (10, 0), a middle at (4, 3)
      // gives 40 / 100 = 0.4, so (4, 0), and is marked from radius 3 on.
      const Vec2 nearest = from + line * Clamp01(Dot(middle - from, line) / squaredLength);
      if (Distance(middle, nearest) <= radius) isNew |= SetVisited(x, y, true);
    }
  }
  return isNew;
}

}  // namespace gems
