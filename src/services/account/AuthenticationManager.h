#pragma once

#include "foundation/events/AppEvents.h"
#include "platform/tasks/Task.h"

namespace gems {

// Signs the player in at the cloud, as a guest or with his games account. Every attempt ends with a
// LoginCompletedEvent; a failed one also raises its error.
class AuthenticationManager : public Object {
 public:
  Task<> LoginAsync(AuthenticationType type);
  // Adds a provider to the account that is signed in. Silently, the player is asked nothing.
  Task<> LinkAccountAsync(AuthenticationType type, bool isSilent);

 private:
  Task<> SignIn(AuthenticationType type);
  Task<> Link(bool isSilent);
};

}  // namespace gems
