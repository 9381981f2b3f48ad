/*
 * Leads the player to the achievements, or to the offer of linking while the games service has not
 * authenticated him. LinkAsync is handed to that box as its callback, and nobody waits for its
 * result, so it reports a failure by itself.
 */
#include "frame/lobby/AccountLinking.h"

#include "frame/menu/BaseMainMenu.h"
#include "platform/services/GamesService.h"
#include "services/account/AuthenticationManager.h"
#include "services/notifications/InGameNotification.h"
#include "shell/profile/AccountViewModel.h"

namespace gems {
namespace {

Task<> LinkAsync() {
  const AppContext& app = AppContext::Get();
  if (app.authManager->IsLoggedIn()) {
    co_await app.authManager->LinkAccountAsync(AuthenticationType::Google, false);
    // Who has said no expects no answer.
    const GamesService& games = GamesService::Get();
    // Both must hold: a games sign-in that the account does not show as linked still ends in the
    // notification, unless the player canceled.
    const bool isLinked = games.IsAuthenticated() && app.account->IsPlayGamesLinked();
    if (isLinked || games.WasCanceled()) co_return;
  }
  InGameNotification::AddWithLocalization("NOTIFICATION.NOT_AVAILABLE");
}

}  // namespace

void OfferAccountLinking() {
  BaseMainMenu::ShowInfoBox("GPGS.LINK", [] { LinkAsync().Forget(); });
}

void ShowAchievements() {
  GamesService& games = GamesService::Get();
  games.IsAuthenticated() ? games.ShowAchievements() : OfferAccountLinking();
}

}  // namespace gems
