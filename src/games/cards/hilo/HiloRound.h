#pragma once

#include "foundation/draws/CachedRandomDistribution.h"
#include "games/cards/hilo/HiloBets.h"
#include "games/cards/hilo/HiloModel.h"

namespace gems {

// What a round has come to, and the draw that decides the next guess. The chance is such that a stake is
// worth the same whatever the player guesses and however long he plays on.
class HiloRound {
 public:
  void Start(const HiloModel& model, const HiloBoardModel& board, int riskIndex);

  HiloBetModel Offers(int openCard) const;
  // Whether the guess is right, without counting it.
  bool Draw(const HiloOffer& offer);
  void CountRight(const HiloOffer& offer);

  float Multiplier() const { return _multiplier; }  // 0 before the first right guess
  int RightCount() const { return _rightCount; }
  int RemainingCount() const { return _guessCount - _rightCount; }

 private:
  float _rtp = 0, _maxProbability = 1, _factor = 1;
  int _guessCount = 0, _rightCount = 0;
  float _multiplier = 0;
  CachedPercentDistribution _draws{"hilo_bet_probability"};
};

}  // namespace gems
