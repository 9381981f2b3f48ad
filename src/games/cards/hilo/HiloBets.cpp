/*
 * Judges a guess by rank alone, and prices the two guesses an open card allows by how many cards
 * fit each.
 */
#include "games/cards/hilo/HiloBets.h"

namespace gems {

bool IsRight(HiloBet bet, int openCard, int nextCard) {
  const int open = Cards::RankOf(openCard), next = Cards::RankOf(nextCard);
  switch (bet) {
    case HiloBet::LowerOrSame: return next <= open;
    case HiloBet::HigherOrSame: return next >= open;
    case HiloBet::Same: return next == open;
    case HiloBet::Lower: return next < open;
    case HiloBet::Higher: return next > open;
  }
  return false;
}

HiloBetModel OffersFor(int openCard, float factor) {
  constexpr int kSame = 3;  // of the other suits
  const int rank = Cards::RankOf(openCard);
  // With a 7 open and a factor of 1, 24 cards lie below and 24 above; the 3 of the same rank make
  // 27, so each guess pays 52 / 27, about 1.93.
  const int lower = 4 * (rank - 1), higher = 4 * (Cards::King - rank);
  const auto offer = [factor](HiloBet bet, int fitting) {
    return HiloOffer{bet, static_cast<float>(Cards::Count) / static_cast<float>(fitting) * factor};
  };
  return {offer(lower == 0 ? HiloBet::Same : HiloBet::LowerOrSame, lower + kSame),
          offer(higher == 0 ? HiloBet::Same : HiloBet::HigherOrSame, higher + kSame)};
}

}  // namespace gems
