/*
 * Supplies the path that a chip follows to a given slot, drawn from the recordings or made up
 * where there are none. LoadAsync has to finish before Pick, which uses _data unchecked. Made-up
 * paths are kept by row count and slot, so they are computed once.
 */
#include "games/drop/plinko/PathLibrary.h"

#include <algorithm>
#include <stdexcept>

#include "foundation/util/EnumerableUtils.h"
#include "games/drop/plinko/BoardGeometry.h"
#include "platform/data/Compression.h"
#include "platform/data/Records.h"
#include "platform/data/Resources.h"
#include "platform/tasks/Waits.h"

namespace gems {

Task<> PathLibrary::LoadAsync() {
  auto data = co_await OnWorker([&resources = Resources::Get()] {
    return std::make_shared<const PathData>(
        FromJson<PathData>(BrotliDecompress(resources.Read("Data/PathData"))));
  });
  // Checked before _data is set, so isLoaded stays false after a first load that fails.
  if (data->boards.empty()) throw std::runtime_error("Data/PathData holds no boards");
  _data = std::move(data);
}

const std::vector<Vec2>& PathLibrary::Pick(int rowCount, int slot) {
  std::vector<const SlotPaths*> matching;
  for (const BoardPaths& board : _data->boards) {
    if (board.rowCount != rowCount) continue;
    for (const SlotPaths& paths : board.slots) {
      if (paths.slotIndex == slot && !paths.paths.empty()) matching.push_back(&paths);
    }
  }
  if (matching.empty()) return Improvise(rowCount, slot);
  const std::vector<ChipPath>& paths = EnumerableUtils::PickRandom(matching)->paths;
  return paths[Random::Default().Whole(size_t{0}, paths.size())].points;
}

const std::vector<Vec2>& PathLibrary::Improvise(int rowCount, int slot) {
  // A map does not move its elements, so references handed out earlier outlast new entries.
  std::vector<Vec2>& points = _improvised[{rowCount, slot}];
  if (!points.empty()) return points;
  constexpr int kStepsPerRow = 7;
  const BoardGeometry board{rowCount};
  Vec2 from = BoardGeometry::kSpawner;
  const auto fallTo = [&](Vec2 to) {
    // Starts at 1, as step 0 would repeat the end of the stretch before. With 8 rows there are 9
    // stretches and 63 points.
    for (int step = 1; step <= kStepsPerRow; ++step) {
      points.push_back(Lerp(from, to, static_cast<float>(step) / kStepsPerRow) - BoardGeometry::kSpawner);
    }
    from = to;
  };
  for (int row = 0; row < rowCount; ++row) {
    // As far to the right as the slot needs and this row allows.
    const int gap = std::min(slot, BoardGeometry::GapsIn(row) - 1);
    fallTo(board.Gap(row, gap));
  }
  fallTo(board.Slot(slot));
  return points;
}

}  // namespace gems
