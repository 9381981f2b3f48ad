#pragma once

#include "platform/tasks/Routine.h"
#include "ui/menus/BaseMenu.h"

namespace gems {

// Covers everything while the player has to wait.
class LoadingMenu : public BaseMenu {
 public:
  // Without these it stays until another screen takes its place.
  struct Args {
    Seconds CloseAutomatically{};  // game time
  };

  gems::MenuType MenuType() const override { return gems::MenuType::Loading; }
  void OnAfterShow(const MenuParam& param) override;

 private:
  Routine ReturnAfter(Seconds time);
};

void BuildLoading(Node& screen);

}  // namespace gems
