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
  // While others play they stay in sight, if he has seen them at all.
  void DimActions();
  void HideActions();
};

}  // namespace gems
