/*
 * Splits a card id into rank and suit and finds the colours of a suit, refusing ids outside 0 to
 * 51.
 */
#include "games/cards/deck/Cards.h"

#include <array>
#include <stdexcept>
#include <string>

namespace gems {
namespace {

// Without this, 52 would pass as the Ace of a fifth suit.
int Checked(int card) {
  if (card < 0 || card >= Cards::Count) throw std::domain_error(std::to_string(card) + " is an invalid id");
  return card;
}

}  // namespace

// Card 37 has the rank 37 % 13 + 1 = 12, a Queen, and the suit 37 / 13 = 2, Clubs.
int Cards::RankOf(int card) { return Checked(card) % PerSuit + 1; }
CardSuit Cards::SuitOf(int card) { return static_cast<CardSuit>(Checked(card) / PerSuit); }

// The rows follow the order of CardSuit.
const Cards::SuitColors& Cards::ColorsOf(CardSuit suit) {
  static constexpr std::array<SuitColors, 4> kColors{{{Color::Hex(0xF30C2D), Color::Hex(0xA3071F)},
                                                      {Color::Hex(0x03C02E), Color::Hex(0x04712A)},
                                                      {Color::Hex(0x0B66DD), Color::Hex(0x0A3F96)},
                                                      {Color::Hex(0xFFA30B), Color::Hex(0x33264F)}}};
  return kColors.at(static_cast<size_t>(suit));
}

}  // namespace gems
