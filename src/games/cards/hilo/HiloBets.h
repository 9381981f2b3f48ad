#pragma once

#include "games/cards/deck/Cards.h"

namespace gems {

// What the player says about the next card.
enum class HiloBet { LowerOrSame, HigherOrSame, Same, Lower, Higher };

bool IsRight(HiloBet bet, int openCard, int nextCard);

struct HiloOffer {
  HiloBet Bet{};
  float Multiplier = 0;  // of the stake, after this guess and all before it
};

// The two guesses that an open card allows. Nothing is lower than an Ace, so the choice there is between the same
// rank and any card; with a King it is the other way round.
struct HiloBetModel {
  HiloOffer Lower, Higher;
};
// The fewer cards of a full deck fit, the more a guess pays; `factor` goes on top.
HiloBetModel OffersFor(int openCard, float factor);

}  // namespace gems
