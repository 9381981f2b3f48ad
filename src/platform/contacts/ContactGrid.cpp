/*
 * Sorts bodies into a square grid over the area they cover, copying an entry into each cell its
 * bounds reach, so that a search reads only the cells near it.
 */
#include "platform/contacts/ContactGrid.h"

namespace gems {

void ContactGrid::Build(const std::vector<Entry>& entries) {
  _entries.clear();
  if (entries.empty()) return;

  _area = entries.front().bounds;
  for (const Entry& entry : entries) {
    _area.min = {std::min(_area.min.x, entry.bounds.min.x), std::min(_area.min.y, entry.bounds.min.y)};
    _area.max = {std::max(_area.max.x, entry.bounds.max.x), std::max(_area.max.y, entry.bounds.max.y)};
  }
  // The lower limit keeps an area without width or height from dividing by zero.
  _cellsPerUnit = {kCells / std::max(_area.width(), 1e-3f), kCells / std::max(_area.height(), 1e-3f)};

  const auto forEachCell = [&](const Entry& entry, auto&& visit) {
    const Cell first = CellAt(entry.bounds.min), last = CellAt(entry.bounds.max);
    for (int row = first.row; row <= last.row; ++row) {
      for (int column = first.column; column <= last.column; ++column) visit(row * kCells + column);
    }
  };

  // Counting sort: the sizes of the cells give their ends, and filling from behind turns ends into
  // beginnings.
  _firstEntry.assign(kCells * kCells + 1, 0);
  for (const Entry& entry : entries) forEachCell(entry, [&](int cell) { ++_firstEntry[cell]; });
  for (int cell = 1; cell <= kCells * kCells; ++cell) _firstEntry[cell] += _firstEntry[cell - 1];
  _entries.resize(_firstEntry.back());
  // Sizes 2, 0, 1 have become ends 2, 2, 3 and now turn into beginnings 0, 2, 2; the extra last
  // slot keeps the total as the end of the last cell.
  for (const Entry& entry : entries)
    forEachCell(entry, [&](int cell) { _entries[--_firstEntry[cell]] = entry; });
}

}  // namespace gems
