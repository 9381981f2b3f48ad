#pragma once

#include "platform/objects/Object.h"
#include "services/account/AccountBackends.h"

namespace gems {

// Signs the player in at the cloud, as a guest or with his games account. How an attempt ended is told by a
// LoginCompletedEvent.
class AuthenticationManager : public Object {
 public:
  bool IsLoggedIn() const { return _currentBackendPlatform.LoggedIn(); }
  Task<> LoginAsync(AuthenticationType type);
  // Adds a provider to the account that is signed in. Silently, the player is asked nothing.
  Task<> LinkAccountAsync(AuthenticationType type, bool isSilent);
  void Logout();

 private:
  IAuthenticationProvider* FindProvider(AuthenticationType type);

  GuestPlatform _guest;
  GamesServicePlatform _gamesService;
  IAuthenticationProvider* _currentProvider = nullptr;
  HybridBackend<CloudBackend, PrefsBackend> _currentBackendPlatform;
};

}  // namespace gems
