#include "games/specialty/scratch/ScratchPlayTutorial.h"

#include "foundation/events/SkillGameEvents.h"
#include "frame/controls/ControlPanel.h"
#include "shell/config/LocalizationUtils.h"

namespace gems {

Routine ScratchPlayTutorial::Play() {
  const Ref<ScratchMachine> machine = _menu->machine;
  Highlight(machine->node());
  Highlight(_menu->ControlGroup().playButton->node());
  Write(Localized("SCRATCH.TUTORIAL_PLAY"), {.of = ChoiceRow(_menu->ControlGroup())});
  co_yield Until([machine] { return machine->IsRunning; });
  // He has understood, and sees the first card in the light.
  ClearWords();
  ClearHighlights();
  LightScreen();
  // One that makes room for another bet doesn't count.
  co_yield Heard<ScratchCardCompletedEvent>(
      [](const ScratchCardCompletedEvent& card) { return card.ProgressedAny; });
}

}  // namespace gems
