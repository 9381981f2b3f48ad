#pragma once

#include "platform/services/CloudPlatform.h"

namespace gems {

// Analytics, push messages and remote configuration await this before they touch the cloud platform: one check
// of the phone serves them all.
struct CloudSdkInitializer {
  static Task<CloudPlatform::Status> CheckAndFixDependenciesAsync();
};

}  // namespace gems
