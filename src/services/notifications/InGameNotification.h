#pragma once

#include <vector>

#include "foundation/components/SingletonBehaviour.h"
#include "platform/canvas/Image.h"
#include "platform/canvas/Text.h"
#include "platform/tasks/Task.h"
#include "platform/tween/OwnedCall.h"
#include "shell/config/LocalizationUtils.h"

namespace gems {

// Short messages that slide in over everything else, one at a time. A tap sends them away.
//
//   InGameNotification::AddWithLocalizationUnique("SHOW_AD.UNAVAILABLE", statusCode);
class InGameNotification : public SingletonBehaviour<InGameNotification> {
 public:
  struct Args {
    std::string text;
    // While one with the same id waits or shows, no second one is added; one that waits gets the new text.
    std::string uniqueId = {};
    std::string icon = "art/i-info";
    int priority = 1;  // higher ones go first
    Seconds showTime = 5s;
    OwnedCall showComplete = {};  // it has left the screen
  };
  static void AddNotification(Args args);

  // The text of a key, with what its {0} and {1} stand for.
  template <typename... Arguments>
  static void AddWithLocalization(std::string_view key, const Arguments&... arguments) {
    AddNotification({.text = Localized(key, arguments...)});
  }
  // The key is its id, too.
  template <typename... Arguments>
  static void AddWithLocalizationUnique(std::string_view key, const Arguments&... arguments) {
    AddNotification({.text = Localized(key, arguments...), .uniqueId = std::string(key)});
  }

  // One that shows leaves at once; one that waits is forgotten.
  static void RemoveNotificationByUniqueId(std::string_view uniqueId);

  void OnCreate() override;

 private:
  void Add(Args args);
  void Remove(std::string_view uniqueId);
  std::vector<Args>::iterator Find(std::string_view uniqueId);
  Task<> ShowAll();
  void SendAway() { _leaveAt = 0; }
  void OnMenuChanged(const struct MenuChangedEvent& change);

  std::vector<Args> _notificationList;  // the first is on screen while `_show` runs
  Task<> _show;
  double _leaveAt = 0;  // game time
  Ref<Node> _panel;
  Ref<Text> _text;
  Ref<Image> _icon;
};

}  // namespace gems
