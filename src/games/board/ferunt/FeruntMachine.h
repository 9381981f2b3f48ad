#pragma once

#include "games/board/cells/CellMachine.h"
#include "games/board/ferunt/Climber.h"
#include "games/board/ferunt/FeruntModel.h"
#include "games/board/ferunt/RowPrices.h"
#include "ui/theme/Glow.h"

namespace gems {

// A tower of windows, climbed from row to row. Only one row is open at a time; the rows that are climbed are
// the gems of the board.
class FeruntMachine : public CellMachine {
 public:
  Ref<ScrollView> scrollView;  // its content grows with the tower
  Ref<RowPrices> prices;
  Ref<Climber> climber;
  Ref<Node> turret;                        // the door in which the treasure lies
  std::vector<Ref<CanvasGroup>> treasure;  // its light on the roof
  Ref<Halos> flare;                        // around it
  int scrollRowOffset = 1;                 // rows that stay in view below the open one
  int scrollTriggerThreshold = 1;          // rows between the open one and the upper edge
  Seconds scrollDuration = 0.3s;

  void Setup(const FeruntModel& model, const Ref<HitController>& hits, int segmentIndex, int boardIndex,
             int riskIndex);
  // A fresh tower with its lowest row open.
  void Rebuild();

  // From the bottom up.
  int TotalRowCount() const { return board().maxRevealCount; }
  // Empty above the top.
  std::vector<Ref<Cell>> CellsInRow(int row) const;
  // Of the open row.
  std::vector<Ref<Cell>> PlayableCells() const override;

  Task<> ContinueGame(ICell::Result result) override;
  void ConfigureCellInteractable(bool isInteractable) override;
  void OnCreate() override;
  void OnRectChanged() override;

 protected:
  void PrepareContainer() override;
  // The rows stand as they are built.
  Task<> Shuffle() override { co_return; }
  void PresetResults() override;
  void PutOutLights() override;

 private:
  void OnWindowOpened(ICell& window);
  void OpenRow(int row);
  void Triumph();
  Task<> TakeTreasure();
  float SeenHeight() const;  // of the tower, in its own units
  int VisibleRowCount() const;
  Task<> ScrollToRowIfNeeded(int row);

  int _columnCount = 1;
  int _bottomVisibleRow = 0;
};

}  // namespace gems
