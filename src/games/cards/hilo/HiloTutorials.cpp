/*
 * Adds three tutorials to the menu: one for the steps of play, one for the opening guesses and one
 * for taking the winnings. The first two are coroutines that highlight nodes, write a text, point
 * at a button and wait for a tap or a state of the menu. FirstStepTutorialCount divides the work
 * between them: above 0, the play tutorial ends after its base steps and the other explains that
 * many guesses.
 */
#include "games/cards/hilo/HiloTutorials.h"

#include "games/cards/hilo/HiloMenu.h"
#include "shell/config/LocalizationUtils.h"
#include "tutorial/scripts/CollectTutorial.h"
#include "tutorial/scripts/HomeTutorials.h"
#include "tutorial/scripts/PlayTutorial.h"

namespace gems {
namespace {

// With the first step explained on its own, there is nothing more to say here than how to begin.
class HiloPlayTutorial : public PlayTutorial {
 public:
  explicit HiloPlayTutorial(HiloMenu& menu) : PlayTutorial(menu), _menu(menu) {}

 protected:
  Routine Play() override {
    co_yield PlayTutorial::Play();
    if (_menu->MachineModel().FirstStepTutorialCount > 0) co_return;
    ClearPointers();
    ClearWords();
    ClearHighlights();
    co_yield 0.3s;
    Highlight(_menu->machine->node(), false);
    co_yield Guess(_menu->ControlGroup().higher->node(), "HILO.TUTORIAL_HIGHER_OR_SAME");
    co_yield 1s;
    // He may have been wrong.
    co_yield Until([this] { return _menu->IsPlayerAwaited() || !_menu->IsGameRunning(); });
    // The wait above also ends when the round does. Then there is no second guess to explain, and
    // the script finishes.
    if (_menu->IsPlayerAwaited()) {
      co_yield Guess(_menu->ControlGroup().lower->node(), "HILO.TUTORIAL_LOWER_OR_SAME");
    }
  }

 private:
  Routine Guess(Node& button, std::string_view key) {
    Highlight(button);
    Write(Localized(key), {.of = _menu->ControlGroup().takeButton->node()});
    PointAt(button, PointerArgs::On(button));
    co_yield Tapped(button);
    ClearPointers();
    ClearWords();
    // Only the button loses its highlight; the machine keeps its own for the next guess.
    ClearHighlight(button);
  }

  Ref<HiloMenu> _menu;
};

class HiloFirstStepTutorial : public TutorialOn<HiloMenu, TutorialType::FirstStepTutorial> {
 protected:
  Routine Play() override {
    const HiloGameControlGroup& panel = _menu->ControlGroup();
    const std::vector<Ref<Node>> guesses{panel.lower->node(), panel.higher->node()};
    Highlight(_menu->machine->node(), false);
    Highlight(guesses);
    // With a count of 3, the first guess gets FIRST_STEP and the other two NEXT_STEP.
    for (int guess = 0; guess < _menu->MachineModel().FirstStepTutorialCount; ++guess) {
      co_yield Until([this] { return _menu->IsPlayerAwaited(); });
      // Written after the wait, so that the text names the rank of the card open for this guess.
      Write(Localized(guess == 0 ? "HILO.FIRST_STEP" : "HILO.NEXT_STEP", _menu->machine->CurrentCardRank()),
            {.of = panel.takeButton->node()});
      PointAt(guesses, PointerArgs::On(*guesses.front()));
      co_yield AnyTapped(guesses);
      ClearPointers();
    }
  }
};

}  // namespace

void AddHiloTutorials(HiloMenu& menu) {
  Node& tutorials = TutorialsOf(menu);
  tutorials.Add<HiloPlayTutorial>(menu);
  tutorials.Add<HiloFirstStepTutorial>();
  tutorials.Add<CollectTutorial>(menu, menu.ControlGroup().takeButton->node());
}

}  // namespace gems
