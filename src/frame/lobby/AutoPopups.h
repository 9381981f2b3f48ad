#pragma once

#include <map>

#include "foundation/components/TarvoBehaviour.h"
#include "foundation/events/AppEvents.h"
#include "frame/menu/BaseMainMenu.h"
#include "shell/config/FeatureModels.h"
#include "ui/widgets/BaseResourceDisplay.h"

namespace gems {

// What comes up by itself between two rounds: a level that was reached, a chest, an offer, an advert. One at a
// time, and the configured list decides who is next. Also lets a hand point at the play button meanwhile.
class AutoPopups : public TarvoBehaviour {
 public:
  Ref<BaseMainMenu> menu;
  Ref<BaseResourceDisplay> balance;

  void Show();
  void Stop() { _routine.Stop(); }
  // The first of the configured ones that can begin; false when none did.
  bool TryShowTutorial();

  void OnCreate() override;
  void OnEnable() override;

 private:
  void OnGameStateChanged(bool isRunning);
  void OnMenuChanged(const MenuChangedEvent& change);
  void OnNotificationPermissionResponse(const NotificationPermissionResponseEvent&) { Show(); }

  Routine ShowNext();
  bool IsNewcomer() const;
  bool HasHadItsTurn(const AutoPopupUserData& popup, int64_t plays) const;
  bool TryToShow(AutoLBReason reason);
  bool TryToOpen(MenuType menuType);
  bool TryToOffer(const TimedFeatureModel& feature, int64_t lastUsageTime, MenuType menuType);
  bool TryToAskForNotifications();
  bool IsChainClosed() const;
  void UpdateClickAssist(bool isActive);

  RoutineHandle _routine;
  size_t _next = 0;                                 // in the configured list
  std::map<AutoLBReason, int64_t> _playsWhenShown;  // in this run
};

}  // namespace gems
