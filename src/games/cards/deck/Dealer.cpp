/*
 * Moves cards between the deck, which knows ids, and the table, which shows nodes from a pool.
 * Drawing lays a card on deckPlace and lists it in _dealtCards; Deal then brings it to its place,
 * and taking it back returns its id to the deck. A reset may come while a card is in flight, and
 * _resets lets Deal notice.
 */
#include "games/cards/deck/Dealer.h"

#include <algorithm>

#include "foundation/layout/RectTransformUtils.h"
#include "games/cards/deck/Cards.h"

namespace gems {

void Dealer::OnCreate() {
  _pool = ObjectPool<PlayingCard>(cardTemplate, *cardContainer, 1, deckCount * Cards::Count);
  _deck = Deck(deckCount);
}

void Dealer::SetDeckCount(int count) {
  deckCount = std::max(1, count);
  if (_deck.deckCount() != deckCount) _deck = Deck(deckCount);
}

void Dealer::ResetDealer() {
  _pool.ResetPool([](PlayingCard& card) {
    // A flight or fade still running would go on changing a card that has been given out again.
    KillTweens(card.node());
    KillTweens(card.group);
  });
  _dealtCards.clear();
  _deck.Clear();
  ++_resets;
}

PlayingCard& Dealer::DrawCard(int id) {
  PlayingCard& card = *_pool.GetObject();
  card.node().SetParent(*cardContainer);
  RectTransformUtils::PasteValuesFrom(card.node(), *deckPlace);
  card.node().SetAsLastSibling();
  card.group->alpha = 1;
  card.shade->color.a = 0;
  _dealtCards.emplace_back(card);
  return card.Setup(_deck.DrawCard(id));
}

Task<Ref<PlayingCard>> Dealer::Deal(Ref<Node> place, int id, DealAnimation animation) {
  const int resets = _resets;
  const Ref<PlayingCard> card = DrawCard(id);
  co_await (animation ? animation(card, place) : card->Bring(place, Ease::OutSine));
  // After a reset in mid-flight the card is no longer among the dealt ones, so its arrival is not
  // announced.
  if (resets == _resets) onCardDealt(*card);
  co_return card;
}

PlayingCard& Dealer::TakeBackDealtCard(size_t index) {
  PlayingCard& card = *_dealtCards.at(index);
  _dealtCards.erase(_dealtCards.begin() + static_cast<std::ptrdiff_t>(index));
  _deck.Collect(card.Id());
  return card;
}

Task<bool> Dealer::ReturnDealtCardAsync(Ref<PlayingCard> card) {
  const auto dealt = std::ranges::find(_dealtCards, card);
  if (dealt == _dealtCards.end()) co_return false;
  // Off the list before the flight, so that a second call for the same card gives false.
  TakeBackDealtCard(static_cast<size_t>(dealt - _dealtCards.begin()));
  // Out of the pile that it lies in, else it would fly past the deck.
  card->node().MoveTo(*cardContainer);
  co_await card->Bring(deckPlace, Ease::InSine);
  card->node().SetActive(false);
  co_return true;
}

}  // namespace gems
