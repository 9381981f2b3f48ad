#pragma once

#include "frame/screens/BaseWheel.h"
#include "ui/menus/BaseMenu.h"

namespace gems {

struct PlayerDataUpdateRequestEvent;

// Two fortune wheels: one turns for free every few hours, the other for money. The player can't leave one
// while it turns.
class FortuneWheelMenu : public BaseMenu {
 public:
  enum Tab { Free, Special };

  Ref<TabController> tabController;
  Ref<Node> tabs;  // the strip
  Ref<Node> closeButton;
  std::vector<Ref<BaseWheel>> wheels;  // by tab

  gems::MenuType MenuType() const override { return gems::MenuType::FortuneWheel; }
  void OnAfterShow(const MenuParam& param) override;

 private:
  bool IsFreeAvailable() const;
  bool IsSpecialAvailable() const;
  void UpdateTabs(bool blocked);

  void OnSpinStart();
  void OnSpinComplete(BaseWheel::WheelType wheel);
  void OnSpecialWheelUnavailable();
  void OnPlayerDataUpdated(const PlayerDataUpdateRequestEvent& update);

  bool _areTabsBlocked = false;
};

// The wheels are built by whoever makes them; each puts a BaseWheel on the node that it gets.
void BuildFortuneWheel(Node& screen, void (*buildFreeWheel)(Node&), void (*buildSpecialWheel)(Node&));

}  // namespace gems
