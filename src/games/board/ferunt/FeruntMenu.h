#pragma once

#include "games/board/cells/CellBoardMenu.h"
#include "games/board/ferunt/FeruntMachine.h"

namespace gems {

// The player chooses how high the tower is and how many bombs are in each row. A climb begins with Play or
// with the first window.
class FeruntMenu : public CellBoardMenuOf<FeruntModel, FeruntSegmentModel, FeruntMachine> {
 public:
  int RiskOptionCount() override { return static_cast<int>(Tower().Risks.size()); }
  std::vector<std::string> BoardOptionDescriptions() override {
    return TextsOf(currentSegment().Boards, &FeruntBoardModel::RowCount);
  }
  void ProcessBoardFeatureResetting() override;
  std::function<bool()> GetConditionFor(TutorialType tutorial) override;
  void OnPostCompletion(bool segmentChanged) override { segmentChanged ? UpdateBoard() : machine->Rebuild(); }
  FinishMenu::Args SecondChance() override;
  void OnAfterShow(const MenuParam& param) override;

 protected:
  void OnCellClicked(ICell& cell) override;
  void OnCellRevealed(ICell& cell) override;
  void OnBoardCompleted(const MineBoardCompletedEvent& board) override;

 private:
  const FeruntBoardModel& Tower();

  bool _isStartedByCellClick = false;  // such a player needs no explanation
};

}  // namespace gems
