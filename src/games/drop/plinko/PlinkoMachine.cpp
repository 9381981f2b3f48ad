/*
 * Lays out the pegs and slots over many frames, and turns each play into chips whose slots are
 * drawn before they fall. Setup either starts a new board or, if rows and shape stay the same,
 * only changes the multipliers. The machine is ready once both the board and the recorded paths
 * are there, in whichever order they arrive. A play opens one stake for each chip, and the end of
 * the fall is reported back chip by chip.
 */
#include "games/drop/plinko/PlinkoMachine.h"

#include "foundation/events/PlinkoEvents.h"
#include "games/drop/plinko/BoardGeometry.h"
#include "shell/profile/AccountViewModel.h"

namespace gems {

void PlinkoMachine::OnCreate() {
  _pegPool = ObjectPool<Peg>({{peg, *boardContainer, 0, 500}, {squareBoardPeg, *boardContainer, 0, 500}});
}

void PlinkoMachine::OnEnable() {
  Subscribe(&PlinkoMachine::OnPlay);
  // It was switched off while it built the board.
  if (_rowCount > 0 && !_isBoardGenerated) _generation = StartRoutine(GenerateBoard());
  Hear(chipSpawner->onGameComplete, &PlinkoMachine::OnGameComplete);
}

Task<> PlinkoMachine::LoadAsync() {
  SetReadyToUse(false);
  co_await _paths.LoadAsync();
  UpdateReadiness();
}

void PlinkoMachine::UpdateReadiness() { SetReadyToUse(_isBoardGenerated && _paths.isLoaded()); }

// --- The board

void PlinkoMachine::Setup(const PlinkoModel& plinkoModel, const PlinkoBoardModel& boardModel, int boardIndex,
                          int riskIndex) {
  SetReadyToUse(false);
  // Read before _plinkoModel changes, since Shape() looks there.
  const BoardShape oldShape = Shape();
  _plinkoModel = &plinkoModel;
  _boardModel = &boardModel;
  _boardIndex = boardIndex;
  _riskIndex = riskIndex;
  // The pegs can stay. On the first call _rowCount is still 0, so a board is built.
  if (boardModel.RowCount() == _rowCount && Shape() == oldShape) {
    UpdateMultipliersWith(riskIndex);
    return UpdateReadiness();
  }
  _rowCount = boardModel.RowCount();
  _isBoardGenerated = false;
  // Two routines at once would both place pegs from the one pool.
  _generation.Stop();
  _generation = StartRoutine(GenerateBoard());
}

void PlinkoMachine::UpdateMultipliersWith(int riskIndex) {
  // Kept even while the board is being built: GenerateBoard reads it at its end for the new slots.
  _riskIndex = riskIndex;
  // While the board is built its slots are still those of the old one; the new ones come with this risk.
  if (_isBoardGenerated) {
    slotController->UpdateMultipliersWith(_boardModel->GetSlotsByRisk(riskIndex),
                                          _boardModel->ColorThresholds(riskIndex));
  }
  ChooseDraws();
}

// Needs two rows or more, as the height is divided by the gaps between rows. With 12 rows the
// width is split into 13 and the height into 11.
Vec2 PlinkoMachine::CalculateSpacing() const {
  const Vec2 size = boardContainer->Size();
  return {size.x / static_cast<float>(_rowCount + 1), size.y / static_cast<float>(_rowCount - 1)};
}

// One peg a frame, row by row.
Routine PlinkoMachine::GenerateBoard() {
  chipSpawner->Clear();
  IsRunning = false;
  // A play cut off here must not be reported as completed later.
  _chipsOfPlay = 0;
  // The menu pays for lost chips on this call, but not while the spawner still runs, so the chips
  // are cleared first.
  onBoardCleared();
  _pegPool.ResetPool();
  _pegRows.assign(static_cast<size_t>(_rowCount), {});
  ChooseDraws();

  const Vec2 spacing = CalculateSpacing();
  const float halfWidth = spacing.x * static_cast<float>(_rowCount + 1) / 2;
  const float top = spacing.y * static_cast<float>(_rowCount - 1) / 2;
  for (int row = 0; row < _rowCount; ++row) {
    const int inner = BoardGeometry::PegsIn(row);
    // Enough candidates on each side to reach past the edge. With 12 rows and 3 inner pegs that is
    // (14 - 3) / 2 + 1 = 6, so x runs from -7 to 7 spacings; half the width is 6.5, which leaves
    // 13 pegs from -6 to 6.
    const int fillers = (_rowCount + 2 - inner) / 2 + 1;
    for (int i = -fillers; i < inner + fillers; ++i) {
      const float x = spacing.x * (static_cast<float>(i) - static_cast<float>(inner - 1) / 2);
      const bool isInner = i >= 0 && i < inner;
      // The 0.1 keeps a peg that stands exactly on the edge in spite of rounding. Skipped places
      // cost no frame.
      if (!isInner && (Shape() != BoardShape::Square || std::abs(x) > halfWidth + 0.1f)) continue;
      PlacePeg({x, top - spacing.y * static_cast<float>(row)}, isInner, row);
      co_yield OneFrame{};
    }
  }

  chipSpawner->Setup(BoardGeometry::kTopRowPegs, _boardModel->PegRadius, spacing.x);
  slotController->Setup(_rowCount + 2, spacing.x, _boardModel->PegRadius,
                        _boardModel->GetSlotsByRisk(_riskIndex), _boardModel->ColorThresholds(_riskIndex));
  // Set before the call below, so that a listener who changes the risk reaches the new slots.
  _isBoardGenerated = true;
  onBoardGenerated();
  if (boardBackground) {
    const float width = boardBackgroundPadding + spacing.x * static_cast<float>(_rowCount + 2);
    Tween::Size(boardBackground, {width, boardBackground->Height()}, 0.5s);
  }
  UpdateReadiness();
}

void PlinkoMachine::PlacePeg(Vec2 at, bool isInner, int row) {
  Peg& placed = Shape() == BoardShape::Square ? *_pegPool.GetObject<WoodenPeg>() : *_pegPool.GetObject();
  placed.Setup(_boardModel->PegRadius, at);
  // Fillers stay out of the rows, so GetPegsInRow gives only the inner pegs, in the order they
  // were placed.
  if (isInner) _pegRows[row].emplace_back(placed);
}

std::vector<Ref<Peg>> PlinkoMachine::GetPegsInRow(int row) const {
  return row >= 0 && row < std::ssize(_pegRows) ? _pegRows[row] : std::vector<Ref<Peg>>();
}

// --- Playing

void PlinkoMachine::ChooseDraws() {
  _draws.Choose(*_plinkoModel, _boardIndex, _riskIndex, Account().TotalPlayCount());
}

void PlinkoMachine::OnPlay(const PlinkoPlayEvent& play) {
  if (_draws.AreUsedUp()) ChooseDraws();
  IsRunning = true;
  _chipsOfPlay = play.ChipCount;

  std::vector<int> slots;
  std::vector<int64_t> owed;
  for (int i = 0; i < play.ChipCount; ++i) {
    slots.push_back(_draws.Next());
    const SlotModel slot = _boardModel->ChanceItems.at(slots.back()).GetSlotByRisk(_riskIndex);
    owed.push_back(ChipReward(betOfNextPlay, slot.Multiplier));
  }

  // The ids are matched to the chips by index, so owed and slots must stay in the same order.
  const std::vector<OpenStakes::Id> stakes = OpenStakes::Get().Open(owed);
  for (size_t i = 0; i < slots.size(); ++i) {
    DeterministicPlinkoChip& chip = chipSpawner->GetChip();
    chip.stake = {.bet = betOfNextPlay, .id = stakes[i]};
    // The chip keeps a pointer to these points, so the path has to outlive its fall.
    chip.Setup(_boardModel->ChipRadius, _paths.Pick(_rowCount, slots[i]));
  }
}

// Each chip of the last play counts as completed.
void PlinkoMachine::OnGameComplete() {
  IsRunning = false;
  // The count is zero before the first event goes out, so a listener may start a new play without
  // its chips being reported here.
  for (int i = std::exchange(_chipsOfPlay, 0); i > 0; --i) Raise(PlinkoCompletedEvent{});
}

}  // namespace gems
