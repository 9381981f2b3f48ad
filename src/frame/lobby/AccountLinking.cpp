#include "frame/lobby/AccountLinking.h"

#include "frame/menu/BaseMainMenu.h"
#include "platform/services/GamesService.h"
#include "services/account/AuthenticationManager.h"

namespace gems {

void OfferAccountLinking() {
  BaseMainMenu::ShowInfoBox("GPGS.LINK", [] {
    AppContext::Get().authManager->LinkAccountAsync(AuthenticationType::Google, false).Forget();
  });
}

void ShowAchievements() {
  GamesService& games = GamesService::Get();
  games.IsAuthenticated() ? games.ShowAchievements() : OfferAccountLinking();
}

}  // namespace gems
