#pragma once

#include "games/specialty/scratch/ScratchMenu.h"
#include "tutorial/core/TutorialScript.h"

namespace gems {

// Shows the card until one was played; the cat shows how to rub it.
class ScratchPlayTutorial : public TutorialScript {
 public:
  explicit ScratchPlayTutorial(ScratchMenu& menu) : _menu(menu) {}
  gems::TutorialType TutorialType() const override { return TutorialType::Play; }

 protected:
  Routine Play() override;

 private:
  Ref<ScratchMenu> _menu;
};

}  // namespace gems
