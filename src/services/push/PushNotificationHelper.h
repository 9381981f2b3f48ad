#pragma once

#include <string>

#include "platform/base/AppLocal.h"
#include "platform/objects/Object.h"
#include "platform/tasks/Task.h"

namespace gems {

// Knows the phone's address for messages from afar, and asks the player whether he wants any.
class PushNotificationHelper : public Object {
 public:
  static PushNotificationHelper& Instance() { return AppLocal<PushNotificationHelper>(); }
  PushNotificationHelper() { Initialize().Forget(); }
  // Creates it early.
  void Touch() {}

  // Empty until there is one.
  std::string PushToken() const;
  Task<> RequestNotificationPermission();

 private:
  Task<> Initialize();
  void OnTokenReceived(const std::string& token);
};

}  // namespace gems
