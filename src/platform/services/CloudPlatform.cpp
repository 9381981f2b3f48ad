/*
 * Reports the services as available or missing by the switch cloudWorks; both calls take a frame,
 * and InitializeAsync does nothing more.
 */
#include "platform/services/CloudPlatform.h"

#include "platform/services/ServiceSwitches.h"
#include "platform/tasks/Waits.h"

namespace gems {

Task<CloudPlatform::Status> CloudPlatform::CheckAndFixDependenciesAsync() {
  co_await NextFrame();
  co_return ServiceSwitches::Get().cloudWorks ? Status::Available : Status::Missing;
}

Task<> CloudPlatform::InitializeAsync() { co_await NextFrame(); }

}  // namespace gems
