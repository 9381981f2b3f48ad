#pragma once

#include "games/specialty/brennel/BrennelMenu.h"
#include "tutorial/core/TutorialScript.h"

namespace gems {

// The first shot is aimed, and can be watched in the light. Then it says that Play aims by itself.
class BrennelPlayTutorial : public TutorialOn<BrennelMenu, TutorialType::Play> {
 public:
  void Stop() override;

 protected:
  Routine Play() override;

 private:
  void EndBlinking();

  Tween _blinking;
};

}  // namespace gems
