#pragma once

#include "foundation/draws/CachedRandomDistribution.h"
#include "games/cards/hilo/HiloBets.h"
#include "games/cards/hilo/HiloModel.h"
#include "platform/data/Amounts.h"

namespace gems {

// With an Ace open, any card is higher or the same. When such a guess should fail, the round goes on as it was.
enum class HiloOutcome { Right, Wrong, Undecided };

struct HiloGuess {
  HiloOutcome outcome{};
  int nextCard = 0;
};

// What a round has come to, and the draw that decides the next guess. The chance is such that a stake is worth
// about the same whatever the player guesses. Rounded down to whole percents, it takes a little with each guess.
class HiloRound {
 public:
  void Start(const HiloModel& model, const HiloBoardModel& board, int riskIndex);

  HiloBetModel Offers(int openCard) const;
  // Decides whether the guess is right, then picks a card of the deck that fits. A sure one is always right.
  HiloGuess Guess(const HiloOffer& offer, int openCard, const std::vector<int>& deck, bool isSure = false);

  // What is paid; 0 before the first right guess. The fraction that it leaves out counts for the next one.
  float Multiplier() const { return InHundredths(_multiplier); }
  int RightCount() const { return _rightCount; }
  int RemainingCount() const { return _guessCount - _rightCount; }

 private:
  bool Draw(const HiloOffer& offer);

  float _rtp = 0, _maxProbability = 1, _factor = 1;
  int _guessCount = 0, _rightCount = 0;
  float _multiplier = 0;
  CachedPercentDistribution _draws{"hilo_bet_probability"};
};

}  // namespace gems
