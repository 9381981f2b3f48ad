#pragma once

#include "ui/menus/BaseMenu.h"

namespace gems {

// Asks how the player likes the game, once per version.
class RatingMenu : public BaseMenu {
 public:
  gems::MenuType MenuType() const override { return gems::MenuType::Rating; }
  void OnBeforeShow(const MenuParam& param) override;
  void OnAfterShow(const MenuParam& param) override;
};

void BuildRating(Node& screen);

}  // namespace gems
