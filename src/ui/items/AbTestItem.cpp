/*
 * Applies the group's look on creation, on every enabling, or, in a first session whose
 * configuration isn't synced yet, at the first configuration change.
 */
#include "ui/items/AbTestItem.h"

#include "shell/config/RemoteConfigManager.h"
#include "shell/profile/AccountViewModel.h"

namespace gems {

AbTestUiState BaseAbTestItem::StateByConfig() const {
  return static_cast<AbTestUiState>(RemoteConfigManager::GetUsableConfig(key, 0));
}

void BaseAbTestItem::OnCreate() {
  if (timeType == TimeType::Create) Apply();
}

void BaseAbTestItem::OnEnable() {
  if (timeType != TimeType::Enable && timeType != TimeType::ConfigSynced) return;
  const bool isSynced = RemoteConfigManager::IsSynced().status() == TaskStatus::Succeeded;
  if (timeType == TimeType::Enable || isSynced || !Account().IsFirstSession()) return Apply();
  Hear(RemoteConfigManager::OnConfigChanged(), &BaseAbTestItem::OnConfigChanged);
}

void BaseAbTestItem::OnConfigChanged() {
  // Removed before applying, so that later configuration changes don't switch the look while the
  // player is watching.
  RemoteConfigManager::OnConfigChanged().Remove(*this, &BaseAbTestItem::OnConfigChanged);
  Apply();
}

}  // namespace gems
