#pragma once

#include "frame/controls/GameControlGroup.h"
#include "ui/theme/Lettering.h"

namespace gems {

// The panel of games in which each step is a decision: in a round the sheet is lower, and holds a button that
// takes what was reached and one that goes on. ControlPanel.h has StepButtons to build them.
class PollarnGameControlGroup : public GameControlGroup {
 public:
  Ref<Button> collectButton, goButton;
  Ref<AmountText> collectAmount;
  Ref<CanvasGroup> buttons;

  // Nothing to collect: 0. Buttons that don't listen for a moment keep their look.
  void ShowRound(bool isListening, int64_t amount);

 private:
  int64_t _amount = 0;  // shown last
};

}  // namespace gems
