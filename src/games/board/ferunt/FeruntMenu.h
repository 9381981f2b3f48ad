#pragma once

#include "frame/menu/BaseCellGameMenu.h"
#include "games/board/ferunt/FeruntMachine.h"
#include "ui/theme/Frames.h"

namespace gems {

// The player chooses how high the tower is and how many bombs are in each row. A climb begins with Play or
// with the first window.
class FeruntMenu : public CellGameMenuOf<FeruntModel, FeruntSegmentModel, FeruntMachine> {
 public:
  Ref<StageLight> light;

  gems::MenuType ClaimMenuType() const override { return gems::MenuType::Result; }
  int BoardOptionCount() override { return static_cast<int>(currentSegment().Boards.size()); }
  int RiskOptionCount() override { return static_cast<int>(Tower().Risks.size()); }
  std::vector<std::string> BoardOptionDescriptions() override;
  std::vector<std::string> RiskOptionDescriptions() override;
  void ProcessBoardFeatureResetting() override;
  float GetMultiplier(int revealCount) override { return machine->GetMultiplier(revealCount); }
  std::function<bool()> GetConditionFor(TutorialType tutorial) override;
  void OnPostCompletion(bool segmentChanged) override { segmentChanged ? UpdateBoard() : machine->Rebuild(); }
  FinishMenu::Args SecondChance() override;
  void OnCreate() override;
  void OnAfterShow(const MenuParam& param) override;

 protected:
  void OnCellClicked(ICell& cell) override;
  void OnCellRevealed(ICell& cell) override;
  void OnBoardCompleted(const MineBoardCompletedEvent& board) override;

 private:
  const FeruntBoardModel& Tower();
  void Celebrate();

  bool _isStartedByCellClick = false;  // such a player needs no explanation
};

}  // namespace gems
