#pragma once

#include "frame/machines/BaseMachine.h"
#include "platform/tasks/Task.h"

namespace gems {

// A hidden cell, as far as a round needs to know it.
class ICell : public TarvoBehaviour {
 public:
  enum class Result { None = -1, Gem, Bomb, ShieldedBomb };

  virtual Result CellResult() const = 0;
  virtual void SetResult(Result result) = 0;
};

// Where the results come from: from a drawn sequence, or by chance from what is left on the board.
enum class DecisionType : int { Deterministic, Random };

// A board of hidden cells. It opens the cells that the player taps, and says with MineBoardCompletedEvent how
// it ended.
class BaseCellMachine : public BaseMachine {
 public:
  // For every tapped cell, in this order. A tap may start the board; on one that nobody has started, no cell
  // opens.
  Delegate<ICell&> onCellClicked;
  Delegate<ICell&> onCellDrawn;     // its result counts from now on, but nobody has seen it
  Delegate<ICell&> onCellRevealed;  // the player has seen it, and the board waits for ContinueGame

  // Ends when the cells are in their places and can be tapped.
  virtual Task<> StartNewGame() = 0;
  // Goes on after a cell with that result, or ends the board.
  virtual Task<> ContinueGame(ICell::Result result) = 0;
  // Shows what is left and ends the board.
  virtual Task<> CompleteGame() = 0;

  virtual int GemReveals() const = 0;
  virtual int RemainingGems() const = 0;  // that can still be found
  virtual void UpdateResultStrategy(DecisionType decision) = 0;
  virtual void ConfigureCellInteractable(bool isInteractable) = 0;
  virtual void VibratePlayableCells() = 0;
};

}  // namespace gems
