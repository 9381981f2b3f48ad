/*
 * Picks the provider for a type and has the backend sign in or link with it, remembering the
 * provider of the last login so that Logout can sign it out too.
 */
#include "services/account/AuthenticationManager.h"

namespace gems {

IAuthenticationProvider* AuthenticationManager::FindProvider(AuthenticationType type) {
  if (type == AuthenticationType::Guest) return &_guest;
  if (type == AuthenticationType::Google) return &_gamesService;
  LogError("Authentication provider for {} not found.", NameOf(type));
  // Callers take null as a refusal that is already logged: they return, and no LoginCompletedEvent
  // follows.
  return nullptr;
}

Task<> AuthenticationManager::LoginAsync(AuthenticationType type) {
  IAuthenticationProvider* provider = FindProvider(type);
  if (!provider) co_return;
  // Set before the attempt, so Logout also signs out a provider whose login failed.
  _currentProvider = provider;
  co_await _currentBackendPlatform.SignIn(*provider, DestroyToken());
}

Task<> AuthenticationManager::LinkAccountAsync(AuthenticationType type, bool isSilent) {
  if (!IsLoggedIn()) {
    LogError("Cannot link account when not logged in.");
    co_return;
  }
  if (IAuthenticationProvider* provider = FindProvider(type)) {
    co_await _currentBackendPlatform.LinkAccount(*provider, isSilent, DestroyToken());
  }
}

void AuthenticationManager::Logout() {
  _currentBackendPlatform.SignOut();
  if (_currentProvider) _currentProvider->SignOut();
}

}  // namespace gems
