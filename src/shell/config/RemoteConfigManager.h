#pragma once

#include <any>
#include <string>
#include <string_view>

#include "platform/base/AppLocal.h"
#include "platform/base/Guard.h"
#include "platform/objects/Delegate.h"
#include "platform/tasks/Waits.h"
#include "shell/config/RemoteConfigKeys.h"
#include "shell/config/RemoteConfigValues.h"

namespace gems {

// What can be tuned from afar, by key: GetConfig(RemoteConfigKeys::StartingChip, 1000). A remote value goes
// before the one that comes with the app, and that before the caller's.
//
// The first read of a key settles its value and its type until OnConfigChanged.
class RemoteConfigManager {
 public:
  // Brings the values together: those that come with the app, then those that an earlier run has fetched,
  // then new ones. Ends with IsSynced; no connection is no error.
  static Task<> InitializeAsync();
  // Ended as soon as it is known whether values of an earlier run can be used; true when they can.
  static Task<bool> Activated() { return Instance()._activated.task(); }
  // Ended when the new values are there, or when nobody tries any more. Only after InitializeAsync.
  static Task<> IsSynced() { return Instance()._synchronized; }
  static Delegate<>& OnConfigChanged() { return Instance()._onConfigChanged; }

  template <typename T>
  static T GetConfig(std::string_view key, T defaultValue = {});
  // Reads texts and records on a worker.
  template <typename T>
  static Task<T> GetConfigAsync(std::string key, bool waitUntilSynced, T defaultValue = {});

  // For whoever has to go on whatever the value is: one that doesn't fit is logged, and then the built-in one
  // counts, or else the caller's.
  template <typename T>
  static T GetUsableConfig(std::string_view key, T defaultValue = {});

  // The app runs. Once the values of an earlier run are in force, the next start may use them, too.
  static Task<> ConfirmStored();

  // For a worker that reads many keys, past the settled ones.
  static const RemoteConfigValues& Values() { return Instance()._values; }

 private:
  static RemoteConfigManager& Instance() { return AppLocal<RemoteConfigManager>(); }

  template <typename T>
  const T* FindSettled(std::string_view key) const;

  Task<> Synchronize();
  Task<> ReadBuiltIn();
  Task<bool> ActivateStored();
  Task<> FetchNew();
  Task<bool> Fetch();
  void AnnounceChange();

  RemoteConfigValues _values;
  std::map<std::string, std::any, std::less<>> _settled;
  int _changes = 0;
  Delegate<> _onConfigChanged;
  TaskSource<bool> _activated;
  Task<> _synchronized;
};

template <typename T>
const T* RemoteConfigManager::FindSettled(std::string_view key) const {
  const auto found = _settled.find(key);
  if (found == _settled.end()) return nullptr;
  if (const T* value = std::any_cast<T>(&found->second)) return value;
  throw std::logic_error("\"" + found->first + "\" was read as " + TypeName(found->second.type()) +
                         " before, not as " + TypeName(typeid(T)) + ".");
}

template <typename T>
T RemoteConfigManager::GetConfig(std::string_view key, T defaultValue) {
  RemoteConfigManager& manager = Instance();
  if (const T* settled = manager.FindSettled<T>(key)) return *settled;
  T value = manager._values.Get(key, std::move(defaultValue));
  manager._settled.emplace(key, value);
  return value;
}

template <typename T>
T RemoteConfigManager::GetUsableConfig(std::string_view key, T defaultValue) {
  RemoteConfigManager& manager = Instance();
  if (const T* settled = manager.FindSettled<T>(key)) return *settled;
  T usable = defaultValue;
  for (const Json* value : manager._values.Find(key)) {
    if (Guarded(key, [&] { usable = RemoteConfigValues::Convert(*value, defaultValue); })) break;
  }
  manager._settled.emplace(key, usable);
  return usable;
}

template <typename T>
Task<T> RemoteConfigManager::GetConfigAsync(std::string key, bool waitUntilSynced, T defaultValue) {
  if (waitUntilSynced) co_await IsSynced();
  RemoteConfigManager& manager = Instance();
  if (std::is_arithmetic_v<T> || manager.FindSettled<T>(key))
    co_return GetConfig(key, std::move(defaultValue));

  const int changes = manager._changes;
  T value = co_await OnWorker(
      [values = manager._values, key, defaultValue] { return values.Get(key, defaultValue); });
  // What was read before a change would otherwise stay for the rest of the run.
  if (changes == manager._changes) manager._settled.emplace(key, value);
  co_return value;
}

}  // namespace gems
