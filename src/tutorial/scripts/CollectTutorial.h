#pragma once

#include "frame/menu/BaseMainMenu.h"
#include "tutorial/scripts/ClickTutorial.h"

namespace gems {

// Says what the button that takes the gems would pay now.
class CollectTutorial : public ClickTutorial {
 public:
  CollectTutorial(BaseMainMenu& menu, Node& takeButton);
};

}  // namespace gems
