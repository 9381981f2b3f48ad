/*
 * Gives a card its id, which its views then show, and flies it to the layout of another node for
 * as long as the card exists.
 */
#include "games/cards/deck/PlayingCard.h"

#include "foundation/layout/RectTransformUtils.h"

namespace gems {

PlayingCard& PlayingCard::Setup(int card) {
  _id = card;
  for (const auto& view : cardViews) view->Setup(card);
  return *this;
}

Task<> PlayingCard::Bring(Ref<Node> place, Ease ease) {
  co_await RectTransformUtils::PasteValuesFrom(node(), *place, kFlight, std::move(ease))
      .Await(DestroyToken());
}

}  // namespace gems
