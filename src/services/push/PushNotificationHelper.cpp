/*
 * Follows the push token from the platform to analytics. The constructor starts Initialize, which
 * subscribes to the push service only after the cloud platform's check reports Available; from
 * then on OnTokenReceived saves each new token and passes it on. The permission question is apart
 * from this and runs only when called.
 */
#include "services/push/PushNotificationHelper.h"

#include "foundation/events/AppEvents.h"
#include "foundation/events/Observer.h"
#include "foundation/saving/PrefsUtils.h"
#include "platform/services/PushService.h"
#include "services/analytics/AnalyticFactory.h"
#include "services/device/NativeUtilsFactory.h"
#include "shell/config/CloudSdkInitializer.h"

namespace gems {
namespace {

constexpr std::string_view kPushToken = "pt";

}  // namespace

std::string PushNotificationHelper::PushToken() const {
  return PrefsUtils::GetValue(kPushToken, std::string());
}

Task<> PushNotificationHelper::Initialize() {
  if (co_await CloudSdkInitializer::CheckAndFixDependenciesAsync() != CloudPlatform::Status::Available)
    co_return;
  PushService::Get().onTokenReceived.Add(*this, &PushNotificationHelper::OnTokenReceived);
}

void PushNotificationHelper::OnTokenReceived(const std::string& token) {
  // The saved token is the measure, so one that was already passed on in an earlier run isn't
  // reported again.
  if (token.empty() || token == PushToken()) return;
  PrefsUtils::SetValue(kPushToken, token);
  AnalyticFactory::Instance().SetPushToken(token);
}

Task<> PushNotificationHelper::RequestNotificationPermission() {
  const auto answer = co_await NativeUtilsFactory::Instance()->RequestNotificationPermission();
  if (answer == NOTIFICATION_PERMISSION_STATUS::Granted)
    AnalyticFactory::Instance().NotificationPermissionGranted();
  // Raised after a refusal, too: it tells that the player has answered, not what.
  Raise(NotificationPermissionResponseEvent{});
}

}  // namespace gems
