#pragma once

#include "games/specialty/scratch/ScratchMenu.h"
#include "tutorial/core/TutorialScript.h"

namespace gems {

// Shows the card until one was played; the cat shows how to rub it.
class ScratchPlayTutorial : public TutorialOn<ScratchMenu, TutorialType::Play> {
 protected:
  Routine Play() override;
};

}  // namespace gems
