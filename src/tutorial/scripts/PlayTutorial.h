#pragma once

#include "frame/menu/BaseMainMenu.h"
#include "tutorial/scripts/ClickTutorial.h"

namespace gems {

// Shows what begins a round.
class PlayTutorial : public ClickTutorial {
 public:
  explicit PlayTutorial(BaseMainMenu& menu);

 private:
  Ref<Node> Target() const;

  Ref<BaseMainMenu> _menu;
};

}  // namespace gems
