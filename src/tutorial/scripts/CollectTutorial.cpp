#include "tutorial/scripts/CollectTutorial.h"

#include "foundation/util/NumberUtils.h"
#include "shell/config/LocalizationUtils.h"

namespace gems {

CollectTutorial::CollectTutorial(BaseMainMenu& menu, Node& takeButton)
    : ClickTutorial(TutorialType::Collect) {
  findButtons = [take = Ref<Node>(takeButton)] { return std::vector{take}; };
  words = [menu = Ref<BaseMainMenu>(menu)] {
    const std::string reward = NumberUtils::ToAbbreviatedValue(menu->CurrentReward());
    return Localized("TUTORIAL.COLLECT", std::string(LocalizationUtils::Gem) + reward);
  };
}

}  // namespace gems
