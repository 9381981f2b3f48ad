#pragma once

#include <string>

#include "platform/base/AppLocal.h"
#include "platform/objects/Delegate.h"

namespace gems {

// Messages from afar. Nobody sends any here, and there is no token until somebody delivers one. Notices come
// on the main thread.
class PushService {
 public:
  static PushService& Get() { return AppLocal<PushService>(); }

  Delegate<const std::string&> onTokenReceived;    // the address of this phone, for the senders
  Delegate<const std::string&> onMessageReceived;  // its text

  void DeliverToken(std::string token);
};

}  // namespace gems
