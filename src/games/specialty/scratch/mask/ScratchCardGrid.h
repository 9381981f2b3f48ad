#pragma once

#include <cstdint>
#include <vector>

#include "platform/base/Math.h"

namespace gems {

// Where a scratch-off surface was rubbed, in a coarse grid; row 0 is at the bottom.
class ScratchCardGrid {
 public:
  // As fine as the brush, `gridScale` cells for each height of it. A grid of the same size keeps what was
  // visited.
  static ScratchCardGrid Generate(const Rect& rect, Vec2 brushScale, int gridScale, ScratchCardGrid previous);

  int Width() const { return static_cast<int>(_columns.size()); }
  int Height() const { return _height; }
  bool Valid() const { return Width() > 0 && Height() > 0; }

  bool GetVisited(int x, int y) const;
  // Whether that is news.
  bool SetVisited(int x, int y, bool value);
  void ClearVisited();
  // From 0 to 1.
  float GetVisitedPercent() const;

  // May lie outside.
  struct Cell {
    int x, y;
    bool operator==(const Cell&) const = default;
  };
  Cell LocalPointToCell(const Rect& rect, Vec2 point) const;
  Rect CalculateCellRect(const Rect& container, int x, int y) const;

  // Visits all cells whose middle a round brush passes on its way. Whether that is news.
  bool VisitLine(const Rect& rect, Vec2 from, Vec2 to, float radius);

 private:
  bool Has(int x, int y) const { return x >= 0 && x < Width() && y >= 0 && y < Height(); }

  std::vector<uint64_t> _columns;  // a bit for each cell
  int _height = 0;
};

}  // namespace gems
