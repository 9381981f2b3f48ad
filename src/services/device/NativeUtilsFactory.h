#pragma once

#include <functional>
#include <optional>
#include <string>

#include "foundation/components/SingletonBehaviour.h"
#include "platform/objects/Delegate.h"
#include "platform/services/ReviewService.h"
#include "platform/tasks/Task.h"

namespace gems {

enum class NOTIFICATION_PERMISSION_STATUS { Denied, Granted, CanAsk };
enum class MICROPHONE_PERMISSION_RESULT { Denied, Granted, Undetermined };

// What the game asks of the phone's system: permissions, its settings pages, the store's review prompt,
// links.
class NativeUtilsFactory : public SingletonBehaviour<NativeUtilsFactory> {
 public:
  NOTIFICATION_PERMISSION_STATUS NotificationPermissionStatus() const;
  Task<NOTIFICATION_PERMISSION_STATUS> RequestNotificationPermission();
  void OpenNotificationSettings();
  // All that the app may do except for notifications, which have a page of their own.
  void OpenSettings();

  MICROPHONE_PERMISSION_RESULT HasMicrophonePermission() const;
  // Asks the system while it is undetermined; afterwards only the game itself can ask.
  Task<> RequestMicrophonePermission();
  std::function<void()> AskInGamePermission;
  Delegate<MICROPHONE_PERMISSION_RESULT> OnPermissionUpdate;

  // The store's own prompt comes once in an installation's life, if the configuration wants it at all;
  // otherwise the address opens. Prepared ahead, the prompt comes without a wait.
  void PrepareReview();
  void OpenReview(const std::string& appUrl);
  // A refused address is logged; an absent one does nothing.
  static void OpenUrl(const std::string& url);
  static bool AppInstalled(const std::string& package);

  void OnStart() override;
  void OnFocus(bool focused) override;

 private:
  bool UsesReviewPrompt() const;
  Task<> FetchReviewInfo();
  Task<> LaunchReview();
  void CheckPermissionChange();

  std::optional<ReviewService::Info> _reviewInfo;
  MICROPHONE_PERMISSION_RESULT _microphone = MICROPHONE_PERMISSION_RESULT::Undetermined;
};

}  // namespace gems
