#pragma once

#include <vector>

namespace gems {

// One or more packs of 52 cards to draw from. It is never shuffled: whoever wants any card gets a random one
// of those that are left.
class Deck {
 public:
  static constexpr int kAnyCard = -1;

  explicit Deck(int deckCount = 1);

  // All cards are back in it.
  void Clear();
  // A random one when that card is not left. An empty deck is an error.
  int DrawCard(int card = kAnyCard);
  // Takes a drawn card back; false when it was not drawn.
  bool Collect(int card);

  const std::vector<int>& cards() const { return _cards; }
  const std::vector<int>& usedCards() const { return _usedCards; }
  int deckCount() const { return _deckCount; }

 private:
  int _deckCount;
  std::vector<int> _cards, _usedCards;
};

}  // namespace gems
