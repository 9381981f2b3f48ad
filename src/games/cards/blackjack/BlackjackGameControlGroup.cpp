/*
 * Shows, dims and hides the buttons for a player's turn. Whether they can be touched is set on the
 * group as a whole, apart from what each button offers, so they can be locked without changing
 * their look.
 */
#include "games/cards/blackjack/BlackjackGameControlGroup.h"

#include "platform/tween/Tween.h"
#include "ui/theme/Buttons.h"
#include "ui/theme/Theme.h"

namespace gems {

void BlackjackGameControlGroup::ShowActions(const BlackjackChoices& choices) {
  Offer(choices);
  actions->blocksTouches = true;
  Tween::Fade(actions, 1, Pace::Enter);
}

void BlackjackGameControlGroup::Offer(const BlackjackChoices& choices) {
  hitButton->interactable = choices.canHit;
  standButton->interactable = choices.canStand;
  doubleDownButton->interactable = choices.canDoubleDown;
  // A turn is often over before the usual wait.
  if (!choices.canDoubleDown) LookOf(*doubleDownButton).ShowState(ControlState::Disabled, true);
  splitButton->node().SetActive(choices.canSplit);
  if (actions->alpha == 0) Tween::MoveY(actions->node(), 0, Pace::Enter, Ease::OutCubic).From(-24);
}

void BlackjackGameControlGroup::DimActions() {
  LockActions();
  // Coming from hidden, the usual three are offered so that they don't look disabled; touches are
  // blocked all the same. If already in sight, they keep the last choices.
  if (actions->alpha == 0) Offer({.canHit = true, .canStand = true, .canDoubleDown = true});
  Tween::Fade(actions, 0.4f, Pace::Enter);
}

void BlackjackGameControlGroup::HideActions() {
  LockActions();
  Tween::Fade(actions, 0, Pace::Leave);
}

}  // namespace gems
