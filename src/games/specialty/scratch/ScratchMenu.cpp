/*
 * Turns the player's selection into a card and a purchase into a round. Changes of board, bet or
 * risk end in ShowChoice, which hands the whole selection to the machine. Play and a touch on the
 * card both go through BuyCard, but Play also raises the event that sets the hand scratching.
 * PlayCard then carries the round from the stake to the reward and the next card.
 */
#include "games/specialty/scratch/ScratchMenu.h"

#include <algorithm>

#include "foundation/events/SkillGameEvents.h"
#include "foundation/util/ListExtensions.h"
#include "shell/config/LocalizationUtils.h"

namespace gems {

void ScratchMenu::OnCreate() {
  BaseMainMenuSegmented::OnCreate();
  Subscribe(&ScratchMenu::OnScratchStarted);
  Subscribe(&ScratchMenu::OnBetIndexChanged);
}

// --- Between two rounds

const std::vector<ScratchCardModel>& ScratchMenu::CurrentCards() {
  return ListExtensions::AtNearest(currentSegment().Risks, SelectedRiskIndex()).Cards;
}

std::vector<std::string> ScratchMenu::RiskOptionDescriptions() {
  if (RiskOptionCount() != 2) return BaseMainMenuSegmented::RiskOptionDescriptions();
  return {Localized("RISK_FACTOR.LOW"), Localized("RISK_FACTOR.HIGH")};
}

bool ScratchMenu::TryToUpdateSegment(bool force) {
  const bool isNew = BaseMainMenuSegmented::TryToUpdateSegment(force);
  if (isNew) Raise(ScratchSegmentChangeEvent{.Segment = currentSegment()});
  return isNew;
}

void ScratchMenu::UpdateBoard() {
  BaseMainMenuSegmented::UpdateBoard();
  ShowChoice();
}

void ScratchMenu::UpdateConfig() {
  Tween::After(2s, {*this, &ScratchMenu::PreloadSkins});
  BaseMainMenuSegmented::UpdateConfig();
}

void ScratchMenu::PreloadSkins() {
  for (const std::string& key : MachineModel().GetCardSkinContentKeys()) SwapImage::Preload(key);
}

void ScratchMenu::ShowChoice() {
  machine->Choose({.segment = &currentSegment(),
                   .riskIndex = SelectedRiskIndex(),
                   .cardIndex = std::min(BoardOptionCount() - 1, SelectedBoardIndex()),
                   .betAmount = ControlGroup().CurrentBet()});
}

void ScratchMenu::ProcessBoardFeatureResetting() { ControlGroup().selectionController->LockBoards(); }

// --- A round

void ScratchMenu::UpdateGameState(bool isRunning) {
  BaseMainMenuSegmented::UpdateGameState(isRunning);
  ControlGroup().playButton->interactable = !isRunning;
}

bool ScratchMenu::Play(bool isRewarded) {
  if (!BuyCard(isRewarded)) return false;
  Raise(ScratchRequestEvent{});
  return true;
}

void ScratchMenu::OnScratchStarted(const ScratchStartEvent&) {
  // A touch while a card is being replaced or played buys nothing.
  if (machine->IsReadyToUse()) BuyCard(false);
}

bool ScratchMenu::BuyCard(bool isRewarded) {
  // IsRunning is tested first, so a second press in a round never reaches the base class's Play.
  if (machine->IsRunning || !BaseMainMenuSegmented::Play(isRewarded)) return false;
  PlayCard().Forget();
  return true;
}

Task<> ScratchMenu::PlayCard() {
  machine->StartRound(CurrentBet());
  // Read after StartRound, which sets the stake the reward is worked out from. The outcome is
  // settled before any foil comes off.
  const bool isWin = machine->card->IsWinning();
  const int64_t reward = isWin ? machine->card->Reward().Value : 0;
  KeepReward(reward);

  co_await EvenIfItFails(ShowRound(reward));
  FinishAndGiveReward(reward, 0, isWin);
  // Before FinishRound: the machine still runs, so a new choice is only stored and the next deal
  // uses it. The other way round, the card just dealt could be thrown out again.
  if (ProgressRemainingPlayCount()) UpdateBoard();
  machine->FinishRound();
}

Task<> ScratchMenu::ShowRound(int64_t reward) {
  co_await machine->Scratch();
  TellEnd(reward);
  co_await machine->ShowResult();
}

std::vector<ProductItem> ScratchMenu::CalculateRewardedRewards(const std::vector<ProductItem>& rewards) {
  const ProductItem withVideo = machine->card->AdReward();
  // Needs at least one reward in the list. With a win of 500, a video worth 500 offers nothing,
  // one worth 501 does.
  if (withVideo.Value <= rewards.front().Value) return {};
  return {withVideo};
}

}  // namespace gems
