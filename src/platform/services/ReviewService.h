#pragma once

#include "platform/tasks/Task.h"

namespace gems {

// The app store's own "Do you like it?", shown over the app.
namespace ReviewService {

struct Info {};  // the store's leave to ask once

// Fails with a ServiceError.
Task<Info> RequestInfoAsync();
// Ends when the player is back, and never tells what he said.
Task<> LaunchAsync(Info info);

}  // namespace ReviewService
}  // namespace gems
