/*
 * Fetches remote values and, as a separate step, puts them in force. FetchAsync takes an answer
 * from AskServer into _fetched and saves it, the constructor reads it back in a later run, and
 * ActivateAsync copies its values to _active. A file and values set by code stand for the server,
 * and ServiceSwitches can delay or refuse either step.
 */
#include "platform/services/RemoteConfigService.h"

#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <iterator>

#include "platform/data/Records.h"
#include "platform/data/Store.h"
#include "platform/services/ServiceError.h"
#include "platform/services/ServiceSwitches.h"
#include "platform/tasks/Waits.h"

namespace gems {
namespace {

constexpr std::string_view kStored = "remote_config";
constexpr Seconds kLate = 5s;

Task<> WaitForService() {
  co_await NextFrame();
  if (ServiceSwitches::Get().config == ConfigTrouble::Late) co_await RealDelay(kLate);
}

// What the other side has: the file, and what was set by code.
RemoteConfigService::Values ValuesOfServer() {
  const ServiceSwitches& world = ServiceSwitches::Get();
  RemoteConfigService::Values offered;
  const auto path = std::filesystem::path(world.folder) / "remote.json";
  // Without a folder the path would be a plain "remote.json" in the working directory, hence the
  // check.
  if (std::ifstream file(path); !world.folder.empty() && file) {
    offered = FromJson<RemoteConfigService::Values>(std::string(std::istreambuf_iterator(file), {}));
  }
  for (const auto& [key, value] : world.remoteValues) offered.insert_or_assign(key, value);

  // Done after the merge, so a null set by code also takes away a key that the file has.
  std::erase_if(offered, [](const auto& entry) { return entry.second.IsNull(); });
  for (auto& [key, value] : offered) {
    if (value.AsObject() || value.AsList()) value = Json(value.Text());
  }
  return offered;
}

}  // namespace

RemoteConfigService::RemoteConfigService() {
  const std::string stored = Store::Get().GetText(kStored);
  if (!stored.empty()) Guarded(kStored, [&] { _fetched = FromJson<Answer>(stored); });
}

Task<bool> RemoteConfigService::ActivateAsync() {
  co_await WaitForService();
  if (ServiceSwitches::Get().config == ConfigTrouble::NoActivation) {
    throw ServiceError(ServiceError::Reason::Refused, "Remote values can't be activated");
  }
  // A new map for each activation: whoever still holds the old pointer goes on reading unchanged
  // values.
  auto fetched = std::make_shared<const Values>(_fetched.values);
  const bool changed = ToJson(*fetched) != ToJson(*_active);
  _active = std::move(fetched);
  co_return changed;
}

Task<> RemoteConfigService::FetchAsync(std::chrono::milliseconds largestAge) {
  _lastFetchStatus = FetchStatus::Failure;  // until it has worked
  // If AskServer throws, the earlier answer stays, here and in the Store, and the status remains
  // Failure.
  _fetched = co_await AskServer(largestAge);
  _lastFetchStatus = FetchStatus::Success;
  Store::Get().SetText(kStored, ToJson(_fetched));
}

Task<RemoteConfigService::Answer> RemoteConfigService::AskServer(std::chrono::milliseconds largestAge) {
  co_await WaitForService();
  const ServiceSwitches& world = ServiceSwitches::Get();
  if (world.config == ConfigTrouble::NoFetch) {
    throw ServiceError(ServiceError::Reason::Refused, "Remote values can't be fetched");
  }
  const int64_t now = Clock::Get().UtcNowMs();
  if (!world.offline) co_return Answer{now, ValuesOfServer()};
  // Received at 1,000,000 and asked for at 400,000 gives an age of 600,000 ms, not a negative one
  // that would pass any limit.
  const int64_t age = std::abs(now - _fetched.receivedAtMs);  // the clock may have been set back
  // A time of 0 means that there is no earlier answer. An old one keeps its time, so saving it
  // again doesn't make it younger.
  if (_fetched.receivedAtMs > 0 && age < largestAge.count()) co_return _fetched;
  throw ServiceError(ServiceError::Reason::NoConnection, "No connection");
}

}  // namespace gems
