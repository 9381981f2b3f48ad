#pragma once

#include "ui/menus/BaseMenu.h"
#include "ui/theme/Glow.h"

namespace gems {

// What the player sees while the game isn't ready: the stone lights up, and the name rises. A quick start shows
// nothing of it.
class Boot : public BaseMenu {
 public:
  Ref<Halos> halos;
  Ref<Node> name;

  gems::MenuType MenuType() const override { return gems::MenuType::Boot; }
  void OnAfterShow(const MenuParam& param) override;
  void OnBeforeHide() override;

 private:
  void Appear();

  Tween _wait;
};

void BuildBoot(Node& screen);

}  // namespace gems
