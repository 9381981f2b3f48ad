#pragma once

#include <cstdint>
#include <vector>

#include "platform/base/Math.h"

namespace gems {

// Answers which bodies are near a place without asking all of them. The cells divide whatever area the bodies
// cover, so lengths may be in any unit; places outside count as the cells at the edge.
class ContactGrid {
 public:
  struct Entry {
    Rect bounds;
    uint32_t body;
  };

  void Build(const std::vector<Entry>& entries);

  // Visits every body whose bounds overlap the area, each one once.
  template <typename Visit>
  void ForEachNear(const Rect& area, Visit&& visit) const {
    if (_entries.empty()) return;
    const Cell first = CellAt(area.min), last = CellAt(area.max);
    for (int row = first.row; row <= last.row; ++row) {
      for (int column = first.column; column <= last.column; ++column) {
        const int cell = row * kCells + column;
        for (uint32_t i = _firstEntry[cell]; i < _firstEntry[cell + 1]; ++i) {
          const Entry& entry = _entries[i];
          if (!entry.bounds.Overlaps(area)) continue;
          // A body in several cells counts in the one where its overlap with the area begins.
          const Cell begin =
              CellAt({std::max(entry.bounds.min.x, area.min.x), std::max(entry.bounds.min.y, area.min.y)});
          if (begin.row == row && begin.column == column) visit(entry.body);
        }
      }
    }
  }

 private:
  static constexpr int kCells = 24;  // on each side

  struct Cell {
    int column, row;
  };
  Cell CellAt(Vec2 p) const {
    const Vec2 cell = (p - _area.min) * _cellsPerUnit;
    return {static_cast<int>(std::clamp(cell.x, 0.0f, kCells - 1.0f)),
            static_cast<int>(std::clamp(cell.y, 0.0f, kCells - 1.0f))};
  }

  Rect _area;
  Vec2 _cellsPerUnit;
  std::vector<Entry> _entries;  // ordered by cell
  std::vector<uint32_t> _firstEntry;
};

}  // namespace gems
