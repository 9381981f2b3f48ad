#include "platform/services/ServiceError.h"

#include "platform/services/Device.h"
#include "platform/tasks/Waits.h"

namespace gems {

Task<> RoundTrip() {
  co_await NextFrame();
  if (!Device::Get().IsOnline()) throw ServiceError(ServiceError::Reason::NoConnection, "No connection");
}

}  // namespace gems
