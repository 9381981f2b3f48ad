/*
 * Keeps card ids in two lists, those left and those drawn, and moves one copy at a time between
 * them.
 */
#include "games/cards/deck/Deck.h"

#include <algorithm>
#include <stdexcept>

#include "foundation/util/EnumerableUtils.h"
#include "games/cards/deck/Cards.h"

namespace gems {

Deck::Deck(int deckCount) : _deckCount(std::max(1, deckCount)) { Clear(); }

void Deck::Clear() {
  _usedCards.clear();
  _cards.clear();
  // With two packs, index 53 holds card 53 % 52 = 1 again.
  for (int i = 0; i < _deckCount * Cards::Count; ++i) _cards.push_back(i % Cards::Count);
}

int Deck::DrawCard(int card) {
  if (_cards.empty()) throw std::logic_error("No more cards in the deck");
  auto drawn = std::ranges::find(_cards, card);
  // kAnyCard is no card's id, so it is not found and ends here too. Copies from several packs are
  // equal, so the first one found will do.
  if (drawn == _cards.end()) drawn = std::ranges::find(_cards, EnumerableUtils::PickRandom(_cards));
  // Copied before the erase, which makes the iterator invalid.
  _usedCards.push_back(*drawn);
  _cards.erase(drawn);
  return _usedCards.back();
}

bool Deck::Collect(int card) {
  const auto used = std::ranges::find(_usedCards, card);
  if (used == _usedCards.end()) return false;
  _usedCards.erase(used);
  _cards.push_back(card);
  return true;
}

}  // namespace gems
