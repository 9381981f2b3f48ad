#pragma once

#include "platform/base/Color.h"

namespace gems {

enum class CardSuit : int { Hearts, Diamonds, Clubs, Spades };

// A card is a number from 0 to 51: the Hearts from the Ace to the King, then the Diamonds, Clubs and Spades.
// Only ranks compare, and the Ace is the lowest. Other numbers are an error.
namespace Cards {

inline constexpr int PerSuit = 13, Count = 4 * PerSuit;
inline constexpr int Ace = 1, Ten = 10, Jack = 11, Queen = 12, King = 13;

constexpr int Of(int rank, CardSuit suit) { return rank - 1 + static_cast<int>(suit) * PerSuit; }
int RankOf(int card);
CardSuit SuitOf(int card);

struct SuitColors {
  Color bright, dark;
};
const SuitColors& ColorsOf(CardSuit suit);

}  // namespace Cards
}  // namespace gems
