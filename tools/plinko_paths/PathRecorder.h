#pragma once

#include <optional>

#include "games/drop/plinko/PathData.h"
#include "plinko_paths/PathBoard.h"

namespace gems {

// Lets chips fall until every slot of a board has its paths. Left to itself a chip reaches the outermost
// slots of 16 rows once in 65,536 falls, so each fall is led from row to row: where it leaves the wanted way,
// it goes back to the last row and bounces differently.
class PathRecorder {
 public:
  PathRecorder(int rows, uint64_t seed);

  BoardPaths Record();

 private:
  struct Moment {
    Vec2 position, velocity;
    size_t pointCount;
  };

  // One gap for every row.
  using Way = std::vector<int>;

  ChipPath RecordPath(int slot);
  Way ChooseWay(int slot);
  Way DrawWay(int slot);
  bool Follow(const Way& way, int slot);
  bool FallThrough(int row, int gap);
  bool FallInto(int slot);

  void Step();
  Moment Now() const;
  void ReturnTo(const Moment& moment);

  PathBoard _board;
  Random _random;
  std::vector<std::vector<int>> _gapUses;  // by row and gap

  std::vector<Vec2> _points;
  bool _hasBounced = false;  // since the last return; without a bounce the same fall would only repeat itself
  bool _hasLeftBoard = false;  // touched a peg that only square boards have
  std::vector<BodyId> _slotsTouched;
};

}  // namespace gems
