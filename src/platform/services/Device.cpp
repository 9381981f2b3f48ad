/*
 * Describes the phone and watches its connection. With a real window, memory and language come
 * from SDL, so its video must be up before the first Get; otherwise the header's defaults stay.
 * Being online is read from the service switches, and a task started by the constructor turns
 * changes of it into notices.
 */
#include "platform/services/Device.h"

#include <SDL.h>

#include <algorithm>

#include "platform/base/Random.h"
#include "platform/data/Store.h"
#include "platform/services/ServiceSwitches.h"
#include "platform/tasks/Waits.h"

namespace gems {

Device::Device() {
  // Tests and other runs without a window are the same on every machine.
  if (HasWindow()) {
    memoryMB = SDL_GetSystemRAM();
    // The first entry is the one the player likes best. Its texts belong to the list, so they are
    // copied before it is freed.
    if (SDL_Locale* preferred = SDL_GetPreferredLocales()) {
      if (preferred->language) language = preferred->language;
      if (preferred->country) region = preferred->country;
      SDL_free(preferred);
    }
  }
  WatchConnection().Forget();
}

bool Device::HasWindow() {
  const char* driver = SDL_GetCurrentVideoDriver();
  return driver && std::string_view(driver) != "dummy" && std::string_view(driver) != "offscreen";
}

const std::string& Device::UniqueId() {
  constexpr std::string_view kKey = "phone.id";
  if (_uniqueId.empty()) _uniqueId = Store::Get().GetText(kKey);
  if (_uniqueId.empty()) {
    _uniqueId = Random().Guid();
    Store::Get().SetText(kKey, _uniqueId);
  }
  return _uniqueId;
}

bool Device::IsInstalled(std::string_view package) const {
  return std::ranges::find(installedApps, package) != installedApps.end();
}

bool Device::IsOnline() const { return !ServiceSwitches::Get().offline; }

Task<> Device::WatchConnection() {
  while (true) {
    const bool online = IsOnline();
    // Waits for a change from the state remembered here, so the notice can pass on its opposite
    // without asking again.
    co_await Until([this, online] { return IsOnline() != online; });
    onConnectionChanged(!online);
  }
}

}  // namespace gems
