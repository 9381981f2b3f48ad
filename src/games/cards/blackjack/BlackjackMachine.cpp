/*
 * Runs a round from the deal to the payout as one chain of awaited steps. Setup must come first;
 * PlayRoundAsync then draws one of the prepared rounds, deals, lets the hands decide until they
 * are resolved, plays the dealer and settles. Hands change through commands run by _invoker, and
 * listeners follow the round through raised events. The local player's choice comes in through
 * SubmitLocalAction, which completes the decision that the round is waiting for.
 */
#include "games/cards/blackjack/BlackjackMachine.h"

#include <algorithm>

#include "platform/base/Log.h"
#include "platform/base/Random.h"
#include "platform/data/Amounts.h"
#include "platform/tasks/Waits.h"

namespace gems {
namespace {

std::string_view NameOf(BlackjackAction action) {
  constexpr std::string_view kNames[] = {"Hit", "Stand", "DoubleDown", "Split"};
  return kNames[static_cast<size_t>(action)];
}

}  // namespace

// --- Between the rounds

void BlackjackMachine::Setup(const BlackjackRiskModel& risk, int boardIndex, int deckCount,
                             std::string savedAs) {
  _risk = risk;
  _rounds = risk.Boards.at(boardIndex).RoundModels;
  // Weights stand in the order of _rounds, because the value drawn later is used as an index into
  // that list.
  std::vector<float> weights;
  for (const BlackjackRoundModel& round : _rounds) weights.push_back(round.Probability);
  _roundDraws = DistributorCreation::CreateCachedRandomDistribution(weights, 1000, std::move(savedAs), 1);
  table->dealer->SetDeckCount(deckCount);
  ResetMachine();
}

void BlackjackMachine::ResetMachine() {
  // The running round is cancelled before the table is cleared under it. Before the first Setup
  // there are no draws, so the machine stays unready.
  _round.Cancel();
  table->Clear();
  _invoker = {};
  _decision.reset();
  IsRunning = false;
  SetReadyToUse(_roundDraws != nullptr);
}

// --- A round

Task<BlackjackMachine::Result> BlackjackMachine::PlayRoundAsync(int64_t bet, BlackjackPurse purse) {
  if (IsRunning || !IsReadyToUse()) co_return std::nullopt;
  SetReadyToUse(false);
  IsRunning = true;
  _purse = std::move(purse);
  // The round ends with its own cancellation, as in ResetMachine, or with the destruction of this
  // object.
  _round = CancellationSource::Linked(DestroyToken());
  const CancellationToken appEnds = DestroyToken();
  Result result;
  try {
    result = co_await Play(bet, _round.token());
  } catch (const std::exception& error) {
    // On destruction the exception goes on to the caller from here, and the clean-up below is
    // skipped. Any other failure is logged and ends as a round without a result.
    appEnds.ThrowIfCancelled();
    LogError("Blackjack round failed unexpectedly: {}", error.what());
  }
  // A failed round makes the machine ready again at once. After a good one it is left unready,
  // with the cards still on the table, until it is reset.
  if (!result) ResetMachine();
  IsRunning = false;
  SetState(BlackjackRoundState::Idle);
  co_return result;
}

Task<BlackjackMachine::Result> BlackjackMachine::Play(int64_t bet, CancellationToken token) {
  // Has to come before the deal command is built, as that reads the active seats when it is
  // constructed.
  table->BeginRound(bet, _rounds.at(_roundDraws->GetValue()).Profiles);
  SetState(BlackjackRoundState::Dealing);
  const auto deal =
      co_await _invoker.ExecuteAsync(std::make_shared<BlackjackDealRoundCommand>(*table), token);
  if (!deal.Success) {
    LogError("Blackjack deal failed: {}", deal.FailureReason);
    co_return std::nullopt;
  }

  // Against a dealer's blackjack no player gets a turn; the round goes straight to the dealer and
  // the settlement.
  if (!table->DealersHand().IsBlackjack()) {
    for (const auto& seat : table->ActivePlayers()) {
      // A split adds a hand, which is played next.
      for (int hand = 0; hand < std::ssize(seat->hands()); ++hand) co_await PlayHand(seat, hand, token);
      seat->ShowEndOfTurn();
      if (seat == &table->OwnSeat()) onTurnEnded();
    }
  }
  co_await PlayDealer(token);

  const BlackjackRoundResolvedEvent resolved = Settle();
  onWorthChanged(resolved.TotalPayout);
  SetState(BlackjackRoundState::Settlement);
  Raise(resolved);
  for (const BlackjackHandOutcome& outcome : *resolved.Outcomes) {
    outcome.Seat->ShowResult(outcome.HandIndex, outcome.Result);
  }
  co_await Delay(0.5s, token);
  co_return resolved;
}

// --- The players

Task<> BlackjackMachine::PlayHand(Ref<BlackjackSeat> seat, int hand, CancellationToken token) {
  // A rejected action, such as a double down without the balance for it, is only logged, and the
  // same hand is asked again. After a hit to 20 the loop goes on; 21 or a bust ends it.
  while (!seat->Hand(hand).IsResolved()) {
    SetState(BlackjackRoundState::PlayerTurns, seat, hand);
    seat->ShowTurn(hand);
    const BlackjackAction action = co_await Decide(seat, hand, token);
    const auto result = co_await _invoker.ExecuteAsync(CommandFor(action, *seat, hand), token);
    if (!result.Success) LogWarning("Blackjack action {} rejected: {}", NameOf(action), result.FailureReason);
  }
  if (seat->Hand(hand).IsBust()) co_await seat->ShowBust(hand, token);
}

Task<BlackjackAction> BlackjackMachine::Decide(Ref<BlackjackSeat> seat, int hand, CancellationToken token) {
  if (seat != &table->OwnSeat()) {
    co_await Delay(Seconds(Random::Default().Between(0.5f, 1.1f)), token);
    co_return BotDecision(seat->Hand(hand), table->DealersOpenCard());
  }
  // Exists only while a choice is awaited, so a click at another time finds nothing to complete
  // and SubmitLocalAction returns false.
  _decision.emplace();
  const BlackjackAction action = co_await WithToken(_decision->task(), token);
  _decision.reset();
  co_return action;
}

bool BlackjackMachine::SubmitLocalAction(BlackjackAction action) {
  return _decision && _decision->SetResult(action);
}

std::shared_ptr<GameCommandBase> BlackjackMachine::CommandFor(BlackjackAction action, BlackjackSeat& seat,
                                                              int hand) const {
  switch (action) {
    case BlackjackAction::Hit: return std::make_shared<BlackjackHitCommand>(*table, seat, hand);
    case BlackjackAction::Stand: return std::make_shared<BlackjackStandCommand>(*table, seat, hand);
    case BlackjackAction::DoubleDown:
      return std::make_shared<BlackjackDoubleDownCommand>(*table, seat, hand, _purse);
    case BlackjackAction::Split: return std::make_shared<BlackjackSplitCommand>(*table, seat, hand, _purse);
  }
  throw std::out_of_range("action");
}

// --- The dealer

bool BlackjackMachine::IsDealerToDraw() const {
  return !table->DealersHand().IsBlackjack() &&
         std::ranges::any_of(table->ActivePlayers(),
                             [](const auto& seat) { return IsDealerAwaited(seat->hands()); });
}

// His hidden card is turned even when nobody waits for it any more.
Task<> BlackjackMachine::PlayDealer(CancellationToken token) {
  const Ref<BlackjackSeat> seat = table->dealerSeat;
  // Asked once, before the dealer acts: his draws don't change the players' hands, so the answer
  // holds for the whole turn.
  const bool draws = IsDealerToDraw();
  if (draws) {
    SetState(BlackjackRoundState::DealerTurn, seat);
    seat->ShowTurn(0);
  }
  co_await seat->Pile(0).TurnAllUp(token);
  while (draws && DealerDecision(seat->Hand(0)) == BlackjackAction::Hit) {
    const auto hit = co_await _invoker.ExecuteAsync(CommandFor(BlackjackAction::Hit, *seat, 0), token);
    // A failed draw leaves the total below 17, and without this the loop would try again without
    // end.
    if (!hit.Success) break;
  }
  seat->ShowEndOfTurn();
  if (seat->Hand(0).IsBust()) co_await seat->ShowBust(0, token);
}

// --- What it comes to

BlackjackRoundResolvedEvent BlackjackMachine::Settle() const {
  std::vector<BlackjackHandOutcome> outcomes;
  BlackjackRoundResolvedEvent resolved;
  for (const auto& seat : table->ActivePlayers()) {
    for (int hand = 0; hand < std::ssize(seat->hands()); ++hand) {
      const int64_t stake = seat->Hand(hand).stake();
      const BlackjackHandResult result = ResultAgainst(table->DealersHand(), seat->Hand(hand));
      outcomes.push_back({seat, hand, result, stake, _risk.PayoutOf(stake, result)});
      // Outcomes are listed for all players, so that each seat can show its own, but only the
      // local player's hands count towards the total and the win. A push may pay, yet it is no
      // win.
      if (seat != &table->OwnSeat()) continue;
      resolved.TotalPayout = AddSaturated(resolved.TotalPayout, outcomes.back().Payout);
      resolved.IsAnyWin |= result == BlackjackHandResult::Win || result == BlackjackHandResult::Blackjack;
    }
  }
  resolved.Outcomes = std::make_shared<const std::vector<BlackjackHandOutcome>>(std::move(outcomes));
  return resolved;
}

void BlackjackMachine::OnHandsChanged() {
  // The hands and the shoe are passed by value, so the playout draws from copies and leaves the
  // table as it is.
  onWorthChanged(
      WorthOfStanding(table->OwnSeat().hands(), table->DealersHand(), table->dealer->deck().cards(), _risk));
}

void BlackjackMachine::SetState(BlackjackRoundState state, Ref<BlackjackSeat> seat, int hand) {
  Raise(BlackjackTurnChangedEvent{.State = state, .ActiveSeat = std::move(seat), .ActiveHandIndex = hand});
}

}  // namespace gems
