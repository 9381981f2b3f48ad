#pragma once

#include "games/specialty/zanteo/LumbrixMainMenu.h"
#include "tutorial/core/TutorialScript.h"

namespace gems {

// Shows all runners, and that chips can lie on several of them.
class ChickenRaceBetTutorial : public TutorialOn<LumbrixMainMenu, TutorialType::ChickenRaceBet> {
 protected:
  Routine Play() override;
};

}  // namespace gems
