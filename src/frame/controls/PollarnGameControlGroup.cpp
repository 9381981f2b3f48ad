/*
 * Shows what a round of steps has reached so far, and animates the amount only when it differs
 * from the one shown last.
 */
#include "frame/controls/PollarnGameControlGroup.h"

#include "ui/theme/Buttons.h"

namespace gems {

void PollarnGameControlGroup::ShowRound(bool isListening, int64_t amount) {
  buttons->blocksTouches = isListening;
  collectButton->interactable = amount > 0;
  if (amount == _amount) return;
  collectAmount->node().SetActive(amount > 0);
  if (_amount == 0)
    Tween::Fade(collectAmount->node().GetOrAdd<CanvasGroup>(), 1, Pace::Swap, Ease::InQuad).From(0);
  // Its word makes room.
  Tween::MoveY(LookOf(*collectButton).label->node().parent(), amount > 0 ? 27 : 0, Pace::Swap);
  // Ends a count still under way towards the old amount. From 50 to 80 the new one starts at 50,
  // wherever the figure stood.
  KillTweens(collectAmount);
  if (amount > 0) Tween::Count(collectAmount, _amount, amount, 0.3s, Ease::OutSine);
  _amount = amount;
}

}  // namespace gems
