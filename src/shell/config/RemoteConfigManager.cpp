#include "shell/config/RemoteConfigManager.h"

#include "platform/data/Resources.h"
#include "shell/config/GameConfigs.h"

namespace gems {

Task<> RemoteConfigManager::InitializeAsync() {
  RemoteConfigManager& manager = Instance();
  return manager._synchronized = manager.Synchronize();
}

Task<> RemoteConfigManager::Synchronize() {
  co_await ReadBuiltIn();
  _activated.SetResult(false);
}

Task<> RemoteConfigManager::ReadBuiltIn() {
  _values.builtIn = co_await OnWorker(
      [&resources = Resources::Get(), edition = EditionName(GameConfigs::Instance().TarvoApp)] {
        return std::make_shared<const RemoteConfigValues::Map>(
            RemoteConfigValues::ReadBuiltIn(resources, edition));
      });
  AnnounceChange();
}

void RemoteConfigManager::AnnounceChange() {
  _settled.clear();
  ++_changes;
  _onConfigChanged();
}

}  // namespace gems
