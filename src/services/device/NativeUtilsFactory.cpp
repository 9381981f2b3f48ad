/*
 * Tells whether the game may send notifications and use the microphone, asks the player for
 * either, and opens settings, links and the store's review prompt. The system's answers alone do
 * not tell a first question from a final refusal, so flags in the preferences fill the gap. The
 * last known microphone state is kept, and a difference is announced after a request or when the
 * app regains focus.
 */
#include "services/device/NativeUtilsFactory.h"

#include <stdexcept>
#include <utility>

#include "foundation/saving/PrefsUtils.h"
#include "platform/base/Log.h"
#include "platform/services/Device.h"
#include "platform/services/Links.h"
#include "platform/services/Permissions.h"
#include "platform/services/ServiceError.h"
#include "shell/config/GameConfigs.h"

namespace gems {
namespace {

constexpr int kFirstLevelThatAsks = 33;  // before it, notifications needed no permission
constexpr const char* kNotifications = "android.permission.POST_NOTIFICATIONS";
constexpr const char* kMicrophone = "android.permission.RECORD_AUDIO";
constexpr const char* kNotificationsAskedKey = "tarvo.native_tools.notification_permission_asked";
// The system answers the same before the first question and after a refusal for good, so that one is noted.
constexpr const char* kMicrophoneRefusedKey = "tarvo.native_tools.microphone_refused";
constexpr const char* kReviewUsedKey = "is_native_review_used";

}  // namespace

// --- Notifications

NOTIFICATION_PERMISSION_STATUS NativeUtilsFactory::NotificationPermissionStatus() const {
  using enum NOTIFICATION_PERMISSION_STATUS;
  if (Device::Get().apiLevel < kFirstLevelThatAsks || Permissions::IsGranted(kNotifications)) return Granted;
  const bool wasAsked = PrefsUtils::GetValue(kNotificationsAskedKey, false);
  // Denied needs both: the question was asked before, and the system no longer offers a rationale.
  return !wasAsked || Permissions::ShouldShowRationale(kNotifications) ? CanAsk : Denied;
}

Task<NOTIFICATION_PERMISSION_STATUS> NativeUtilsFactory::RequestNotificationPermission() {
  const PermissionAnswer answer = co_await Permissions::RequestAsync(kNotifications);
  // A dismissed question is not noted, so it does not count as a refusal.
  if (answer != PermissionAnswer::Dismissed) PrefsUtils::SetValue(kNotificationsAskedKey, true);
  co_return NotificationPermissionStatus();
}

void NativeUtilsFactory::OpenNotificationSettings() {
  Permissions::OpenSettingsAsync(kNotifications).Forget();
}
void NativeUtilsFactory::OpenSettings() { Permissions::OpenSettingsAsync(kMicrophone).Forget(); }

// --- The microphone

MICROPHONE_PERMISSION_RESULT NativeUtilsFactory::HasMicrophonePermission() const {
  using enum MICROPHONE_PERMISSION_RESULT;
  if (Permissions::IsGranted(kMicrophone)) return Granted;
  return PrefsUtils::GetValue(kMicrophoneRefusedKey, false) ? Denied : Undetermined;
}

// Only an undetermined state leads to the system's question; otherwise the game's own
// AskInGamePermission takes over and has to be set by then.
Task<> NativeUtilsFactory::RequestMicrophonePermission() {
  if (HasMicrophonePermission() == MICROPHONE_PERMISSION_RESULT::Undetermined) {
    const PermissionAnswer answer = co_await Permissions::RequestAsync(kMicrophone);
    // After a first refusal the system usually still offers a rationale, so the flag stays false
    // and the next request asks again.
    const bool mayAskAgain =
        answer != PermissionAnswer::Denied || Permissions::ShouldShowRationale(kMicrophone);
    PrefsUtils::SetValue(kMicrophoneRefusedKey, !mayAskAgain);
    // Has to follow the write above, because the state is worked out from that flag.
    CheckPermissionChange();
  } else if (AskInGamePermission) {
    AskInGamePermission();
  } else {
    throw std::logic_error("OnAskInGamePermission must be set.");
  }
}

void NativeUtilsFactory::CheckPermissionChange() {
  const MICROPHONE_PERMISSION_RESULT now = HasMicrophonePermission();
  // The new state is stored before the announcement, so one change is announced once, even if a
  // listener leads back here.
  if (std::exchange(_microphone, now) != now) OnPermissionUpdate(now);
}

// Sets the starting point silently, so later checks compare with the real state.
void NativeUtilsFactory::OnStart() { _microphone = HasMicrophonePermission(); }

// The player may come from the phone's settings.
void NativeUtilsFactory::OnFocus(bool focused) {
  if (focused) CheckPermissionChange();
}

// --- Reviews and links

bool NativeUtilsFactory::UsesReviewPrompt() const {
  return GameConfigs::Instance()->Rating.UseNativeDialog && !PrefsUtils::GetValue(kReviewUsedKey, false);
}

void NativeUtilsFactory::PrepareReview() {
  if (UsesReviewPrompt()) FetchReviewInfo().Forget();
}

Task<> NativeUtilsFactory::FetchReviewInfo() {
  // Info fetched ahead by PrepareReview is kept until a launch takes it.
  if (_reviewInfo) co_return;
  try {
    _reviewInfo = co_await ReviewService::RequestInfoAsync();
  } catch (const ServiceError&) {
    // The prompt is a courtesy of the store; without its leave nothing comes up.
  }
}

void NativeUtilsFactory::OpenReview(const std::string& appUrl) {
  if (UsesReviewPrompt()) {
    LaunchReview().Forget();
  } else {
    OpenUrl(appUrl);
  }
}

Task<> NativeUtilsFactory::LaunchReview() {
  co_await FetchReviewInfo();
  // Taking the info out empties the field, so one piece of info serves one launch.
  if (const auto info = std::exchange(_reviewInfo, std::nullopt)) co_await ReviewService::LaunchAsync(*info);
  // Noted even when no info came and nothing was shown; from then on OpenReview opens the app's
  // address instead.
  PrefsUtils::SetValue(kReviewUsedKey, true);
}

void NativeUtilsFactory::OpenUrl(const std::string& url) {
  // An empty address is passed over without a warning.
  if (!url.empty() && !OpenLink(url)) LogWarning("A link was not opened: {}", url);
}

bool NativeUtilsFactory::AppInstalled(const std::string& package) {
  return Device::Get().IsInstalled(package);
}

}  // namespace gems
