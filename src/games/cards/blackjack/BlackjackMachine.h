#pragma once

#include "foundation/commands/GameCommandInvoker.h"
#include "foundation/draws/CachedRandomDistribution.h"
#include "foundation/events/CardGameEvents.h"
#include "frame/machines/BaseMachine.h"
#include "games/cards/blackjack/BlackjackCommands.h"
#include "games/cards/blackjack/BlackjackDecisions.h"

namespace gems {

enum class BlackjackRoundState : int { Idle, Dealing, PlayerTurns, DealerTurn, Settlement };

struct BlackjackHandOutcome {
  Ref<BlackjackSeat> Seat;
  int HandIndex = 0;
  BlackjackHandResult Result{};
  int64_t Bet = 0;  // at the end, so doubled when the hand was
  int64_t Payout = 0;
};

// Plays a round at the table. The player's own decisions come through SubmitLocalAction.
class BlackjackMachine : public BaseMachine {
 public:
  Ref<BlackjackTable> table;

  // What the round would pay the player if he stood now, from its first card on; at its end, what it pays.
  // Raised in the frame in which that changes.
  Delegate<int64_t> onWorthChanged;
  Delegate<> onTurnEnded;  // the player has nothing left to decide

  // Which rounds come is drawn from a sequence that is saved under that name.
  void Setup(const BlackjackRiskModel& risk, int boardIndex, int deckCount, std::string savedAs);
  // The table is empty, and the next round can begin.
  void ResetMachine();

  // None when the round could not begin or has failed. A round that ends with the app never returns.
  Task<std::optional<BlackjackRoundResolvedEvent>> PlayRoundAsync(int64_t bet, BlackjackPurse purse);
  // False while nobody waits for the player.
  bool SubmitLocalAction(BlackjackAction action);

  void OnCreate() override { table->onHandsChanged.Add(*this, &BlackjackMachine::OnHandsChanged); }

 private:
  using Result = std::optional<BlackjackRoundResolvedEvent>;

  Task<Result> Play(int64_t bet, CancellationToken token);
  Task<> PlayHand(Ref<BlackjackSeat> seat, int hand, CancellationToken token);
  Task<BlackjackAction> Decide(Ref<BlackjackSeat> seat, int hand, CancellationToken token);
  std::shared_ptr<GameCommandBase> CommandFor(BlackjackAction action, BlackjackSeat& seat, int hand) const;
  Task<> PlayDealer(CancellationToken token);
  bool IsDealerToDraw() const;
  BlackjackRoundResolvedEvent Settle() const;

  void SetState(BlackjackRoundState state, Ref<BlackjackSeat> seat = {}, int hand = 0);
  void OnHandsChanged();

  BlackjackRiskModel _risk;
  std::vector<BlackjackRoundModel> _rounds;
  std::unique_ptr<CachedRandomDistribution> _roundDraws;
  GameCommandInvoker _invoker;
  BlackjackPurse _purse;
  CancellationSource _round;
  std::optional<TaskSource<BlackjackAction>> _decision;  // while the player is asked
};

}  // namespace gems
