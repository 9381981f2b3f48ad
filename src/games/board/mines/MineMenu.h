/*
 * Declares the menu that joins the mines board with its key manager. The choices come from the
 * current segment: Risk() is the selected size, and the mine counts on offer are those of that
 * size. A reveal enters through OnCellRevealed and is carried on by FinishReveal.
 */
#pragma once

#include "games/board/cells/CellBoardMenu.h"
#include "games/board/mines/MineKeyManager.h"
#include "games/board/mines/MineMachine.h"

namespace gems {

struct LuckyChestEvent;

// The player chooses how large the board is and how many mines lie on it.
class MineMenu : public CellBoardMenuOf<MineModel, MineSegmentModel, MineMachine> {
 public:
  Ref<MineKeyManager> keyManager;

  int RiskOptionCount() override { return static_cast<int>(currentSegment().Risks.size()); }
  std::vector<std::string> RiskOptionDescriptions() override;
  std::vector<std::string> BoardOptionDescriptions() override {
    return TextsOf(Risk().Boards, &MineBoard::MineCount);
  }
  void UpdateBoard() override;
  void ProcessBoardFeatureResetting() override;
  void OnPostCompletion(bool segmentChanged) override;
  FinishMenu::Args SecondChance() override;
  void OnCreate() override;
  void OnAfterShow(const MenuParam& param) override;

 protected:
  void OnGameStarted() override;
  void OnGameReadyToPlay() override;
  // Returns while the task is still running. The base version is not called here but at the end of
  // FinishReveal.
  void OnCellRevealed(ICell& cell) override { FinishReveal(cell).Forget(); }

 private:
  const MineRiskModel& Risk();
  Task<> FinishReveal(Ref<ICell> cell);
  void ShowBoardInfo();
  void OpenLuckyChest(bool isClicked);
  void OnLuckyChestCollected(const LuckyChestEvent&) { keyManager->SetCompleted(); }
};

}  // namespace gems
