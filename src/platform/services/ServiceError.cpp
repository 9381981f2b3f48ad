/*
 * Acts out a trip to a server by waiting and then throwing what the switches and the device call
 * for.
 */
#include "platform/services/ServiceError.h"

#include "platform/services/Device.h"
#include "platform/services/ServiceSwitches.h"
#include "platform/tasks/Waits.h"

namespace gems {

Task<> RoundTrip() {
  // Read before the waits: a change during them counts from the next trip on.
  const AccountTrouble trouble = ServiceSwitches::Get().accounts;
  if (trouble == AccountTrouble::Slow) co_await Delay(20s);
  co_await NextFrame();
  if (!Device::Get().IsOnline()) throw ServiceError(ServiceError::Reason::NoConnection, "No connection");
  if (trouble == AccountTrouble::Fail)
    throw ServiceError(ServiceError::Reason::Refused, "The server can't answer");
}

}  // namespace gems
