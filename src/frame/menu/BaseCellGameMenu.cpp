/*
 * Leads a board of hidden cells from the stake to the payout, between the machine that opens cells
 * and the controls that show what they are worth. Play opens the board; each tapped cell then
 * comes back as clicked, drawn and revealed, and ContinueGame lets the machine go on. At every
 * step the reward to keep is brought up to date, so it matches what the player has reached. The
 * machine's completion event pays the board and prepares the next, whether a bomb or the player
 * ended it.
 */
#include "frame/menu/BaseCellGameMenu.h"

#include "foundation/events/EconomyEvents.h"
#include "frame/lobby/AutoPopups.h"
#include "frame/stakes/FreePlay.h"
#include "platform/data/Amounts.h"
#include "platform/tasks/Waits.h"
#include "shell/profile/AccountViewModel.h"
#include "ui/menus/MenuManager.h"

namespace gems {

// --- Showing

void BaseCellGameMenu::OnAfterShow(const MenuParam& param) {
  BaseMainMenu::OnAfterShow(param);
  Subscribe(&BaseCellGameMenu::OnFreePlayEarned);
  Subscribe(&BaseCellGameMenu::OnInventoryUpdate);
  Subscribe(&BaseCellGameMenu::OnBetIndexChanged);
  Subscribe(&BaseCellGameMenu::OnBoardCompleted);
  Hear(Machine().onCellClicked, &BaseCellGameMenu::OnCellClicked);
  Hear(Machine().onCellDrawn, &BaseCellGameMenu::OnCellDrawn);
  Hear(Machine().onCellRevealed, &BaseCellGameMenu::OnCellRevealed);
  // The screen can be shown again while a board is still open.
  UpdatePayoutButton(IsBoardOpen() ? PayoutState::Awaiting : PayoutState::NotPlaying);
}

void BaseCellGameMenu::OnBeforeHide() {
  _idleTimer.Stop();
  BaseMainMenu::OnBeforeHide();
}

void BaseCellGameMenu::UpdateGameState(bool isRunning) {
  // An open board counts as running even when the caller says otherwise, and its payout button is
  // left alone.
  BaseMainMenu::UpdateGameState(isRunning || IsBoardOpen());
  if (!IsBoardOpen()) UpdatePayoutButton(isRunning ? PayoutState::Awaiting : PayoutState::NotPlaying);
}

void BaseCellGameMenu::UpdatePayoutButton(PayoutState state, std::optional<float> multiplier) {
  ControlGroup().UpdatePayoutButton(state, CurrentBet(), multiplier);
}

// --- Between two boards

void BaseCellGameMenu::OnInventoryUpdate(const InventoryUpdateEvent& update) {
  // Gem changes that come from play itself don't touch the cells.
  if (update.ContainsProduct(ProductType::Gem) && update.Place != EconomyPlace::Play) LockCellsWithoutGems();
}

// An open board is paid already, and so is a free one.
void BaseCellGameMenu::LockCellsWithoutGems() {
  if (IsGameRunning()) return;
  Machine().ConfigureCellInteractable(FreePlay::Bet() > 0 || Account().SoftCurrencyBalance() >= CurrentBet());
}

// --- The board

bool BaseCellGameMenu::Play(bool isRewarded) {
  // The open board is checked first, so a second call never reaches the base class and its stake.
  if (IsBoardOpen() || !BaseMainMenu::Play(isRewarded)) return false;
  // Has to be set before OnGameStarted: the idle timer doesn't start without an open board.
  _isBoardOpen = true;
  KeepStake();
  UpdatePayoutButton(PayoutState::Awaiting, 0.0f);
  OnGameStarted();
  return true;
}

Task<> BaseCellGameMenu::StartBoard() {
  StartIdleTimer();
  co_await Machine().StartNewGame();
  OnGameReadyToPlay();
}

bool BaseCellGameMenu::TryShowTutorial() {
  auto* popups = node().Get<AutoPopups>();
  return popups && popups->TryShowTutorial();
}

std::function<bool()> BaseCellGameMenu::GetConditionFor(TutorialType tutorial) {
  if (tutorial != TutorialType::FirstStepTutorial) return BaseMainMenu::GetConditionFor(tutorial);
  return [this] { return IsBoardOpen() && Machine().GemReveals() == 0; };
}

void BaseCellGameMenu::OnCellClicked(ICell&) {
  if (!IsBoardOpen()) return;
  StartIdleTimer();
  UpdatePayoutButton(PayoutState::Awaiting);
}

// Whoever ends the app to escape from a bomb has lost already.
void BaseCellGameMenu::OnCellDrawn(ICell& cell) {
  cell.CellResult() == ICell::Result::Bomb ? KeepReward(0) : KeepWorth();
}

// Without a gem it is still his stake.
void BaseCellGameMenu::KeepWorth() {
  const int64_t reward = Worth();
  reward > 0 ? KeepReward(reward) : KeepStake();
}

void BaseCellGameMenu::OnCellRevealed(ICell& cell) {
  _lastRevealedCell = cell;
  // When the second chance is shown, the board stands still until OfferSecondChance continues it.
  if (cell.CellResult() == ICell::Result::Bomb && TryToShowFinishMenu()) return;
  ContinueGame(cell);
}

void BaseCellGameMenu::ShowFinishMenu() { OfferSecondChance(_lastRevealedCell).Forget(); }

Task<> BaseCellGameMenu::OfferSecondChance(Ref<ICell> bomb) {
  co_await Delay(1s, DestroyToken());
  const TaskSource<bool> isSaved;
  FinishMenu::Args offer = SecondChance();
  offer.OnRewardCompleted = [isSaved] { isSaved.SetResult(true); };
  offer.OnRejected = [isSaved] { isSaved.SetResult(false); };
  MenuManager::Navigate(MenuType::Finish, offer);
  if (co_await isSaved.task()) {
    // The result changes before ContinueGame reads it, so the saved bomb no longer counts as lost.
    // From here on results come by chance, no longer from the drawn sequence.
    bomb->SetResult(ICell::Result::ShieldedBomb);
    Machine().UpdateResultStrategy(DecisionType::Random);
  }
  ContinueGame(*bomb);
}

void BaseCellGameMenu::ContinueGame(ICell& cell) {
  const bool isLost = cell.CellResult() == ICell::Result::Bomb;
  // With the last bomb saved, it counts all gems that are left.
  Machine().ContinueGame(cell.CellResult()).Forget();
  const float multiplier = GetMultiplier(Machine().GemReveals());
  if (!isLost) KeepWorth();
  // Decided means that there is nothing left to choose: the board is lost, or no gem remains to be
  // found.
  ControlGroup().SetDecided(isLost || Machine().RemainingGems() <= 0);
  UpdatePayoutButton(isLost || multiplier <= 0 ? PayoutState::Awaiting : PayoutState::Ready, multiplier);
}

void BaseCellGameMenu::OnPayoutButtonClick() {
  ControlGroup().SetDecided(true);
  Machine().ConfigureCellInteractable(false);  // a bomb that is tapped now would cost what was taken
  Machine().CompleteGame().Forget();
}

void BaseCellGameMenu::OnBoardCompleted(const MineBoardCompletedEvent& board) {
  _idleTimer.Stop();
  const float multiplier = GetMultiplier(board.RevealCount);
  FinishAndGiveReward(TimesRounded(CurrentBet(), multiplier), multiplier, board.IsWon);
  // Closed before the next board is prepared, because the delayed step in PrepareNextBoard skips
  // OnPostCompletion if a board is open by then.
  _isBoardOpen = false;
  PrepareNextBoard();
}

// --- A player who hesitates

void BaseCellGameMenu::StartIdleTimer() {
  // Each start counts from zero again: with a delay of 5 seconds, a tap after 4 puts the shaking
  // off for another 5000 ms.
  _idleTimer.Stop();
  const double delayMs = IdleDelay().count() * 1000;
  if (IsBoardOpen() && delayMs > 0) _idleTimer.Start(delayMs);
}

void BaseCellGameMenu::OnIdleTimerOver() {
  Machine().VibratePlayableCells();
  // Starts itself anew, so the shaking repeats for as long as the player hesitates.
  StartIdleTimer();
}

}  // namespace gems
