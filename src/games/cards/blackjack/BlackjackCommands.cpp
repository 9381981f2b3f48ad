/*
 * Carries out the moves of a round as awaitable commands and takes them back again. A dealt card
 * is added to the hand first, then reported through the table's onHandsChanged, and only then
 * waited for. Double down and split pay before they touch the hand, and return the stake when
 * their deal fails. They run deal commands of their own, so their cards take the same path as
 * those of a plain hit.
 */
#include "games/cards/blackjack/BlackjackCommands.h"

#include "platform/tasks/Waits.h"

namespace gems {

// --- A card

Task<GameCommandResult> BlackjackDealCommand::OnExecuteAsync(CancellationToken token) {
  Dealer& dealer = *Table().dealer;
  _card = dealer.DrawCard(Seat().SelectCard(Index(), dealer.deck()));
  Hand().AddCard(_card->Id());
  _presentation = Seat().Pile(Index()).Receive(_card, _isFaceUp, token);
  Table().onHandsChanged();
  // A deal with a pause ends while its card may still be on its way; presentation() is then how to
  // wait for its arrival.
  _untilNext > 0s ? co_await Delay(_untilNext, token) : co_await _presentation;
  co_return GameCommandResult::Ok();
}

Task<GameCommandResult> BlackjackDealCommand::OnUndoAsync(CancellationToken token) {
  if (!_card) co_return GameCommandResult::Fail("No card was dealt.");
  // Emptying _card makes a second undo end with the failure above. The wait that follows lets the
  // card arrive before it is taken from the pile.
  const Ref<PlayingCard> card = std::exchange(_card, nullptr);
  co_await _presentation;
  Hand().RemoveCard(card->Id());
  co_await Seat().Pile(Index()).Release(card, token);
  card->node().MoveTo(*Table().dealer->cardContainer);
  co_await Table().dealer->ReturnDealtCardAsync(card);
  co_return GameCommandResult::Ok();
}

BlackjackDealRoundCommand::BlackjackDealRoundCommand(BlackjackTable& table) {
  constexpr int kCards = 2;
  constexpr Seconds kBetweenCards = 0.3s;
  // The card loop is the outer one: with three seats each gets one card, then each a second, six
  // deals in all. The seats are read here, so the round must have begun before the command is
  // built.
  for (int card = 0; card < kCards; ++card) {
    for (const auto& seat : table.ActiveSeats()) {
      const bool isHidden = seat->isDealer && card > 0;
      _deals.push_back(std::make_shared<BlackjackDealCommand>(table, *seat, 0, !isHidden, kBetweenCards));
    }
  }
  _all = std::make_shared<CompositeGameCommand>(CompositeGameCommand::Commands(_deals.begin(), _deals.end()));
}

Task<GameCommandResult> BlackjackDealRoundCommand::OnExecuteAsync(CancellationToken token) {
  GameCommandResult result = co_await _all->ExecuteAsync(token);
  for (const auto& deal : _deals) co_await deal->presentation();
  co_return result;
}

// --- What a player does

Task<GameCommandResult> BlackjackStandCommand::OnExecuteAsync(CancellationToken) {
  Hand().SetStood(true);
  co_return GameCommandResult::Ok();
}

Task<GameCommandResult> BlackjackStandCommand::OnUndoAsync(CancellationToken) {
  Hand().SetStood(false);
  co_return GameCommandResult::Ok();
}

void BlackjackRaiseCommand::TakeBack() {
  _isRaised = false;
  _purse.refund(_stake);
  Table().onHandsChanged();
}

Task<GameCommandResult> BlackjackDoubleDownCommand::OnExecuteAsync(CancellationToken token) {
  if (!TryRaise()) co_return GameCommandResult::Fail("Insufficient balance for double down.");
  SetDoubled(true);
  GameCommandResult result = co_await _deal.ExecuteAsync(token);
  if (result.Success) {
    Hand().SetStood(true);
  } else {
    // The hand gives up its doubled stake before TakeBack reports the change, so listeners see the
    // single amount.
    SetDoubled(false);
    TakeBack();
  }
  co_return result;
}

Task<GameCommandResult> BlackjackDoubleDownCommand::OnUndoAsync(CancellationToken token) {
  Hand().SetStood(false);
  GameCommandResult result = co_await _deal.UndoAsync(token);
  if (result.Success) {
    SetDoubled(false);
    TakeBack();
  } else {
    Hand().SetStood(true);
  }
  co_return result;
}

void BlackjackDoubleDownCommand::SetDoubled(bool isDoubled) {
  Hand().SetDoubled(isDoubled);
  Seat().ShowStakes();
}

// The number of hands before the split is the index that the new hand will have: with one hand,
// the second deal goes to index 1.
BlackjackSplitCommand::BlackjackSplitCommand(BlackjackTable& table, BlackjackSeat& seat, int hand,
                                             BlackjackPurse purse)
    : BlackjackRaiseCommand(table, seat, hand, std::move(purse)),
      _deals({std::make_shared<BlackjackDealCommand>(table, seat, hand),
              std::make_shared<BlackjackDealCommand>(table, seat, static_cast<int>(seat.hands().size()))}) {}

Task<GameCommandResult> BlackjackSplitCommand::OnExecuteAsync(CancellationToken token) {
  if (!TryRaise()) co_return GameCommandResult::Fail("Insufficient balance for split.");
  const Task<> parting = Seat().Split(Index(), token);
  Table().onHandsChanged();
  co_await parting;
  GameCommandResult result = co_await _deals.ExecuteAsync(token);
  if (!result.Success) co_await Join(token);
  co_return result;
}

Task<GameCommandResult> BlackjackSplitCommand::OnUndoAsync(CancellationToken token) {
  GameCommandResult result = co_await _deals.UndoAsync(token);
  // The dealt cards must be gone before the hands are joined. If their undo fails, the hands stay
  // apart and the stake stays paid.
  if (result.Success) co_await Join(token);
  co_return result;
}

Task<> BlackjackSplitCommand::Join(CancellationToken token) {
  co_await Seat().UndoSplit(Index(), token);
  TakeBack();
}

}  // namespace gems
