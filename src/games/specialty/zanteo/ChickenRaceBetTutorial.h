#pragma once

#include "games/specialty/zanteo/LumbrixMainMenu.h"
#include "tutorial/core/TutorialScript.h"

namespace gems {

// Shows all runners, and that chips can lie on several of them.
class ChickenRaceBetTutorial : public TutorialScript {
 public:
  explicit ChickenRaceBetTutorial(LumbrixMainMenu& menu) : _menu(menu) {}
  gems::TutorialType TutorialType() const override { return TutorialType::ChickenRaceBet; }

 protected:
  Routine Play() override;

 private:
  Ref<LumbrixMainMenu> _menu;
};

}  // namespace gems
