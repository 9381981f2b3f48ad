#include "frame/bets/BaseBetButton.h"

#include <cmath>

#include "platform/data/Format.h"
#include "services/notifications/InGameNotification.h"

namespace gems {

void BaseBetButton::Initialize(int optionIndex, float odd) {
  _optionIndex = optionIndex;
  oddText->SetText(Format(odd == std::nearbyint(odd) ? "x{0}" : "x{0:0.00}", odd));
  SetHighlighted(false);
}

void BaseBetButton::UpdateData(int64_t /*myBet*/, bool isActive) { _isActive = isActive; }

void BaseBetButton::OnClicked() {
  if (_isActive) {
    onBetClicked(_optionIndex);
  } else {
    InGameNotification::AddWithLocalizationUnique("ANDAR_BAHAR.BET.IN_GAME_WARNING");
  }
}

}  // namespace gems
