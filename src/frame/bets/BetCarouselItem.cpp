/*
 * Shows one bet as a chip and passes a tap to the paging controller as a page change. Select
 * leaves the look alone; that is up to SetSelected.
 */
#include "frame/bets/BetCarouselItem.h"

#include <utility>

#include "foundation/util/NumberUtils.h"
#include "platform/tween/Tween.h"
#include "ui/theme/Theme.h"

namespace gems {

void BetCarouselItem::Setup(int index, int64_t bet, const Sprite& sprite,
                            const Ref<PagingController>& paging) {
  _index = index;
  _paging = paging;
  gemImage->sprite = sprite;
  amountText->SetText(NumberUtils::ToAbbreviatedValue(bet));
}

void BetCarouselItem::SetSelected(bool isSelected) {
  // Stores the new state and compares the old one, so a repeated call starts no tweens.
  if (std::exchange(_isSelected, isSelected) == isSelected) return;
  Tween::Scale(gemImage->node(), isSelected ? selectedScale : 1, Pace::Release, Ease::OutBack).Unscaled();
  Tween::Fade(light, isSelected ? 1 : 0, Pace::Release).Unscaled();
}

void BetCarouselItem::Select() {
  if (!_isSelected) _paging->SetIndex(_index);
}

}  // namespace gems
