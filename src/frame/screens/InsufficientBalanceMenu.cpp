/*
 * Fills the common offer sheet for a player short of gems: the sentence names the reward, and the
 * picture shows the host beside a pack.
 */
#include "frame/screens/InsufficientBalanceMenu.h"

#include "frame/screens/Host.h"
#include "frame/screens/OfferSheet.h"
#include "shell/config/GameConfigs.h"
#include "ui/theme/Glow.h"
#include "ui/theme/Lettering.h"

namespace gems {

// The amount goes into the text as an argument and is read from the configuration at each call.
LocalizedString InsufficientBalanceMenu::Description() {
  return LocalizationUtils::GetStringReference("INSUFFICIENT_BALANCE",
                                               Configs()->InsufficientBalance.RewardedVideoReward);
}

void BuildInsufficientBalance(Node& screen) {
  auto& menu = screen.Add<InsufficientBalanceMenu>();
  Node& picture = AddOfferSheet(screen, menu, AdPlaces::insufficient_balance);
  AddWarmth(picture, Place::Center({0, -60}, {1200, 1100}));
  // The height fits the host's own proportions: 520 / 420 * 620 = 768.
  AddHost(picture, Place::Bottom({-80, -50}, {520, 768}));
  Picture(picture, Place::Bottom({270, -24}, {340, 287}),
          "art/pack-3");  // beside him, whose belly is amber, too
}

}  // namespace gems
