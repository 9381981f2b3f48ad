#pragma once

#include "foundation/events/AppEvents.h"
#include "platform/tasks/Task.h"

namespace gems {

// Proves who the player is on this phone. What refuses to ends SignIn with an error.
class IAuthenticationProvider {
 public:
  virtual ~IAuthenticationProvider() = default;

  virtual gems::AuthenticationType AuthenticationType() const = 0;
  virtual std::string Identifier() const = 0;
  // With which the cloud can make sure of the player.
  virtual std::string Token() const = 0;
  // Silently, the player is asked nothing.
  virtual Task<> SignIn(bool isSilent) = 0;
  virtual void SignOut() {}
};

// Whoever holds the phone.
class GuestPlatform : public IAuthenticationProvider {
 public:
  gems::AuthenticationType AuthenticationType() const override { return gems::AuthenticationType::Guest; }
  std::string Identifier() const override;
  std::string Token() const override { return {}; }
  Task<> SignIn(bool isSilent) override;
};

// The phone's account for games.
class GamesServicePlatform : public IAuthenticationProvider {
 public:
  gems::AuthenticationType AuthenticationType() const override { return gems::AuthenticationType::Google; }
  std::string Identifier() const override;
  std::string Token() const override { return _token; }
  Task<> SignIn(bool isSilent) override;

 private:
  std::string _token;  // of the last successful sign-in
};

}  // namespace gems
