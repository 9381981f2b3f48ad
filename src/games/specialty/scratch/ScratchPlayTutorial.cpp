#include "games/specialty/scratch/ScratchPlayTutorial.h"

#include "foundation/events/SkillGameEvents.h"
#include "shell/config/LocalizationUtils.h"

namespace gems {

Routine ScratchPlayTutorial::Play() {
  Highlight(_menu->machine->card->node());
  Highlight(_menu->ControlGroup().playButton->node());
  Write(LocalizationUtils::GetLocalizedString("SCRATCH.TUTORIAL_PLAY"), 440);
  // One that makes room for another bet doesn't count.
  co_yield Heard<ScratchCardCompletedEvent>([](const ScratchCardCompletedEvent& card) { return card.ProgressedAny; });
}

}  // namespace gems
