#include "frame/lobby/AccountLinking.h"

#include "frame/menu/BaseMainMenu.h"
#include "services/account/AuthenticationManager.h"

namespace gems {

void OfferAccountLinking() {
  BaseMainMenu::ShowInfoBox("GPGS.LINK", [] {
    AppContext::Get().authManager->LinkAccountAsync(AuthenticationType::Google, false).Forget();
  });
}

}  // namespace gems
