/*
 * Runs a climb from the player's side: a click on a window opens the board if needed, a revealed
 * bomb is shown and ends the first-step tutorial, and completion clears the state for the next
 * climb. _isStartedByCellClick links these steps, as the condition of that tutorial reads it.
 */
#include "games/board/ferunt/FeruntMenu.h"

#include "foundation/events/EconomyEvents.h"
#include "foundation/util/ListExtensions.h"
#include "games/board/ferunt/TowerWindow.h"
#include "ui/tutorials/ITutorialService.h"

namespace gems {

void FeruntMenu::OnAfterShow(const MenuParam& param) {
  CellBoardMenuOf::OnAfterShow(param);
  StartIdleTimer();
}

// --- What can be chosen

const FeruntBoardModel& FeruntMenu::Tower() {
  return ListExtensions::AtNearest(currentSegment().Boards, SelectedBoardIndex());
}

void FeruntMenu::ProcessBoardFeatureResetting() {
  ControlGroup().selectionController->LockBoards();
  ControlGroup().selectionController->LockRisks();
}

// --- A climb

void FeruntMenu::OnCellClicked(ICell& cell) {
  if (!IsBoardOpen()) {
    _isStartedByCellClick = true;  // before Play, which may begin a tutorial
    // Play's answer replaces the first value, so a start that did not succeed leaves the flag
    // false.
    _isStartedByCellClick = Play(false);
  }
  CellBoardMenuOf::OnCellClicked(cell);
}

void FeruntMenu::OnCellRevealed(ICell& cell) {
  // A ShieldedBomb is another result, so the tutorial runs on after one.
  if (cell.CellResult() == ICell::Result::Bomb) {
    ShowBomb();
    BaseTutorial* tutorial = TutorialService().CurrentTutorial();
    if (tutorial && tutorial->TutorialType() == TutorialType::FirstStepTutorial) {
      tutorial->IsPlayedInSession = false;  // the next climb explains it again
      TutorialService().StopTutorial(*tutorial);
    }
  }
  CellBoardMenuOf::OnCellRevealed(cell);
}

std::function<bool()> FeruntMenu::GetConditionFor(TutorialType tutorial) {
  if (tutorial != TutorialType::FirstStepTutorial) return CellBoardMenuOf::GetConditionFor(tutorial);
  return [this] {
    // With a count of 3 the tutorial may begin after 0, 1 or 2 gems, but not after 3.
    return !_isStartedByCellClick && IsBoardOpen() &&
           machine->GemReveals() < MachineModel().FirstStepTutorialCount;
  };
}

FinishMenu::Args FeruntMenu::SecondChance() {
  FinishMenu::Args offer;
  offer.IconTemplate = [](Node& icon) {
    BuildCaughtBomb(icon);
    icon.SetScale(2.5f);
  };
  offer.Description = LocalizationUtils::GetStringReference("FERUNT.SECOND_CHANCE");
  return offer;
}

void FeruntMenu::OnBoardCompleted(const MineBoardCompletedEvent& board) {
  // Before the base call, so that whatever it sets off already sees the flag cleared.
  _isStartedByCellClick = false;
  CellBoardMenuOf::OnBoardCompleted(board);
}

}  // namespace gems
