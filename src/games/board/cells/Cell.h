#pragma once

#include <vector>

#include "foundation/states/StateBy.h"
#include "frame/machines/BaseCellMachine.h"
#include "platform/controls/Button.h"
#include "platform/sound/Audio.h"

namespace gems {

class BaseCellAnimator;

// A cell that can be opened: a tile, a window of a tower, a cup.
class Cell : public ICell {
 public:
  enum class State { Preview, Hidden, Revealed, Inactive };

  Ref<Button> button;
  Ref<Node> body;  // trembles; the cell itself is held by its board
  Ref<Node> gemIcon;
  StateBy<Result> resultState;
  StateBy<State> cellState;
  Ref<BaseCellAnimator> cellAnimator;
  std::vector<const AudioClip*> resetSounds;

  Result CellResult() const override { return _result; }
  void SetResult(Result result) override;
  bool IsRevealed() const { return _isRevealed; }
  bool IsRevealedByUser() const { return _isRevealedByUser; }
  bool IsPositiveResult() const { return _result != Result::Bomb; }

  // Shows what may lie under it; it still holds nothing.
  void PreviewAs(Result result);
  Task<> Reveal(bool isRevealedByUser);
  Task<> SetState(State state);
  void SetStateImmediately(State state) { cellState.Set(state); }
  // Closed, and with nothing under it.
  void Reset();
  void ResetWithSound();
  void Vibrate();

 private:
  Result _result = Result::None;
  bool _isRevealed = false;
  bool _isRevealedByUser = false;
};

// How a cell goes over into another state.
class BaseCellAnimator : public Component {
 public:
  virtual Task<> PlayAnimation(const Cell& cell, Cell::State state) = 0;
  virtual void ResetAnimator() {}
  // What lies there is lost.
  virtual void GoOut() {}
};

}  // namespace gems
