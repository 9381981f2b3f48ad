/*
 * Leads the player through a bet in two steps: turning the number wheel, then pressing a side.
 * Play handles the first step itself and leaves the second to ClickTutorial, with the buttons and
 * words set in the constructor.
 */
#include "games/tables/dice/DicePlayTutorial.h"

#include "shell/config/LocalizationUtils.h"

namespace gems {

DicePlayTutorial::DicePlayTutorial(DiceMenu& menu) : ClickTutorial(TutorialType::Play), _menu(menu) {
  findButtons = [&menu] {
    const DiceGameControlGroup& panel = menu.ControlGroup();
    return std::vector<Ref<Node>>{panel.under->node(), panel.over->node()};
  };
  // Put together when called, so that it names the number picked by then.
  words = [&menu] { return Localized("DICE.TUTORIAL_ROLL", menu.SelectedNumber()); };
  wordsAt = WordsPlace{WordsPlace::Above, menu.ControlGroup().numberPicker->node()};
}

Routine DicePlayTutorial::Play() {
  const SnappyScrollPicker& picker = *_menu->ControlGroup().numberPicker;
  Node& wheel = *picker.node().parent();
  Highlight(wheel);
  Write(Localized("DICE.TUTORIAL_NUMBER"), *wordsAt);
  PointAt(wheel, PointerArgs::Along({-60, 50}, {0, -140}, wheel));
  const Text& passing = *_menu->machine->selectedNumberText;
  // Read before the first wait. Were it read after that, a wheel already settled would leave the
  // second wait without a change to see.
  const int before = picker.selectedIndex();
  co_yield Until([&passing, number = passing.text()] { return passing.text() != number; });
  ClearPointers();  // the wheel may turn on for a while, and wants to be seen
  co_yield Until([&picker, before] { return picker.selectedIndex() != before; });
  ClearHighlights();
  co_yield ClickTutorial::Play();
}

}  // namespace gems
