#include "frame/lobby/AccountLinking.h"

#include "frame/menu/BaseMainMenu.h"
#include "platform/services/GamesService.h"
#include "services/account/AuthenticationManager.h"
#include "services/notifications/InGameNotification.h"

namespace gems {

void OfferAccountLinking() {
  BaseMainMenu::ShowInfoBox("GPGS.LINK", [] {
    AuthenticationManager& accounts = *AppContext::Get().authManager;
    if (!accounts.IsLoggedIn()) return InGameNotification::AddWithLocalization("NOTIFICATION.NOT_AVAILABLE");
    accounts.LinkAccountAsync(AuthenticationType::Google, false).Forget();
  });
}

void ShowAchievements() {
  GamesService& games = GamesService::Get();
  games.IsAuthenticated() ? games.ShowAchievements() : OfferAccountLinking();
}

}  // namespace gems
