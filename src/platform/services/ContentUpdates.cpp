/*
 * Finds no changed catalogues and updates none; both calls just end a frame later.
 */
#include "platform/services/ContentUpdates.h"

#include "platform/tasks/Waits.h"

namespace gems {

Task<std::vector<std::string>> ContentUpdates::CheckAsync() {
  co_await NextFrame();
  co_return std::vector<std::string>();
}

Task<> ContentUpdates::UpdateAsync(std::vector<std::string>) { co_await NextFrame(); }

}  // namespace gems
