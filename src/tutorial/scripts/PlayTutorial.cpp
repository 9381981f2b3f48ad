/*
 * Gives ClickTutorial the menu's hint target as its one button, and quotes that button's own label
 * in the words.
 */
#include "tutorial/scripts/PlayTutorial.h"

#include "shell/config/LocalizationUtils.h"
#include "ui/theme/Buttons.h"

namespace gems {

PlayTutorial::PlayTutorial(BaseMainMenu& menu) : ClickTutorial(TutorialType::Play), _menu(menu) {
  findButtons = [this] { return std::vector{Target()}; };
  words = [this] {
    const auto* look = Target()->GetInChildren<ButtonLook>();
    return Localized("TUTORIAL.PLAY", look && look->label ? look->label->text() : "");
  };
}

// Without a provider the list holds one null entry, which IsNeeded passes over.
Ref<Node> PlayTutorial::Target() const {
  const auto& provider = _menu->ControlGroup().clickAssistProvider;
  return provider ? provider->GetHintTarget() : nullptr;
}

}  // namespace gems
