/*
 * Passes a delivered token to the listeners in the scheduler's next update, not inside the call.
 */
#include "platform/services/PushService.h"

#include "platform/tasks/Scheduler.h"

namespace gems {

void PushService::DeliverToken(std::string token) {
  Scheduler::Get().OnNextUpdate([this, token = std::move(token)] { onTokenReceived(token); });
}

}  // namespace gems
