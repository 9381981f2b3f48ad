#pragma once

#include "games/board/cells/CellMachine.h"
#include "games/tables/thimbles/ThimbleModel.h"

namespace gems {

// A row of cups. The player sees what there is, then they are closed and shuffled, and he picks one.
class ThimbleMachine : public CellMachine {
 public:
  Seconds timeToLook{};         // before the cups of the next round close
  Ref<CanvasGroup> invitation;  // on the cloth, while it is the player's turn

  void Setup(const ThimbleModel& model, const Ref<HitController>& hits, int segmentIndex, int boardIndex,
             int riskIndex);
  // Cups for the next round, held up over what will be under them.
  void ShowCups();
  // An empty one that is still closed, if there is any.
  void RemoveCup();

  std::vector<Ref<Cell>> PlayableCells() const override;
  void ConfigureCellInteractable(bool isInteractable) override;
  void OnCreate() override;

 protected:
  void PrepareContainer() override;
  Task<> Shuffle() override;
  void PresetResults() override { FillRemainingCells(PlayableCells(), RemainingMineCount()); }

 private:
  Task<> GlanceAround();
};

}  // namespace gems
