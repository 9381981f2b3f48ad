/*
 * Signs players in and links accounts, either through CloudAccounts or with an id stored on the
 * device. In the cloud both calls run through Authenticate: first the provider proves the player,
 * then SafeLoginAsync passes the token on, with retries. Failures on the way are caught and go out
 * as the Error of a LoginCompletedEvent, while a cancellation is thrown to the caller without an
 * event. The stored account asks for no proof and can't be linked.
 */
#include "services/account/AccountBackends.h"

#include "foundation/events/Observer.h"
#include "foundation/saving/PrefsUtils.h"
#include "platform/data/Format.h"
#include "platform/services/CloudAccounts.h"
#include "platform/tasks/Waits.h"

namespace gems {
namespace {

constexpr std::string_view kUserId = "user_id";

void RefuseType(AuthenticationType type) {
  // Thrown inside the try of SafeLoginAsync, so an unsupported type ends in a failed event and not
  // in an error for the caller.
  throw std::logic_error(Format("{0} is not supported.", NameOf(type)));
}

Task<> GetLoginProcess(AuthenticationType type, std::string token) {
  if (type == AuthenticationType::Google)
    return CloudAccounts::Get().SignInWithGamesServiceAsync(std::move(token));
  if (type != AuthenticationType::Guest) RefuseType(type);
  return CloudAccounts::Get().SignInAnonymouslyAsync();
}

Task<> GetLinkAccountProcess(AuthenticationType type, std::string token) {
  if (type != AuthenticationType::Google) RefuseType(type);
  return CloudAccounts::Get().LinkWithGamesServiceAsync(std::move(token), true);
}

}  // namespace

// --- In the cloud

Task<> CloudBackend::SignIn(IAuthenticationProvider& provider, CancellationToken cancellation) {
  return Authenticate(provider, false, false, std::move(cancellation));
}

Task<> CloudBackend::LinkAccount(IAuthenticationProvider& provider, bool isSilent,
                                 CancellationToken cancellation) {
  return Authenticate(provider, isSilent, true, std::move(cancellation));
}

void CloudBackend::SignOut() {
  CloudAccounts::Get().SignOut(false);
  _loggedIn = false;
}

Task<> CloudBackend::Authenticate(IAuthenticationProvider& provider, bool isSilent, bool isAccountLinking,
                                  CancellationToken cancellation) {
  const AuthenticationType type = provider.AuthenticationType();
  bool isProven = false;
  try {
    co_await provider.SignIn(isSilent);
    isProven = true;
  } catch (const std::exception& error) {
    _lastError = error.what();
  }
  // The catch above may have taken in a cancellation; asking here keeps that from going out as a
  // failed login.
  cancellation.ThrowIfCancelled();
  // The token is read after SignIn, which may have renewed it. The copy held here serves all
  // attempts.
  const auto login = [type, isAccountLinking, token = provider.Token()] {
    return isAccountLinking ? GetLinkAccountProcess(type, token) : GetLoginProcess(type, token);
  };
  // Without proof no login is tried, and _lastError still holds the provider's message.
  if (isProven && co_await SafeLoginAsync(login, 3, 2s, cancellation)) {
    OnSuccess(type, CloudAccounts::Get().playerId(), isAccountLinking);
  } else {
    Raise(LoginCompletedEvent{.AuthType = type, .IsAccountLinking = isAccountLinking, .Error = _lastError});
  }
}

// A connection that was gone for a moment is worth another attempt, after a pause that doubles.
Task<bool> CloudBackend::SafeLoginAsync(std::function<Task<>()> login, int maxRetries, Seconds delay,
                                        CancellationToken cancellation) {
  _lastError = "LoginFailed";
  // Three attempts with a delay of 2 seconds wait 2, then 4; after the last there is no pause.
  for (int attempt = 1; attempt <= maxRetries; ++attempt, delay *= 2) {
    try {
      co_await login();
      cancellation.ThrowIfCancelled();
      co_return true;
    } catch (const OperationCancelled&) {
      throw;
    } catch (const std::exception& error) {
      _lastError = error.what();
    }
    if (attempt < maxRetries) co_await Delay(delay, cancellation);
  }
  co_return false;
}

void CloudBackend::OnSuccess(AuthenticationType type, const std::string& id, bool isAccountLinking) {
  // Linking keeps the account that is signed in, so id and flag stay. For a login they are set
  // before the event, so that its handlers already see them.
  if (!isAccountLinking) {
    _userId = id;
    _loggedIn = true;
  }
  Raise(LoginCompletedEvent{.AuthType = type, .UserID = id, .IsAccountLinking = isAccountLinking});
}

// --- On this phone

PrefsBackend::PrefsBackend() : _userId(PrefsUtils::GetValue(kUserId, std::string("0"))) {}

// Kept in both places: the field answers now, the stored value after the next start.
void PrefsBackend::SetUserId(const std::string& userId) {
  _userId = userId;
  PrefsUtils::SetValue(kUserId, userId);
}

Task<> PrefsBackend::SignIn(IAuthenticationProvider& /*provider*/, CancellationToken cancellation) {
  co_await NextFrame(std::move(cancellation));
  Raise(LoginCompletedEvent{.AuthType = AuthenticationType::Guest, .UserID = _userId});
  _loggedIn = true;
}

Task<> PrefsBackend::LinkAccount(IAuthenticationProvider& /*provider*/, bool /*isSilent*/,
                                 CancellationToken) {
  // The co_return below is never reached but makes this a coroutine, so the error travels in the
  // task instead of leaving the call itself.
  throw std::logic_error("Accounts can't be linked offline.");
  co_return;
}

}  // namespace gems
