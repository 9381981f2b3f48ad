/*
 * Asks the device or the games service who the player is: a guest is accepted at once, while the
 * games service has to sign in and then hand out a token for the cloud.
 */
#include "services/account/AuthenticationProviders.h"

#include "foundation/events/Observer.h"
#include "platform/data/Format.h"
#include "platform/services/Device.h"
#include "platform/services/GamesService.h"

namespace gems {

std::string GuestPlatform::Identifier() const { return Device::Get().UniqueId(); }

Task<> GuestPlatform::SignIn(bool /*isSilent*/) {
  Raise(AuthenticationSucceedEvent{.AuthenticationType = AuthenticationType(), .Identifier = Identifier()});
  co_return;
}

std::string GamesServicePlatform::Identifier() const { return GamesService::Get().UserId(); }

Task<> GamesServicePlatform::SignIn(bool isSilent) {
  GamesService& games = GamesService::Get();
  if (const auto status = co_await games.SignInAsync(isSilent); status != GamesSignInStatus::Success) {
    // Leaves _token as the last successful sign-in set it.
    throw std::runtime_error(Format("GPGS Sign-in failed: {0}", NameOf(status)));
  }
  _token = co_await games.RequestServerAccessAsync(true);
}

}  // namespace gems
