#pragma once

#include "frame/controls/GameControlGroup.h"
#include "platform/controls/Button.h"

namespace gems {

struct BlackjackChoices {
  bool canHit = false, canStand = false, canDoubleDown = false, canSplit = false;
};

// In a round, the place of the bet belongs to what the player can do with his hand.
class BlackjackGameControlGroup : public GameControlGroup {
 public:
  Ref<Button> hitButton, standButton, doubleDownButton, splitButton;
  Ref<CanvasGroup> actions;

  void ShowActions(const BlackjackChoices& choices);
  // For the moment in which his decision is carried out; they look as before.
  void LockActions() { actions->blocksTouches = false; }
  // While cards are dealt and others play, they are in sight but out of use.
  void DimActions();
  void HideActions();

 private:
  void Offer(const BlackjackChoices& choices);
};

}  // namespace gems
