#include "shell/config/RemoteConfigManager.h"

#include "foundation/components/ScriptableSingletonRuntime.h"
#include "platform/data/Resources.h"
#include "platform/data/Store.h"
#include "platform/services/RemoteConfigService.h"
#include "shell/config/CloudSdkInitializer.h"
#include "shell/config/GameConfigs.h"

namespace gems {
namespace {

struct RemoteConfigSettings : ScriptableSingletonRuntime<RemoteConfigSettings> {
  static constexpr std::string_view ScriptablePath = "RemoteConfigSettings";

  int CacheExpiration = 86'400'000;  // ms for which a fetched answer may be used again
  // Raised by a build that can't read older remote values: it waits for new ones.
  int Version = 0;

  void Visit(auto& f) {
    f("cache_expiration", CacheExpiration);
    f("version", Version);
  }
};

// For which version of the built-in values the remote ones on the phone were fetched.
constexpr std::string_view kFetchedFor = "firebase_remote_config_version";
// Set while the app starts with them. Values that crash it would do so again at every start, before better ones
// can be fetched: they are not tried again.
constexpr std::string_view kOnTrial = "remote_config_on_trial";

}  // namespace

Task<> RemoteConfigManager::InitializeAsync() {
  RemoteConfigManager& manager = Instance();
  return manager._synchronized = manager.Synchronize();
}

Task<> RemoteConfigManager::Synchronize() {
  try {
    const auto check = CloudSdkInitializer::CheckAndFixDependenciesAsync();
    co_await ReadBuiltIn();
    if (co_await check == CloudPlatform::Status::Available) {
      _activated.SetResult(co_await ActivateStored());
      co_await FetchNew();
    }
  } catch (...) {
    LogCurrentException("Remote configuration");
  }
  _activated.SetResult(false);  // Does nothing when it is already known.
}

Task<> RemoteConfigManager::ReadBuiltIn() {
  _values.builtIn = co_await OnWorker(
      [&resources = Resources::Get(), edition = EditionName(GameConfigs::Instance().TarvoApp)] {
        return std::make_shared<const RemoteConfigValues::Map>(
            RemoteConfigValues::ReadBuiltIn(resources, edition));
      });
  AnnounceChange();
}

Task<bool> RemoteConfigManager::ActivateStored() {
  const int version = RemoteConfigSettings::Instance().Version;
  Store& store = Store::Get();
  if (store.GetInteger(kFetchedFor, version) != version || store.Has(kOnTrial)) co_return false;
  try {
    co_await RemoteConfigService::Get().ActivateAsync();
  } catch (...) {
    LogCurrentException("Remote configuration");
    co_return false;
  }
  store.SetInteger(kOnTrial, 1);
  store.Flush();
  _values.remote = RemoteConfigService::Get().active();
  co_return true;
}

Task<> RemoteConfigManager::ConfirmStored() {
  if (co_await Activated()) Store::Get().Delete(kOnTrial);
}

Task<> RemoteConfigManager::FetchNew() {
  for (const Seconds pause : {2.5s, 5.0s, 10.0s}) {
    if (co_await Fetch()) {
      _values.remote = RemoteConfigService::Get().active();
      Store::Get().SetInteger(kFetchedFor, RemoteConfigSettings::Instance().Version);
      Store::Get().Delete(kOnTrial);
      AnnounceChange();
      co_return;
    }
    co_await Delay(pause);
  }
}

// Phones are offline often enough: a failure is not worth a line in the log.
Task<bool> RemoteConfigManager::Fetch() {
  RemoteConfigService& service = RemoteConfigService::Get();
  // An earlier answer will do without a connection, unless it is the one that was not to be tried again.
  const int64_t largestAgeMs =
      _activated.task().Result() ? RemoteConfigSettings::Instance().CacheExpiration : 0;
  try {
    co_await service.FetchAsync(std::chrono::milliseconds(largestAgeMs));
    co_await service.ActivateAsync();
  } catch (...) {
    co_return false;
  }
  co_return service.lastFetchStatus() == RemoteConfigService::FetchStatus::Success;
}

void RemoteConfigManager::AnnounceChange() {
  _settled.clear();
  ++_changes;
  _onConfigChanged();
}

}  // namespace gems
