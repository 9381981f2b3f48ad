#pragma once

#include "platform/tasks/Task.h"

namespace gems {

// What remote configuration, analytics, push messages and accounts stand on.
namespace CloudPlatform {

enum class Status : int { Available, Missing };

// Looks whether the phone has all that the services need.
Task<Status> CheckAndFixDependenciesAsync();
// Before anybody signs in.
Task<> InitializeAsync();

}  // namespace CloudPlatform
}  // namespace gems
