#pragma once

#include <vector>

#include "frame/machines/BaseMachine.h"
#include "games/drop/plinko/ChipSpawner.h"
#include "games/drop/plinko/PathLibrary.h"
#include "games/drop/plinko/PlinkoModel.h"
#include "games/drop/plinko/SlotController.h"
#include "games/drop/plinko/SlotDraws.h"
#include "games/drop/plinko/WoodenPeg.h"

namespace gems {

struct PlinkoPlayEvent;

// The board: pegs, slots, and the mouth from which chips fall. It draws the slot of every chip before it
// falls, and drops it along a recorded way into that slot. Slots tell who pays; the machine never does.
class PlinkoMachine : public BaseMachine {
 public:
  Ref<SlotController> slotController;
  Ref<Peg> peg;
  Ref<WoodenPeg> squareBoardPeg;
  Ref<Node> boardContainer;
  Ref<DeterministicChipSpawner> chipSpawner;
  // Follows the width of the board, if there is one.
  Ref<Node> boardBackground;
  float boardBackgroundPadding = 0;

  // The stake of the next play, for each of its chips.
  int64_t betOfNextPlay = 0;

  // Pegs and slots stand; whatever else belongs on the board is placed now.
  Delegate<> onBoardGenerated;
  // The old board is taken down, with everything that was on it.
  Delegate<> onBoardCleared;

  // Not ready before the recorded falls are there.
  Task<> LoadAsync();
  void Setup(const PlinkoModel& plinkoModel, const PlinkoBoardModel& boardModel, int boardIndex,
             int riskIndex);
  void UpdateMultipliersWith(int riskIndex);

  // From left to right, without the fillers of a square board; none for a row that does not exist.
  std::vector<Ref<Peg>> GetPegsInRow(int row) const;
  Vec2 CalculateSpacing() const;
  int RowCount() const { return _rowCount; }
  int BoardIndex() const { return _boardIndex; }
  const PlinkoBoardModel& BoardModel() const { return *_boardModel; }
  BoardShape Shape() const { return _plinkoModel ? _plinkoModel->Shape : BoardShape::Triangle; }

  void OnCreate() override;
  void OnEnable() override;

 private:
  void OnPlay(const PlinkoPlayEvent& play);
  void OnGameComplete();
  Routine GenerateBoard();
  void PlacePeg(Vec2 at, bool isInner, int row);
  void UpdateReadiness();
  void ChooseDraws();

  PathLibrary _paths;
  SlotDraws _draws;

  const PlinkoModel* _plinkoModel = nullptr;
  const PlinkoBoardModel* _boardModel = nullptr;
  int _boardIndex = 0, _riskIndex = 0, _rowCount = 0;
  bool _isBoardGenerated = false;
  int _chipsOfPlay = 0;
  RoutineHandle _generation;

  ObjectPool<Peg> _pegPool;
  std::vector<std::vector<Ref<Peg>>> _pegRows;
};

}  // namespace gems
