#pragma once

#include "games/board/cells/CellMachine.h"
#include "games/board/mines/MineModel.h"

namespace gems {

// A square of tiles, shuffled before the eyes of the player.
class MineMachine : public CellMachine {
 public:
  void Setup(const MineModel& model, const Ref<HitController>& hits, int segmentIndex, int boardIndex,
             int riskIndex);

  Task<> StartNewGame() override;
  Task<> ContinueGame(ICell::Result result) override;
  void VibratePlayableCells() override;

 protected:
  void PrepareContainer() override;
  Task<> Shuffle() override;
  void PresetResults() override { FillRemainingCells(activeCells(), RemainingMineCount()); }

 private:
  void InviteToTouch();
};

}  // namespace gems
