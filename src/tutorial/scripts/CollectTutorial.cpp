/*
 * Sets up ClickTutorial for one fixed button, and reads the reward only when the words are asked
 * for, so they name the amount of that moment.
 */
#include "tutorial/scripts/CollectTutorial.h"

#include "shell/config/LocalizationUtils.h"

namespace gems {

CollectTutorial::CollectTutorial(BaseMainMenu& menu, Node& takeButton)
    : ClickTutorial(TutorialType::Collect) {
  findButtons = [take = Ref<Node>(takeButton)] { return std::vector{take}; };
  words = [menu = Ref<BaseMainMenu>(menu)] {
    return Localized("TUTORIAL.COLLECT", LocalizationUtils::Gems(menu->CurrentReward()));
  };
}

}  // namespace gems
