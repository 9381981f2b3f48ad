/*
 * Switches the two side buttons and the number picker between waiting for a bet and a running
 * round. While idle, both sides are Active and the picker takes touches; during a round the chosen
 * side is Selected, the other is Inactive, and touches pass through all three. The multipliers are
 * set separately from these states.
 */
#include "games/tables/dice/DiceGameControlGroup.h"

#include "platform/data/Format.h"
#include "platform/tween/Tween.h"

namespace gems {

void DiceSideButton::ShowMultiplier(float multiplier) {
  for (const auto& text : multiplierTexts)
    text->SetText(multiplier > 0 ? Format("x{0:0.##}", multiplier) : "-");
  // This follows the odds alone, and blocksTouches the state alone: a side without a bet stays
  // locked even when SetState makes it Active.
  button->interactable = multiplier > 0;
}

void DiceSideButton::SetState(SideButtonState state) {
  states.Set(state);
  // Touches go through instead of being refused: a refusing button would look as if it were locked.
  group->blocksTouches = state == SideButtonState::Active;
  Tween::Fade(group, state == SideButtonState::Inactive ? 0.42f : 1, 0.2s);
}

void DiceGameControlGroup::SetSideButtonStatesIdle() {
  under->SetState(SideButtonState::Active);
  over->SetState(SideButtonState::Active);
  pickerGroup->blocksTouches = true;
}

void DiceGameControlGroup::SetSideButtonStatesPlaying(DiceSide side) {
  const bool isUnder = side == DiceSide::Under;
  under->SetState(isUnder ? SideButtonState::Selected : SideButtonState::Inactive);
  over->SetState(isUnder ? SideButtonState::Inactive : SideButtonState::Selected);
  pickerGroup->blocksTouches = false;
}

void DiceGameControlGroup::SetMultipliers(float forUnder, float forOver) {
  under->ShowMultiplier(forUnder);
  over->ShowMultiplier(forOver);
}

}  // namespace gems
