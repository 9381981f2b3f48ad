#pragma once

#include "ui/menus/BaseMenu.h"
#include "ui/theme/Glow.h"

namespace gems {

// The first thing that the player sees: the stone lights up, and the name rises.
class Boot : public BaseMenu {
 public:
  Ref<CanvasGroup> hero;
  Ref<Halos> halos;
  Ref<Node> name;

  gems::MenuType MenuType() const override { return gems::MenuType::Boot; }
  void OnAfterShow(const MenuParam& param) override;
};

void BuildBoot(Node& screen);

}  // namespace gems
