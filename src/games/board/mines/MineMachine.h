#pragma once

#include "games/board/cells/CellMachine.h"
#include "games/board/mines/MineModel.h"

namespace gems {

// A square of tiles, shuffled before the eyes of the player.
class MineMachine : public CellMachine {
 public:
  void Setup(const MineModel& model, const Ref<HitController>& hits, int segmentIndex, int boardIndex,
             int riskIndex);
  // Also those that nobody needs to find.
  int HiddenGems() const { return board().gemCount - GemReveals(); }

  Task<> StartNewGame() override;
  Task<> ContinueGame(ICell::Result result) override;
  void VibratePlayableCells() override;
  void OnCreate() override;

 protected:
  void PrepareContainer() override;
  Task<> Shuffle() override;
  void PresetResults() override { FillRemainingCells(activeCells(), RemainingMineCount()); }

 private:
  // How many tiles it is away from the middle.
  float RingOf(const Cell& cell) const;
  void InviteToTouch();
  void Triumph();
};

}  // namespace gems
