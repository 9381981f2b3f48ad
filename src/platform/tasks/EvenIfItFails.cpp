/*
 * Awaits the task and holds its error back until the owner's token was asked, since a destroyed
 * owner can't be named in the log.
 */
#include "platform/tasks/EvenIfItFails.h"

#include "platform/base/Guard.h"

namespace gems {

Task<> EvenIfItFails(Ref<Component> owner, Task<> show) {
  const CancellationToken over = owner->DestroyToken();
  std::exception_ptr error;
  try {
    co_await show;
  } catch (...) {
    error = std::current_exception();
  }
  over.ThrowIfCancelled();
  const Component& shower = *owner;
  if (error) LogException(error, TypeName(typeid(shower)) + " (showing a round)");
}

}  // namespace gems
