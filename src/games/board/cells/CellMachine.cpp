/*
 * Runs one board of cells from its layout to the last reveal. Setup stores the rules and Generate
 * fills the board from the pool; StartNewGame then opens it, a tap goes through OnCellClick to
 * OpenCell, and ContinueGame either unlocks the cells again or ends the board through
 * CompleteGame. Under the deterministic decision a cell gets its result when it is tapped,
 * otherwise PresetResults has settled it before. _isOpen says whether a tap may open a cell, while
 * _gemReveals and _remainingMineCount carry the progress that the draws and the end depend on.
 */
#include "games/board/cells/CellMachine.h"

#include <algorithm>

#include "foundation/events/BoardGameEvents.h"
#include "platform/base/Random.h"
#include "platform/tasks/EvenIfItFails.h"
#include "platform/tasks/Waits.h"

namespace gems {
namespace {

constexpr int kPooledCells = 1000;
constexpr Seconds kTimeToLook = 1s;  // at the whole board, after its end

}  // namespace

void CellMachine::OnCreate() {
  BaseCellMachine::OnCreate();
  _cellPool = ObjectPool<Cell>(cellTemplate, grid->node(), 0, kPooledCells);
}

// --- Between two boards

void CellMachine::Setup(CellBoard board, DecisionType decision, const Ref<HitController>& hits) {
  _board = std::move(board);
  _decision = decision;
  _draws = std::make_unique<RevealDraws>(RevealDraws::Odds{.probabilities = _board.probabilities,
                                                           .gemCount = _board.gemCount,
                                                           .cellCount = _board.cellCount,
                                                           .key = _board.drawsKey,
                                                           .sampleCount = _board.drawsLength});
  _hits = hits;
  // Comes last because it reads the board and the hits stored above. Called alone, it keeps the
  // rules and the draws, so the next board goes on with the same distributions.
  Generate();
}

void CellMachine::Generate() {
  SetReadyToUse(false);
  PrepareContainer();
  _gemReveals = 0;
  ResetAllowedReveals();
  _remainingMineCount = _board.mineCount;
  if (_hits) _hits->CreateItems(_board.multipliers);

  _cellPool.ResetPool();
  _activeCells.clear();
  for (int i = 0; i < _board.cellCount; ++i) {
    Cell& cell = *_cellPool.GetObject();
    cell.Reset();
    // A pooled cell may have served on an earlier board: without this, one tap would be handled
    // twice.
    cell.button->onClick.RemoveAll(*this);
    cell.button->onClick.Add(*this, [this, &cell] { OnCellClick(cell); });
    _activeCells.emplace_back(cell);
  }
  SetReadyToUse(true);
}

void CellMachine::PreviewCells() {
  for (int i = 0; i < _board.cellCount; ++i) {
    _activeCells[i]->PreviewAs(i < _board.mineCount ? ICell::Result::Bomb : ICell::Result::Gem);
  }
}

float CellMachine::GetMultiplier(int revealCount) const {
  // With multipliers {0, 1.5, 0, 2}, three gems meet the 0 at index 2 and fall back to 1.5, one
  // gem gives 0, and nine are cut to four and give 2.
  const auto count = std::min(static_cast<size_t>(std::max(revealCount, 0)), _board.multipliers.size());
  for (size_t gems = count; gems > 0; --gems) {
    if (const float multiplier = _board.multipliers[gems - 1]; multiplier > 0) return multiplier;
  }
  return 0;
}

// --- The board

Task<> CellMachine::StartNewGame() {
  SetReadyToUse(false);
  _isOpen = true;
  RefreshLayout(grid->node());
  // The grid has placed the cells once and rests while Shuffle runs; it comes back when they are
  // in their places.
  grid->SetEnabled(false);
  ConfigureCellInteractable(false);
  co_await Shuffle();
  if (_decision != DecisionType::Deterministic) PresetResults();
  grid->SetEnabled(true);
  ConfigureCellInteractable(true);
}

void CellMachine::OnCellClick(Cell& cell) {
  onCellClicked(cell);  // may start the board
  // Read after the listeners have run, so what they change decides whether this tap opens a cell.
  if (_isOpen) OpenCell(cell).Forget();
}

Task<> CellMachine::OpenCell(Ref<Cell> cell) {
  // Nothing here unlocks the cells again: that is left to ContinueGame, so no second cell opens
  // meanwhile.
  ConfigureCellInteractable(false);
  // Taken before the count goes up, so the first gem reports step 0, the index of the first
  // multiplier.
  const int step = _gemReveals;
  cell->SetResult(Draw(*cell));
  if (cell->CellResult() == ICell::Result::Gem) ++_gemReveals;
  onCellDrawn(*cell);
  co_await EvenIfItFails(this, cell->Reveal(true));
  if (!cell->IsPositiveResult()) {
    --_remainingMineCount;
  } else if (_hits) {
    _hits->TryNext(step);
  }
  onCellRevealed(*cell);
}

ICell::Result CellMachine::Draw(const Cell& cell) {
  if (_decision != DecisionType::Deterministic) return cell.CellResult();
  // One draw lasts until it is reset. If it allows 3, the taps made with 0, 1 and 2 gems found are
  // gems and the next is a bomb.
  if (_allowedReveals == kNotDrawn) {
    _allowedReveals = _draws->GetAllowedReveals(_board.mineCount - _remainingMineCount);
  }
  return _gemReveals < _allowedReveals ? ICell::Result::Gem : ICell::Result::Bomb;
}

void CellMachine::UpdateResultStrategy(DecisionType decision) {
  if (decision == _decision) return;
  _decision = decision;
  // A board that isn't open needs nothing yet, as StartNewGame presets it.
  if (_isOpen && decision != DecisionType::Deterministic) PresetResults();
}

void CellMachine::FillRemainingCells(std::vector<Ref<Cell>> cells, int bombCount) {
  // Works on its own copy of the list, and what is already settled keeps its result. Of 6 cells
  // left with a bombCount of 2, two get a bomb and four a gem.
  std::erase_if(cells, [](const auto& cell) {
    return cell->IsRevealed() || cell->CellResult() != ICell::Result::None;
  });
  std::ranges::shuffle(cells, Random::Default());
  for (int i = 0; i < std::ssize(cells); ++i) {
    cells[i]->SetResult(i < bombCount ? ICell::Result::Bomb : ICell::Result::Gem);
  }
}

Task<> CellMachine::ContinueGame(ICell::Result result) {
  if (RemainingGems() <= 0 || result == ICell::Result::Bomb) co_return co_await CompleteGame();
  ConfigureCellInteractable(true);
}

void CellMachine::ProcessRemoveCell() {
  // The former draw was made for another number of bombs.
  ResetAllowedReveals();
  _remainingMineCount = std::max(0, _remainingMineCount - 1);
}

// --- Its end

Task<> CellMachine::CompleteGame() {
  if (!_isOpen) co_return;
  // Closed first, so that a second call returns at once and a tap during the reveals opens
  // nothing.
  _isOpen = false;
  // Cells nobody tapped may hold no result yet, and they are about to be turned over.
  PresetResults();
  IsLost() ? PutOutLights() : onWon();
  co_await RevealAllCells();
  Raise(MineBoardCompletedEvent{.IsWon = !IsLost(), .RevealCount = _gemReveals});
}

bool CellMachine::IsLost() const {
  return std::ranges::any_of(
      _activeCells, [](const auto& cell) { return cell->IsRevealedByUser() && !cell->IsPositiveResult(); });
}

void CellMachine::PutOutLights() {
  for (const auto& cell : _activeCells) {
    if (cell->IsRevealed() && cell->IsPositiveResult()) cell->cellAnimator->GoOut();
  }
  if (_hits) _hits->ResetItems();
}

Task<> CellMachine::RevealAllCells() {
  std::vector<Task<>> reveals;
  for (const auto& cell : _activeCells) {
    if (!cell->IsRevealed()) reveals.push_back(EvenIfItFails(this, cell->Reveal(false)));
  }
  // The pause to look begins only when the last of them has turned.
  co_await WhenAll(std::move(reveals));
  co_await Delay(kTimeToLook, DestroyToken());
}

// --- All cells

std::vector<Ref<Cell>> CellMachine::PlayableCells() const {
  std::vector<Ref<Cell>> cells = _activeCells;
  std::erase_if(cells, [](const auto& cell) { return cell->IsRevealed(); });
  return cells;
}

std::vector<Ref<Node>> CellMachine::PreviewGemIcons() const {
  std::vector<Ref<Node>> icons;
  for (const auto& cell : _activeCells) icons.push_back(cell->gemIcon);
  return icons;
}

void CellMachine::ConfigureCellInteractable(bool isInteractable) {
  // A revealed cell stays locked even when the board is unlocked.
  for (const auto& cell : _activeCells) cell->button->interactable = isInteractable && !cell->IsRevealed();
}

void CellMachine::VibratePlayableCells() {
  for (const auto& cell : PlayableCells()) cell->Vibrate();
}

}  // namespace gems
