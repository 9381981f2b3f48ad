#pragma once

#include <string>
#include <vector>

#include "platform/tasks/Task.h"

namespace gems {

// Newer content than what came with the app. Here there never is any.
namespace ContentUpdates {

// The catalogues that have changed.
Task<std::vector<std::string>> CheckAsync();
Task<> UpdateAsync(std::vector<std::string> catalogues);

}  // namespace ContentUpdates
}  // namespace gems
