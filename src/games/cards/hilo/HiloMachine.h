#pragma once

#include "frame/machines/BaseMachine.h"
#include "games/cards/deck/Dealer.h"
#include "games/cards/hilo/HiloHistory.h"
#include "games/cards/hilo/HiloRound.h"
#include "platform/canvas/Text.h"

namespace gems {

// Decides every guess before a card moves, and then deals one that fits the decision.
class HiloMachine : public BaseMachine {
 public:
  Ref<Dealer> dealer;
  Ref<Node> dealPlace;
  Ref<HiloHistory> history;
  Ref<Text> remainingCardsText;

  // A new round. Ready from its first card to the first guess.
  void Setup(const HiloModel& model, const HiloBoardModel& board, int riskIndex, int firstCard);

  // It counts from now on; ShowNextCard shows it.
  HiloOutcome Guess(const HiloOffer& offer);
  Task<> ShowNextCard();
  // Any card takes the place of the open one; what was reached stays.
  Task<> ReplaceCard() { co_await DealCard(Deck::kAnyCard); }

  // What the guess has come to, as soon as it is made.
  bool IsRight() const { return _guess.outcome == HiloOutcome::Right; }
  bool IsWrong() const { return _guess.outcome == HiloOutcome::Wrong; }
  bool IsLastCard() const;

  int CurrentCard() const { return dealer->dealtCards().back()->Id(); }
  int CurrentCardRank() const { return Cards::RankOf(CurrentCard()); }
  HiloBetModel Offers() const { return _round.Offers(CurrentCard()); }
  float LastMultiplier() const { return _round.Multiplier(); }
  int RemainingBetCount() const { return _round.RemainingCount(); }

 private:
  Task<> DealFirstCard(int card);
  Task<bool> DealCard(int card);

  HiloRound _round;
  HiloBet _bet{};
  HiloGuess _guess;
  int _deals = 0;
};

}  // namespace gems
