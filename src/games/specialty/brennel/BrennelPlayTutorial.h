#pragma once

#include "games/specialty/brennel/BrennelMenu.h"
#include "tutorial/core/TutorialScript.h"

namespace gems {

// The first shot is aimed, and can be watched in the light. Then it says that Play aims by itself.
class BrennelPlayTutorial : public TutorialScript {
 public:
  explicit BrennelPlayTutorial(BrennelMenu& menu) : _menu(menu) {}
  gems::TutorialType TutorialType() const override { return TutorialType::Play; }

  void Stop() override;

 protected:
  Routine Play() override;

 private:
  void EndBlinking();

  Ref<BrennelMenu> _menu;
  Tween _blinking;
};

}  // namespace gems
