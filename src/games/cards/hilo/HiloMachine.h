#pragma once

#include <vector>

#include "foundation/draws/CachedRandomDistribution.h"
#include "frame/machines/BaseMachine.h"
#include "games/cards/deck/Dealer.h"
#include "games/cards/hilo/HiloBets.h"
#include "games/cards/hilo/HiloHistory.h"
#include "games/cards/hilo/HiloModel.h"
#include "platform/canvas/Text.h"

namespace gems {

// Decides every guess before a card moves, and then deals one that fits the decision. The chance is such that
// a stake is worth the same whatever the player guesses and however long he plays on.
class HiloMachine : public BaseMachine {
 public:
  Ref<Dealer> dealer;
  Ref<Node> dealPlace;
  Ref<HiloHistory> history;
  Ref<Text> remainingCardsText;

  // A new round. Ready when its first card lies open.
  void Setup(const HiloModel& model, const HiloBoardModel& board, int riskIndex);

  // Whether the guess is right. It counts from now on; ShowNextCard shows it.
  bool Guess(HiloBet bet);
  // False when the round is over.
  Task<bool> ShowNextCard();
  // Any card takes the place of the open one; what was reached stays.
  Task<> ReplaceCard();

  int CurrentCard() const { return dealer->dealtCards().back()->Id(); }
  int CurrentCardRank() const { return Cards::RankOf(CurrentCard()); }
  const HiloBetModel& Offers() const { return _offers; }
  float LastMultiplier() const { return _multipliers.empty() ? 0 : _multipliers.back(); }
  int RemainingBetCount() const { return _cardCount - static_cast<int>(_multipliers.size()); }

 private:
  bool DrawIsRight(float multiplier);
  Task<bool> DealCard(int card);

  float _rtp = 0, _maxProbability = 1, _factor = 1;
  int _cardCount = 0;
  CachedPercentDistribution _draws{"hilo_bet_probability"};
  std::vector<float> _multipliers;  // reached by each right guess

  HiloBetModel _offers;
  HiloBet _bet{};
  bool _isRight = false;
  int _nextCard = 0;
  int _deals = 0;
};

}  // namespace gems
