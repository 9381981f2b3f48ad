#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "platform/base/AppLocal.h"
#include "platform/objects/Delegate.h"
#include "platform/tasks/Task.h"

namespace gems {

// The phone that the app runs on, and the app as the phone knows it. Tests may change what stands here.
class Device {
 public:
  static Device& Get() { return AppLocal<Device>(); }
  Device();

  std::string model = "Desktop", name = "Desktop";
  int apiLevel = 34;  // of its operating system
  int memoryMB = 4096;
  std::string language = "en", region = "US";  // as the player has set them
  std::string appName, appVersion = "1.0.0";
  std::vector<std::string> installedApps;  // package names

  // Somebody sits in front of a window, so there is a desktop to hand things to.
  static bool HasWindow();

  // The same for all runs on this phone.
  const std::string& UniqueId();
  bool IsInstalled(std::string_view package) const;

  bool IsOnline() const;
  Delegate<bool> onConnectionChanged;  // true: online again

 private:
  Task<> WatchConnection();

  std::string _uniqueId;
};

}  // namespace gems
