#pragma once

#include "games/tables/dice/DiceMenu.h"
#include "tutorial/scripts/ClickTutorial.h"

namespace gems {

// First the number is chosen, then the side.
class DicePlayTutorial : public ClickTutorial {
 public:
  explicit DicePlayTutorial(DiceMenu& menu);

 protected:
  Routine Play() override;

 private:
  Ref<DiceMenu> _menu;
};

}  // namespace gems
