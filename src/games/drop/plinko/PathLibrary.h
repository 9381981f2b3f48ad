#pragma once

#include <map>
#include <memory>
#include <vector>

#include "games/drop/plinko/PathData.h"
#include "platform/tasks/Task.h"

namespace gems {

// The recorded falls, by board and slot.
class PathLibrary {
 public:
  // Read on a worker. Raises an error when there are none.
  Task<> LoadAsync();
  bool isLoaded() const { return _data != nullptr; }

  // One of those that end in the slot. Stays where it is.
  const std::vector<Vec2>& Pick(int rowCount, int slot);

 private:
  // For a board that nobody recorded: straight through the middle of the gaps.
  const std::vector<Vec2>& Improvise(int rowCount, int slot);

  std::shared_ptr<const PathData> _data;
  std::map<std::pair<int, int>, std::vector<Vec2>> _improvised;
};

}  // namespace gems
