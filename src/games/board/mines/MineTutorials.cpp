/*
 * Gives the mines menu two tutorials: one points at a tile and waits until it is tapped, the other
 * explains the choice of mines with two pictures.
 */
#include "games/board/mines/MineTutorials.h"

#include "games/board/mines/MineMenu.h"
#include "shell/config/LocalizationUtils.h"
#include "tutorial/scripts/ChoiceTutorial.h"
#include "tutorial/scripts/HomeTutorials.h"

namespace gems {
namespace {

class MineFirstStepTutorial : public TutorialOn<MineMenu, TutorialType::FirstStepTutorial> {
 public:
  // Also protects Play, which takes cells[size / 2] and so needs at least one cell. Of 25 it takes
  // number 12.
  bool IsNeeded() const override { return !_menu->machine->PlayableCells().empty(); }

 protected:
  Routine Play() override {
    const auto cells = _menu->machine->PlayableCells();
    Node& middle = cells[cells.size() / 2]->node();
    Highlight(_menu->machine->node(), false);
    Highlight(middle);
    Write(Localized("MINE.FIRST_STEP"), {.of = _menu->ControlGroup().betController->node()});
    PointerArgs hand = PointerArgs::On(middle);
    hand.offset = {};  // nothing is written there
    PointAt(middle, hand);
    co_yield Tapped(middle);
  }
};

}  // namespace

void AddMineTutorials(MineMenu& menu) {
  Node& tutorials = TutorialsOf(menu);
  tutorials.Add<MineFirstStepTutorial>();
  auto& mines = tutorials.Add<ChoiceTutorial>(menu, TutorialType::BoardSelection, "MINE.TUTORIAL_MINES");
  mines.pictures = {"art/tutorial/few-mines", "art/tutorial/many-mines"};
  // Looks the machine up when it is called. The menu is held by reference and must outlive the
  // tutorial.
  mines.findChanging = [&menu] { return std::vector{Ref<Node>(menu.machine->node())}; };
}

}  // namespace gems
