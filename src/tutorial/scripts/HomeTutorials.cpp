#include "tutorial/scripts/HomeTutorials.h"

#include "shell/config/LocalizationUtils.h"
#include "shell/profile/AccountViewModel.h"
#include "tutorial/scripts/ChoiceTutorial.h"
#include "tutorial/scripts/ClickTutorial.h"
#include "ui/theme/Buttons.h"

namespace gems {
namespace {

class PlayTutorial : public ClickTutorial {
 public:
  explicit PlayTutorial(BaseMainMenu& menu) : ClickTutorial(TutorialType::Play), _menu(menu) {
    findButtons = [this] { return std::vector{Target()}; };
    words = [this] {
      const auto* look = Target()->GetInChildren<ButtonLook>();
      return LocalizationUtils::GetLocalizedString(_menu->ControlGroup().clickAssistProvider->wordsKey,
                                                   look && look->label ? look->label->text() : "");
    };
  }
  // Whoever has played knows.
  bool IsNeeded() const override { return Account().TotalPlayCount() == 0 && Target(); }

 private:
  Ref<Node> Target() const {
    const auto& provider = _menu->ControlGroup().clickAssistProvider;
    return provider ? provider->GetHintTarget() : nullptr;
  }

  Ref<BaseMainMenu> _menu;
};

void AddChoice(BaseMainMenu& menu, Node& parent, TutorialType type, std::string textKey) {
  auto& tutorial = parent.Add<ChoiceTutorial>(type);
  tutorial.menu = menu;
  tutorial.textKey = std::move(textKey);
}

}  // namespace

void AddHomeTutorials(BaseMainMenu& menu) {
  const BuildScope scope;
  Node& node = menu.node().AddChild("Tutorials");
  node.Add<PlayTutorial>(menu);
  AddChoice(menu, node, TutorialType::RiskSelection, "TUTORIAL.RISK");
  AddChoice(menu, node, TutorialType::BoardSelection, "TUTORIAL.BOARD");
}

}  // namespace gems
