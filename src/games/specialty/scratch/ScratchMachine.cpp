/*
 * Keeps a card on the table and replaces it with the next. Choose stores the wish in _choice, and
 * Deal copies it to _dealt, which describes the card that lies there. A round runs through
 * StartRound, Scratch, ShowResult and FinishRound, in that order, and FinishRound deals again. A
 * leaving card reports through onLeaving, and IsRunning decides whether that uncovers the prize or
 * brings a replacement.
 */
#include "games/specialty/scratch/ScratchMachine.h"

#include "foundation/events/SkillGameEvents.h"
#include "foundation/saving/PrefsUtils.h"
#include "foundation/util/ListExtensions.h"
#include "platform/tasks/Waits.h"

namespace gems {
namespace {

constexpr std::string_view kOnboardedKey = "sob";

}  // namespace

const ScratchCardModel& ScratchChoice::Card() const {
  return ListExtensions::AtNearest(ListExtensions::AtNearest(segment->Risks, riskIndex).Cards, cardIndex);
}

void ScratchMachine::OnCreate() {
  card->swipeCard->onLeaving.Add(*this, &ScratchMachine::OnCardLeaving);
  card->scratchMask->onRubbed.Add(*this, &ScratchMachine::WaitForRubbing);
  Subscribe(&ScratchMachine::OnScratchRequested);
}

// --- Between two rounds

void ScratchMachine::Choose(const ScratchChoice& choice) {
  _choice = choice;
  if (!_dealt.segment) return Deal();
  // Compared by address, so different indexes that lead to the same card model count as the same
  // choice. Another stake is enough to replace the card.
  const bool isStillRight = _dealt.betAmount == choice.betAmount && &_dealt.Card() == &choice.Card();
  // During a round the choice just stays in _choice until FinishRound deals.
  if (!IsRunning && !isStillRight) card->swipeCard->Discard(true);
}

void ScratchMachine::Deal() {
  _dealt = _choice;
  card->Setup(_draws.Generate(*_dealt.segment, _dealt.riskIndex, _dealt.cardIndex), _dealt.betAmount);
  card->swipeCard->enableInput = true;
  card->node().SetActive(true);
  card->swipeCard->Bring().Forget();
  if (!PrefsUtils::GetValue(kOnboardedKey, false)) card->ShowHow(3);
  WaitForRubbing();
  IsRunning = false;
  SetReadyToUse(true);
}

// Something else was chosen, or the player has thrown the card away.
void ScratchMachine::OnCardLeaving() { IsRunning ? UncoverPrize() : ReplaceCard().Forget(); }

Task<> ScratchMachine::ReplaceCard() {
  SetReadyToUse(false);
  // onLeaving comes before the slide, so dealing at once would change the amounts on a card still
  // in sight.
  co_await Until([this] { return !card->node().active(); }, DestroyToken());
  // Before Deal, because the event reads its rewards from the draw that Setup replaces.
  Announce(false);
  Deal();
}

void ScratchMachine::Announce(bool progressedAny) {
  Raise(ScratchCardCompletedEvent{.Card = card,
                                  .Reward = card->Reward(),
                                  .AdReward = card->AdReward(),
                                  .IsWin = progressedAny && card->IsWinning(),
                                  .ProgressedAny = progressedAny});
}

// --- A round

void ScratchMachine::StartRound(int64_t stake) {
  SetReadyToUse(false);
  IsRunning = true;
  EndOnboarding();
  card->swipeCard->enableInput = false;
  // A card caught in a drag goes back to its place. Input is off already, so it can't be dragged
  // again.
  card->swipeCard->Return();
  card->ChangeBet(stake);
  card->scratchMask->inputEnabled = true;
  WaitForRubbing();
}

Task<> ScratchMachine::Scratch() {
  co_await Until([this] { return card->IsOver(); }, DestroyToken());
}

Task<> ScratchMachine::ShowResult() {
  co_await card->ShowResult();
  // IsRunning is still true here, so this departure leads to UncoverPrize and not to ReplaceCard.
  co_await card->swipeCard->DiscardAsync(true);
}

// Never earlier: it would tell who wins.
void ScratchMachine::UncoverPrize() {
  prizeAmount->ShowAmount(card->Reward().Value);
  prize->SetAsFirstSibling();
  prize->SetActive(card->IsWinning());
}

// The prize lies on the next card until the popup covers both.
void ScratchMachine::FinishRound() {
  prize->SetAsLastSibling();
  Tween::After(0.22s, {prize, [prize = prize] { prize->SetActive(false); }});
  Announce(true);
  Deal();
}

// --- Who doesn't know what to do

void ScratchMachine::WaitForRubbing() {
  _inactivityTimer.Stop();
  _inactivityTimer.Start(10'000);
}

// Who has bought the card with a tap may go on tapping it.
void ScratchMachine::ShowHow() {
  // In a round the hand moves once and the timer starts again, so the hint can come back.
  card->ShowHow(IsRunning ? 1 : 100);
  if (IsRunning) WaitForRubbing();
}

void ScratchMachine::EndOnboarding() {
  _inactivityTimer.Stop();
  card->hand->Stop();
  if (!PrefsUtils::GetValue(kOnboardedKey, false)) PrefsUtils::SetValue(kOnboardedKey, true);
}

}  // namespace gems
