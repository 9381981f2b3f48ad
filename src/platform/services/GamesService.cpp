#include "platform/services/GamesService.h"

#include <fmt/format.h>

#include <algorithm>

#include "platform/data/Records.h"
#include "platform/data/Resources.h"
#include "platform/data/Store.h"
#include "platform/services/Device.h"
#include "platform/services/PhoneDialogs.h"
#include "platform/services/ServiceError.h"
#include "platform/services/ServiceSwitches.h"
#include "platform/tasks/Waits.h"

namespace gems {
namespace {

constexpr std::string_view kDefinitions = "services/achievements";
constexpr std::string_view kProgress = "games_service.progress";

}  // namespace

GamesService::GamesService() {
  if (Resources::Get().Has(kDefinitions)) {
    _titles = FromJson<decltype(_titles)>(Resources::Get().Read(kDefinitions));
  }
  const std::string saved = Store::Get().GetText(kProgress);
  if (!saved.empty()) Guarded(kProgress, [&] { _progress = FromJson<decltype(_progress)>(saved); });
}

// The phone's player is known to the service, so it has nothing to ask him.
Task<GamesSignInStatus> GamesService::SignInAsync(bool /*isSilent*/) {
  co_await NextFrame();
  if (!Device::Get().IsOnline()) co_return GamesSignInStatus::InternalError;
  if (!ServiceSwitches::Get().gamesSignInWorks) co_return GamesSignInStatus::Canceled;
  _signedIn = true;
  co_return GamesSignInStatus::Success;
}

std::string GamesService::UserId() const {
  return _signedIn ? "g" + Device::Get().UniqueId().substr(0, 20) : std::string();
}

Task<std::string> GamesService::RequestServerAccessAsync(bool /*forceRefresh*/) {
  co_await RoundTrip();
  if (!_signedIn) throw ServiceError(ServiceError::Reason::NotSignedIn, "Not signed in to the games service");
  co_return "code-" + UserId();
}

Task<std::optional<std::vector<GamesAchievement>>> GamesService::LoadAchievementsAsync() {
  co_await NextFrame();
  if (!_signedIn || !Device::Get().IsOnline()) co_return std::nullopt;
  co_return Achievements();
}

std::vector<GamesAchievement> GamesService::Achievements() const {
  std::vector<GamesAchievement> all;
  for (const auto& [id, title] : _titles) {
    const auto reached = _progress.find(id);
    all.push_back({id, title, reached == _progress.end() ? 0 : reached->second});
  }
  return all;
}

void GamesService::ReportProgress(std::string_view id, double percent) {
  if (!_signedIn || !_titles.contains(id)) return;
  double& reached = _progress.try_emplace(std::string(id), 0).first->second;
  reached = std::max(reached, std::min(percent, 100.0));  // progress is never lost
  Store::Get().SetText(kProgress, ToJson(_progress));
}

void GamesService::ShowAchievements() {
  std::string list;
  for (const auto& [id, title, percent] : Achievements()) {
    list += fmt::format("{}{}: {:.0f} %", list.empty() ? "" : "\n", title, percent);
  }
  if (list.empty()) list = "There are none yet.";
  PhoneDialogs::Get().Ask({"Achievements", std::move(list), {"Close"}}).Forget();
}

}  // namespace gems
