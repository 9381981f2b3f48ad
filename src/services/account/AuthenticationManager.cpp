#include "services/account/AuthenticationManager.h"

#include "foundation/events/Observer.h"
#include "platform/services/CloudAccounts.h"
#include "platform/services/GamesService.h"

namespace gems {
namespace {

// Of the games account on this phone.
Task<std::string> AuthCode(bool isSilent) {
  auto& games = GamesService::Get();
  if (const auto status = co_await games.SignInAsync(isSilent); status != GamesSignInStatus::Success) {
    throw std::runtime_error(std::string(NameOf(status)));
  }
  co_return co_await games.RequestServerAccessAsync(false);
}

// Tells how an attempt ended, whichever way it did.
Task<> Announced(LoginCompletedEvent login, Task<> attempt) {
  std::exception_ptr error;
  try {
    co_await std::move(attempt);
  } catch (const std::exception& caught) {
    login.Error = caught.what();
    error = std::current_exception();
  }
  login.UserID = CloudAccounts::Get().playerId();
  Raise(login);
  if (error) std::rethrow_exception(error);
}

}  // namespace

Task<> AuthenticationManager::LoginAsync(AuthenticationType type) {
  return Announced({.AuthType = type}, SignIn(type));
}

Task<> AuthenticationManager::LinkAccountAsync(AuthenticationType type, bool isSilent) {
  return Announced({.AuthType = type, .IsAccountLinking = true}, Link(isSilent));
}

Task<> AuthenticationManager::SignIn(AuthenticationType type) {
  std::string token;
  if (type == AuthenticationType::Google) {
    token = co_await AuthCode(true);
    co_await CloudAccounts::Get().SignInWithGamesServiceAsync(token);
  } else {
    co_await CloudAccounts::Get().SignInAnonymouslyAsync();
  }
  Raise(AuthenticationSucceedEvent{
      .AuthenticationType = type, .Identifier = CloudAccounts::Get().playerId(), .Token = token});
}

Task<> AuthenticationManager::Link(bool isSilent) {
  const std::string code = co_await AuthCode(isSilent);
  co_await CloudAccounts::Get().LinkWithGamesServiceAsync(code, false);
}

}  // namespace gems
