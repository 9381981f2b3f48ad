/*
 * Connects the controls with the machine and settles what each chip is worth. Play sets the bet
 * and raises the event that makes the machine drop its chips; each chip collected by a slot is
 * then paid and its stake closed. When the play is completed or the board is cleared, stakes still
 * open are paid out as lost chips. The bets on offer follow the balance, but only between rounds,
 * and a running boost changes what may be chosen.
 */
#include "games/drop/plinko/PlinkoMainMenu.h"

#include "foundation/events/AppEvents.h"
#include "foundation/events/EconomyEvents.h"
#include "foundation/events/PlinkoEvents.h"
#include "frame/lobby/Experience.h"
#include "frame/stakes/FreePlay.h"
#include "platform/base/Log.h"
#include "platform/data/Amounts.h"
#include "shell/profile/AccountViewModel.h"
#include "ui/effects/GemFlight.h"
#include "ui/effects/SlotVFX.h"

namespace gems {

void PlinkoMainMenu::OnCreate() {
  Base::OnCreate();
  machine->onBoardCleared.Add(*this, &PlinkoMainMenu::PayLostChips);
  for (const auto& boost : boosts) boost->onChanged.Add(*this, &PlinkoMainMenu::UpdateBoardRiskBlock);
}

void PlinkoMainMenu::OnAfterShow(const MenuParam& param) {
  Base::OnAfterShow(param);
  Subscribe(&PlinkoMainMenu::OnChipCollected);
  Subscribe(&PlinkoMainMenu::OnGameCompleted);
  Subscribe(&PlinkoMainMenu::OnFreeBallsEarned);
  Subscribe(&PlinkoMainMenu::OnMenuChanged);
}

// --- What can be chosen

int PlinkoMainMenu::RiskOptionCount() {
  // Counted on the first slot of the first board, so all boards have to offer the same number of
  // risks, and neither list may be empty.
  return static_cast<int>(MachineModel().BoardModels.front().ChanceItems.front().SlotModels.size());
}

std::vector<int64_t> PlinkoMainMenu::LoadBets() {
  // The segment is remembered because DefaultBetIndex and LetBetsFollowBalance depend on it.
  _currentBetSegment =
      FindSegmentForBalance(MachineModel().BetsByRiskSegments, Account().SoftCurrencyBalance());
  if (_currentBetSegment) return _currentBetSegment->BetsByRisk.at(SelectedRiskIndex()).Bets;
  LogWarning("No bet segment found. Using old bet system.");
  return CurrentBoardModel().Bets;
}

// The bet under the player's finger stays, or becomes the next lower one.
void PlinkoMainMenu::LetBetsFollowBalance() {
  const auto& segments = MachineModel().BetsByRiskSegments;
  if (FindSegmentForBalance(segments, Account().SoftCurrencyBalance()) == _currentBetSegment) return;
  const int64_t chosen = ControlGroup().CurrentBet();
  const std::vector<int64_t> bets = LoadBets();
  // Counts from the top, so the bets have to be in ascending order. With 10, 20, 50, 100 and a
  // chosen 60, one is higher and the index is 4 - 1 - 1 = 2, the bet of 50; a chosen 50 stays.
  const auto higher = std::ranges::count_if(bets, [chosen](int64_t bet) { return bet > chosen; });
  ControlGroup().UpdateBets(bets, RewardedBetStartIndex(), static_cast<int>(std::ssize(bets) - higher) - 1);
}

// Who comes back may have bought gems. In a round the stake is missing from the balance, and may come back yet.
void PlinkoMainMenu::OnMenuChanged(const MenuChangedEvent& change) {
  if (change.To == MenuType::Main && !IsGameRunning()) LetBetsFollowBalance();
}

int PlinkoMainMenu::DefaultBetIndex() {
  return _currentBetSegment ? _currentBetSegment->BetsByRisk.at(SelectedRiskIndex()).DefaultIndex : 0;
}

void PlinkoMainMenu::UpdateConfig() {
  Account().MinBalanceForPlay = MachineModel().MinBalanceForPlay;
  Base::UpdateConfig();
}

void PlinkoMainMenu::UpdateBoard() {
  Base::UpdateBoard();
  machine->Setup(MachineModel(), CurrentBoardModel(), SelectedBoardIndex(), SelectedRiskIndex());
  // Asked only after Setup, since laying out a new board sets IsRunning to false.
  UpdateGameState(machine->IsRunning);
}

// The pegs stay, but slots, draws and bets all depend on the risk.
void PlinkoMainMenu::ChangeRiskIndex() {
  machine->UpdateMultipliersWith(SelectedRiskIndex());
  UpdateBets();
}

void PlinkoMainMenu::ProcessBoardFeatureResetting() {
  ControlGroup().selectionController->LockBoards();
  ControlGroup().selectionController->LockRisks();
}

// --- A play

bool PlinkoMainMenu::Play(bool isRewarded) {
  if (!Base::Play(isRewarded)) return false;
  // The machine reads this when it hears the event below, so it has to be set first.
  machine->betOfNextPlay = CurrentBet();
  CompleteTweens(ballGlow);
  Tween::Fade(ballGlow, 1, 0.05s, Ease::InOutElastic).Loops(6, Loop::BackAndForth);
  // Read before EndFreePlay. Without free chips the board's own count is dropped.
  const int freeChips = FreePlay::Chips();
  Raise(PlinkoPlayEvent{.ChipCount = freeChips > 0 ? freeChips : CurrentBoardModel().SpawnCount});
  EndFreePlay();
  return true;
}

void PlinkoMainMenu::OnFreeBallsEarned(const FreeBallsEarnedEvent& earned) {
  LetBetsFollowBalance();
  EarnFreePlay(ControlGroup().CurrentBet(), earned.BallCount);
  // If the play is refused, EndFreePlay is not reached and the free chips stay earned.
  Play(true);
}

void PlinkoMainMenu::OnChipCollected(const SlotCollectedChipEvent& collected) {
  Slot& slot = *collected.Slot;
  const ChipStake stake = slot.CollectedStake();
  // A chip dropped at 50 is worth 50 even if the player has chosen 100 since; at a multiplier of 2
  // it wins 100. A stake of 0 takes the current bet.
  const int64_t bet = stake.bet > 0 ? stake.bet : CurrentBet();
  const float multiplier = slot.Multiplier();
  const std::string won = FormatNumber(Times(bet, multiplier), "#,0.#", kAmountStyle);
  effectCreator->Spawn<SlotVFX>()
      ->Setup({.type = slot.EffectType(),
               .text = "+" + won,
               .color = slot.Color(),
               .at = slot.node().WorldPosition(),
               .rise = slot.Index() % 2 == 0 ? 0.6f : 1})  // neighbours don't cover each other
      .Play();
  effectCreator->PlaySoundForEffect(slot.EffectType());
  if (slot.EffectType() == EffectType::SlotBigWin) FlyGemsToBalance(slot.node());
  // A stake left open would be paid a second time by PayLostChips.
  OpenStakes::Get().Close(stake.id);
  Experience::Progress(Configs()->PelmarExperience);
  FinishAndGiveReward(ChipReward(bet, multiplier), multiplier, true);
}

// Runs once for each chip of the play, so its steps have to bear repeating. Lost chips are settled
// before the bets are fitted to the balance.
void PlinkoMainMenu::OnGameCompleted(const PlinkoCompletedEvent&) {
  PayLostChips();
  UpdateGameState(false);
  LetBetsFollowBalance();
}

// Chips can leave the board without a slot: when their time is over, or when a new board is laid out.
void PlinkoMainMenu::PayLostChips() {
  // Chips still falling have open stakes that a slot may yet collect.
  if (machine->chipSpawner->IsRunning()) return;
  if (const int64_t owed = OpenStakes::Get().CloseAll(); owed > 0) {
    Raise(GemPurchasedEvent{.Items = {{ProductType::Gem, owed}}, .Place = EconomyPlace::None});
  }
}

std::function<bool()> PlinkoMainMenu::GetConditionFor(TutorialType tutorial) {
  if (tutorial != TutorialType::BasketWithAds) return Base::GetConditionFor(tutorial);
  // Evaluated whenever the tutorial asks, not now, so the menu has to outlive this function.
  return [this] { return !IsGameRunning() && machine->slotController->ChargedSlot(); };
}

// --- Boosts

void PlinkoMainMenu::UpdateGameState(bool isRunning) {
  Base::UpdateGameState(isRunning);
  UpdateBoardRiskBlock();
}

void PlinkoMainMenu::UpdateBoardRiskBlock() {
  // Emptied first, or the exceptions of a boost that has ended would remain.
  blockExceptionsWhilePlaying.clear();
  if (!IsAnyBoostRunning()) return UpdateGameplayAvoidedItems(IsGameRunning());
  GameControlGroup& group = ControlGroup();
  // With a boost running the block holds between plays too, whereas without one it follows the
  // game.
  UpdateGameplayAvoidedItems(true, {group.betController->node()});
  blockExceptionsWhilePlaying = {group.selectionController->BoardSelectorRoot(),
                                 group.selectionController->RiskSelectorRoot()};
}

}  // namespace gems
