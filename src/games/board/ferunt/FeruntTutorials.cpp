/*
 * Adds two tutorials to the menu: one that points at a window in each of the first rows, and one
 * on choosing the tower's height. The first is a routine that waits on the machine, in turn for
 * clickable windows and for another gem.
 */
#include "games/board/ferunt/FeruntTutorials.h"

#include <algorithm>

#include "frame/controls/ControlPanel.h"
#include "games/board/ferunt/FeruntMenu.h"
#include "shell/config/LocalizationUtils.h"
#include "tutorial/scripts/ChoiceTutorial.h"
#include "tutorial/scripts/HomeTutorials.h"

namespace gems {
namespace {

// Shows the way through the first rows. Any window will do.
class FeruntFirstStepTutorial : public TutorialOn<FeruntMenu, TutorialType::FirstStepTutorial> {
 protected:
  Routine Play() override {
    const FeruntMachine& tower = *_menu->machine;
    Highlight(tower.node());
    Write(Localized("FERUNT.FIRST_STEP"), {.of = ChoiceRow(_menu->ControlGroup())});
    const int rows = std::min(_menu->MachineModel().FirstStepTutorialCount, tower.TotalRowCount());
    // Starts at the rows already climbed, so it can begin in mid-climb. On a bomb the wait for
    // another gem does not end; FeruntMenu::OnCellRevealed stops the tutorial instead.
    for (int row = tower.GemReveals(); row < rows; ++row) {
      co_yield Until([this] { return std::ranges::any_of(_menu->machine->PlayableCells(), IsOpen); });
      // Read after the wait, when the open row is sure to have windows. Of 3 windows index 1 is
      // taken, of 4 index 2.
      const auto windows = tower.PlayableCells();
      Node& middle = windows[windows.size() / 2]->node();
      PointAt(middle, PointerArgs::FromAbove(middle));  // below it sits the climber
      co_yield Until([&tower, row] { return tower.GemReveals() > row; });
      ClearPointers();
    }
  }

 private:
  static bool IsOpen(const Ref<Cell>& window) { return window->button->interactable; }
};

}  // namespace

void AddFeruntTutorials(FeruntMenu& menu) {
  Node& tutorials = TutorialsOf(menu);
  tutorials.Add<FeruntFirstStepTutorial>();
  auto& rows = tutorials.Add<ChoiceTutorial>(menu, TutorialType::BoardSelection, "FERUNT.TUTORIAL_ROWS");
  rows.pictures = {"art/tutorial/low-tower", "art/tutorial/high-tower"};
  rows.findChanging = [&menu] { return std::vector{Ref<Node>(menu.machine->node())}; };
}

}  // namespace gems
