#pragma once

#include <vector>

#include "platform/data/JsonForms.h"

namespace gems {

// The way of one chip: its place in the spawner's rectangle at every fixed step, until it lies in its slot.
struct ChipPath {
  std::vector<Vec2> points;

  void Visit(auto& f) { f("points", points); }
};

struct SlotPaths {
  static constexpr int kRecorded = 10;

  int slotIndex = 0;  // 0 is the leftmost slot
  std::vector<ChipPath> paths;

  void Visit(auto& f) {
    f("slotIndex", slotIndex);
    f("paths", paths);
  }
};

struct BoardPaths {
  int rowCount = 0;  // rows of pegs
  std::vector<SlotPaths> slots;

  void Visit(auto& f) {
    f("rowCount", rowCount);
    f("pathData", slots);
  }
};

// Everything in the resource Data/PathData.
struct PathData {
  std::vector<BoardPaths> boards;

  void Visit(auto& f) { f("rowData", boards); }
};

}  // namespace gems
