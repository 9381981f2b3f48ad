/*
 * Writes an option's odds or its gain into the same text, and turns a tap into a bet or a notice,
 * depending on the flag last given to UpdateData.
 */
#include "frame/bets/BaseBetButton.h"

#include <cmath>

#include "foundation/util/NumberUtils.h"
#include "platform/data/Format.h"
#include "platform/tween/Tween.h"
#include "services/notifications/InGameNotification.h"

namespace gems {

void BaseBetButton::Initialize(int optionIndex, float odd) {
  _optionIndex = optionIndex;
  _odd = odd;
  SetHighlighted(false);
}

void BaseBetButton::UpdateData(int64_t /*myBet*/, bool isActive) {
  _isActive = isActive;
  // Whole odds go without decimals: 2 gives "x2", 2.5 gives "x2.50".
  oddText->SetText(Format(_odd == std::nearbyint(_odd) ? "x{0}" : "x{0:0.00}", _odd));
}

void BaseBetButton::ShowGain(int64_t gain) {
  // Without a gain the odds stay in place.
  if (gain <= 0) return;
  oddText->SetText("+" + NumberUtils::ToAbbreviatedValue(gain));
  Tween::Scale(oddText->node(), 1, 0.25s, Ease::OutBack).From(0.5f);
}

void BaseBetButton::OnClicked() {
  if (_isActive) {
    onBetClicked(_optionIndex);
  } else {
    InGameNotification::AddWithLocalizationUnique(kNotNow);
  }
}

}  // namespace gems
