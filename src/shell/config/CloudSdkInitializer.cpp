/*
 * Holds the check's task in one shared object, so that every caller awaits the same run.
 */
#include "shell/config/CloudSdkInitializer.h"

#include "platform/base/AppLocal.h"

namespace gems {

Task<CloudPlatform::Status> CloudSdkInitializer::CheckAndFixDependenciesAsync() {
  struct Check {
    Task<CloudPlatform::Status> task = CloudPlatform::CheckAndFixDependenciesAsync();
  };
  return AppLocal<Check>().task;
}

}  // namespace gems
