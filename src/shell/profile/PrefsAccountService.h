#pragma once

#include <map>
#include <string>

#include "foundation/events/AppEvents.h"
#include "foundation/events/EconomyEvents.h"
#include "foundation/util/CollectionUtils.h"
#include "shell/profile/StoredDocument.h"

namespace gems {

// The player's data by short key: settings, level, unlocks, cooldowns. It hears the requests to change a
// value ahead of everybody else, so that they already read the new one.
class PrefsAccountService : public Object {
 public:
  PrefsAccountService();

  void Load();
  void Save();

  std::string ID() const { return TryGetProperty("id", std::string()); }
  std::string DisplayName() const { return TryGetProperty("displayName", std::string()); }

  // What was stored in another form is converted; the default when that can't be done or there is nothing.
  template <typename T>
  T TryGetProperty(const std::string& key, T defaultValue) const {
    try {
      return CollectionUtils::TryGetVariable(_properties, key, defaultValue);
    } catch (const JsonError&) {
      return defaultValue;
    }
  }
  void UpdateProperty(const std::string& key, Json value) { _properties[key] = std::move(value); }

 private:
  void OnLoginCompleted(const LoginCompletedEvent& login);
  void OnUpdateRequested(const PlayerDataUpdateRequestEvent& request);

  std::map<std::string, Json> _properties;
  StoredDocument _document{"user_properties"};
};

}  // namespace gems
