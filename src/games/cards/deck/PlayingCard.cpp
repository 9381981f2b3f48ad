#include "games/cards/deck/PlayingCard.h"

#include "foundation/layout/RectTransformUtils.h"

namespace gems {

PlayingCard& PlayingCard::Setup(int card) {
  _id = card;
  for (const auto& view : cardViews) view->Setup(card);
  return *this;
}

Task<> PlayingCard::Bring(Ref<Node> place, float alpha, Ease ease) {
  constexpr Seconds kFade = 0.2s;
  if (alpha > 0) group->alpha = 0;
  Tween::Fade(group, alpha, kFade);
  co_await RectTransformUtils::PasteValuesFrom(node(), *place, kFlight, std::move(ease))
      .Await(DestroyToken());
}

}  // namespace gems
