/*
 * Ties the player's choices, the board and the chest with its keys together. A new choice sets up
 * the key manager beside the board; a revealed cell updates the numbers, lets its key fly and is
 * passed to the base class only when no chest is in the way. The chest opens through a delegate
 * bound in OnCreate, and the event subscribed to in OnAfterShow reports that it has been emptied.
 */
#include "games/board/mines/MineMenu.h"

#include "foundation/events/EconomyEvents.h"
#include "foundation/events/FeatureEvents.h"
#include "foundation/util/ListExtensions.h"
#include "foundation/util/StringUtils.h"
#include "games/board/mines/MineCell.h"
#include "platform/data/Format.h"
#include "platform/tasks/Waits.h"
#include "services/analytics/AnalyticFactory.h"
#include "ui/menus/MenuManager.h"

namespace gems {
namespace {

// Navigating counts too, since a menu that was asked for need not be showing yet. GetMenu may give
// null, which means no chest.
bool IsChestOnScreen() {
  const IMenuService& menus = MenuManager::Service();
  const BaseMenu* chest = menus.GetMenu(MenuType::LuckyChest);
  return menus.IsNavigating() || (chest && chest->IsShowing());
}

}  // namespace

void MineMenu::OnCreate() {
  CellBoardMenuOf::OnCreate();
  keyManager->onKeyCollectCompleted.Add(*this, &MineMenu::OpenLuckyChest);
}

void MineMenu::OnAfterShow(const MenuParam& param) {
  CellBoardMenuOf::OnAfterShow(param);
  Subscribe(&MineMenu::OnLuckyChestCollected);
}

// --- What can be chosen

const MineRiskModel& MineMenu::Risk() {
  return ListExtensions::AtNearest(currentSegment().Risks, SelectedRiskIndex());
}

std::vector<std::string> MineMenu::RiskOptionDescriptions() {
  std::vector<std::string> sizes;
  for (const MineRiskModel& risk : currentSegment().Risks) {
    const auto [rows, columns, padding] = RectTransformUtils::CalculateBestDivision(risk.CellCount);
    // The division gives rows first, the text columns first: 4 rows of 5 read "5x4".
    sizes.push_back(Format("{0}x{1}", columns, rows));
  }
  return sizes;
}

void MineMenu::UpdateBoard() {
  CellBoardMenuOf::UpdateBoard();
  const MineBoard& board = Risk().Boards.at(SelectedBoardIndex());
  keyManager->Setup(board.RequiredKeys, board.KeySpawnChance);
  ShowBoardInfo();
}

void MineMenu::ProcessBoardFeatureResetting() { ControlGroup().selectionController->LockBoards(); }

// --- A board

void MineMenu::OnGameStarted() {
  CellBoardMenuOf::OnGameStarted();
  keyManager->Clear();
  machine->VibratePlayableCells();
}

void MineMenu::OnGameReadyToPlay() {
  StartIdleTimer();  // nobody has hesitated yet: the tiles were shuffled
  CellBoardMenuOf::OnGameReadyToPlay();
}

void MineMenu::ShowBoardInfo() {
  ControlGroup().UpdateBoardInfo(machine->HiddenGems(), machine->RemainingMineCount());
}

// Takes a Ref because the cell is still needed after the waits. The base class hears of it last,
// so the round cannot go on behind an open chest.
Task<> MineMenu::FinishReveal(Ref<ICell> cell) {
  ShowBoardInfo();
  if (cell->CellResult() == ICell::Result::Bomb) ShowBomb();
  // A key that fails on its way must not keep the round from going on.
  co_await EvenIfItFails(keyManager->OnCellRevealed(cell, machine->RemainingGems()));
  co_await Until([] { return !IsChestOnScreen(); }, DestroyToken());
  CellBoardMenuOf::OnCellRevealed(*cell);
}

FinishMenu::Args MineMenu::SecondChance() {
  FinishMenu::Args offer;
  offer.IconTemplate = BuildCaughtMine;
  offer.Description = LocalizationUtils::GetStringReference("MINE.SECOND_CHANCE");
  return offer;
}

void MineMenu::OnPostCompletion(bool segmentChanged) {
  // In a new segment the sizes, mines and keys may all differ, so everything is set up again.
  // Otherwise the same board only gets new contents.
  if (segmentChanged) return UpdateBoard();
  machine->Generate();
  machine->PreviewCells();
  // IsCompleted is also true when no keys are required, as 0 >= 0.
  if (!keyManager->IsCompleted()) keyManager->Clear();  // an open chest waits until the next board begins
  ShowBoardInfo();
}

// --- The chest

void MineMenu::OpenLuckyChest(bool isClicked) {
  AnalyticFactory::Instance().MenuOpened(StringUtils::ToLower(NameOf(gems::MenuType::LuckyChest)), isClicked);
  MenuManager::Navigate(gems::MenuType::LuckyChest);
}

}  // namespace gems
