#pragma once

#include <functional>
#include <vector>

#include "foundation/pooling/ObjectPool.h"
#include "games/cards/deck/Deck.h"
#include "games/cards/deck/PlayingCard.h"
#include "platform/objects/Delegate.h"

namespace gems {

// Brings cards from the deck to the table and back. Games await one deal before the next.
class Dealer : public Component {
 public:
  // How a card comes to its place, where a game has a way of its own.
  using DealAnimation = std::function<Task<>(Ref<PlayingCard> card, Ref<Node> place)>;

  Ref<PlayingCard> cardTemplate;
  Ref<Node> cardContainer;
  Ref<Node> deckPlace;  // where cards come from, among those of the container
  int deckCount = 1;

  Delegate<PlayingCard&> onCardDealt;  // it lies in its place

  const Deck& deck() const { return _deck; }
  // The newest is the last.
  const std::vector<Ref<PlayingCard>>& dealtCards() const { return _dealtCards; }

  // Another number begins a full deck.
  void SetDeckCount(int count);
  // The table is empty and the deck full.
  void ResetDealer();

  // The card lies on the deck; it is another one when that is not left.
  PlayingCard& DrawCard(int card = Deck::kAnyCard);
  Task<Ref<PlayingCard>> Deal(Ref<Node> place, int card = Deck::kAnyCard, DealAnimation animation = {});

  // Its id is in the deck again, the card itself stays where it is.
  PlayingCard& TakeBackDealtCard(size_t index);
  void ReturnDealtCard(size_t index) { TakeBackDealtCard(index).node().SetActive(false); }
  // Flies to the deck. False when it is not on the table.
  Task<bool> ReturnDealtCardAsync(Ref<PlayingCard> card);

  void OnCreate() override;

 private:
  ObjectPool<PlayingCard> _pool;
  Deck _deck;
  std::vector<Ref<PlayingCard>> _dealtCards;
  int _resets = 0;
};

}  // namespace gems
