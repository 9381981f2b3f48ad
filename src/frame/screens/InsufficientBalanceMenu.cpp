#include "frame/screens/InsufficientBalanceMenu.h"

#include "frame/screens/Host.h"
#include "frame/screens/OfferSheet.h"
#include "shell/config/GameConfigs.h"
#include "ui/theme/Blocks.h"

namespace gems {

LocalizedString InsufficientBalanceMenu::Description() {
  return LocalizationUtils::GetStringReference("INSUFFICIENT_BALANCE",
                                               Configs()->InsufficientBalance.RewardedVideoReward);
}

void BuildInsufficientBalance(Node& screen) {
  auto& menu = screen.Add<InsufficientBalanceMenu>();
  Node& picture = AddOfferSheet(screen, menu, AdPlaces::insufficient_balance);
  Glow(picture, Place::Bottom({0, -300}, {1300, 1200}), Warm::Ember.WithAlpha(0.8f));
  AddHost(picture, Place::Bottom({0, -150}, {520, 768}));
  Picture(picture, Place::Bottom({0, -40}, {420, 355}), "art/pack-3");
}

}  // namespace gems
