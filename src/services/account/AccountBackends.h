/*
 * Lets callers sign in without knowing whether the account lives in the cloud or on the device.
 * HybridBackend owns one backend of each kind and answers through _currentBackend, which SignIn
 * points at the online one first and at the offline one when an error gets out of that. After an
 * online login the id is copied to the offline backend, so that a fallback goes on as the same
 * player.
 */
#pragma once

#include <functional>
#include <memory>

#include "platform/base/Log.h"
#include "services/account/AuthenticationProviders.h"

namespace gems {

// Turns a provider's proof into an account that is signed in. Each attempt ends with a LoginCompletedEvent; a
// refusal is no error of the call.
class IBackend {
 public:
  virtual ~IBackend() = default;

  virtual const std::string& UserId() const = 0;
  virtual bool LoggedIn() const = 0;
  virtual Task<> SignIn(IAuthenticationProvider& provider, CancellationToken cancellation) = 0;
  // Adds the provider to the account that is signed in.
  virtual Task<> LinkAccount(IAuthenticationProvider& provider, bool isSilent,
                             CancellationToken cancellation) = 0;
  virtual void SignOut() = 0;
};

// The account in the cloud.
class CloudBackend : public IBackend {
 public:
  const std::string& UserId() const override { return _userId; }
  bool LoggedIn() const override { return _loggedIn; }
  Task<> SignIn(IAuthenticationProvider& provider, CancellationToken cancellation) override;
  Task<> LinkAccount(IAuthenticationProvider& provider, bool isSilent,
                     CancellationToken cancellation) override;
  void SignOut() override;

 private:
  Task<> Authenticate(IAuthenticationProvider& provider, bool isSilent, bool isAccountLinking,
                      CancellationToken cancellation);
  Task<bool> SafeLoginAsync(std::function<Task<>()> login, int maxRetries, Seconds delay,
                            CancellationToken cancellation);
  void OnSuccess(AuthenticationType type, const std::string& id, bool isAccountLinking);

  std::string _userId;
  bool _loggedIn = false;
  // Filled by errors of the provider and of the login alike; goes out with the failed event.
  std::string _lastError;
};

// Without the cloud: the player keeps the id that he had there last.
class PrefsBackend : public IBackend {
 public:
  // Reads the stored id, or "0" where none was stored.
  PrefsBackend();

  const std::string& UserId() const override { return _userId; }
  void SetUserId(const std::string& userId);
  bool LoggedIn() const override { return _loggedIn; }
  Task<> SignIn(IAuthenticationProvider& provider, CancellationToken cancellation) override;
  Task<> LinkAccount(IAuthenticationProvider& provider, bool isSilent,
                     CancellationToken cancellation) override;
  void SignOut() override { _loggedIn = false; }

 private:
  std::string _userId;
  bool _loggedIn = false;
};

// Online first, and offline where that breaks off.
template <typename Online, typename Offline>
class HybridBackend : public IBackend {
 public:
  const std::string& UserId() const override { return _currentBackend->UserId(); }
  bool LoggedIn() const override { return _currentBackend->LoggedIn(); }

  Task<> SignIn(IAuthenticationProvider& provider, CancellationToken cancellation) override {
    // Each sign-in starts online again, even after an earlier fallback.
    _currentBackend = &_onlineBackend;
    try {
      co_await _onlineBackend.SignIn(provider, cancellation);
      // CloudBackend turns a refused login into an event and returns, so this line is reached
      // without a login too. The offline backend is then not tried.
      if (_onlineBackend.LoggedIn()) _offlineBackend.SetUserId(_onlineBackend.UserId());
      co_return;
    } catch (const std::exception& error) {
      LogWarning("Failed to sign in with online backend: {}. Falling back to offline backend.", error.what());
    }
    // The catch takes in a cancellation as well; this keeps it from starting the offline login.
    // The fallback stands after the catch because a handler may not contain co_await.
    cancellation.ThrowIfCancelled();
    _currentBackend = &_offlineBackend;
    co_await _offlineBackend.SignIn(provider, cancellation);
  }

  // Goes online whichever backend is current. Errors end in the log, so the caller can't tell from
  // the call whether it worked.
  Task<> LinkAccount(IAuthenticationProvider& provider, bool isSilent,
                     CancellationToken cancellation) override {
    try {
      co_await _onlineBackend.LinkAccount(provider, isSilent, cancellation);
    } catch (const std::exception& error) {
      LogWarning("Failed to link account with online backend: {}.", error.what());
    }
  }

  void SignOut() override {
    // Both are signed out, since earlier logins may have left either one signed in.
    _onlineBackend.SignOut();
    _offlineBackend.SignOut();
  }

 private:
  Online _onlineBackend;
  // Must offer SetUserId on top of what IBackend asks for.
  Offline _offlineBackend;
  // Points into this object, so the pointer in a copied or moved one would still lead to its
  // source.
  IBackend* _currentBackend = &_onlineBackend;
};

}  // namespace gems
