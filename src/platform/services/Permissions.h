#pragma once

#include <string>
#include <string_view>

#include "platform/tasks/Task.h"

namespace gems {

enum class PermissionAnswer { Granted, Denied, Dismissed };

// What the player lets the app do, by the system's own names, such as "android.permission.RECORD_AUDIO".
// Somebody who has said no twice is not asked again; then only the phone's settings help.
namespace Permissions {

bool IsGranted(std::string_view permission);
// The player has said no once: tell why before asking again.
bool ShouldShowRationale(std::string_view permission);
Task<PermissionAnswer> RequestAsync(std::string permission);
// The page of the phone's settings on which the player can change his mind.
Task<> OpenSettingsAsync(std::string permission);

}  // namespace Permissions
}  // namespace gems
