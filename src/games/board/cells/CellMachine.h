#pragma once

#include <memory>

#include "foundation/pooling/ObjectPool.h"
#include "games/board/cells/Cell.h"
#include "games/board/cells/HitController.h"
#include "games/board/cells/RevealDraws.h"

namespace gems {

// The rules of one board.
struct CellBoard {
  int cellCount = 0;
  int mineCount = 0, gemCount = 0;   // on a tower: in each row
  int maxRevealCount = 0;            // with so many gems it is won
  std::vector<float> multipliers;    // after the first gem, after the second...; 0: as before
  std::vector<float> probabilities;  // of finding exactly no gem, exactly one...
  std::string drawsKey;
  int drawsLength = 0;
};

// A board of cells, of which each turns out to be a gem or a bomb when it is tapped. A game adds how its
// board is laid out, shuffled and filled.
class CellMachine : public BaseCellMachine {
 public:
  Ref<Cell> cellTemplate;
  Ref<GridLayout> grid;

  Delegate<> onWon;  // the cells that are left open after it

  // A fresh board: all cells are closed, and nobody has started it.
  virtual void Generate();
  // Shows how many bombs there will be, not where.
  void PreviewCells();

  // That of the present board, also while the player has chosen another for the next one.
  float GetMultiplier(int revealCount) const;
  int RemainingMineCount() const { return _remainingMineCount; }
  virtual std::vector<Ref<Cell>> PlayableCells() const;
  // For the tutorial that points at them.
  std::vector<Ref<Node>> PreviewGemIcons() const;

  // The next tap is drawn anew.
  void ResetAllowedReveals() { _allowedReveals = kNotDrawn; }
  // A bomb has left the board unseen.
  void ProcessRemoveCell();

  Task<> StartNewGame() override;
  Task<> ContinueGame(ICell::Result result) override;
  Task<> CompleteGame() override;
  int GemReveals() const override { return _gemReveals; }
  int RemainingGems() const override { return _board.maxRevealCount - _gemReveals; }
  void UpdateResultStrategy(DecisionType decision) override;
  void ConfigureCellInteractable(bool isInteractable) override;
  void VibratePlayableCells() override;
  void OnCreate() override;

 protected:
  void Setup(CellBoard board, DecisionType decision, const Ref<HitController>& hits);

  virtual void PrepareContainer() = 0;
  // Ends with all cells in their places, closed.
  virtual Task<> Shuffle() = 0;
  // Every closed cell gets its gem or bomb.
  virtual void PresetResults() = 0;
  // Of those that hold nothing yet, so many get a bomb and the others a gem.
  static void FillRemainingCells(std::vector<Ref<Cell>> cells, int bombCount);
  // The player has met a bomb, and nothing has saved him from it.
  bool IsLost() const;
  // Nothing that was found is the player's any more.
  virtual void PutOutLights();

  const CellBoard& board() const { return _board; }
  const std::vector<Ref<Cell>>& activeCells() const { return _activeCells; }
  void SetGemReveals(int count) { _gemReveals = count; }

 private:
  void OnCellClick(Cell& cell);
  Task<> OpenCell(Ref<Cell> cell);
  Task<> RevealAllCells();
  ICell::Result Draw(const Cell& cell);

  CellBoard _board;
  DecisionType _decision = DecisionType::Deterministic;
  std::unique_ptr<RevealDraws> _draws;
  Ref<HitController> _hits;
  ObjectPool<Cell> _cellPool;
  std::vector<Ref<Cell>> _activeCells;

  static constexpr int kNotDrawn = -1;
  int _allowedReveals = kNotDrawn;  // gems before the bomb
  int _gemReveals = 0;
  int _remainingMineCount = 0;
  bool _isOpen = false;  // from the start of a board until it is taken or lost
};

}  // namespace gems
