/*
 * Hands the board's top multiplier to the machine and plays a round in order: the climb, the end
 * of the round, the reset, even after a failed climb.
 */
#include "games/drop/skarro/SkarroMainMenu.h"

namespace gems {

void SkarroMainMenu::UpdateBoard() {
  ClimbMenu::UpdateBoard();
  machine->Setup(Board().MaxMultiplier);
}

Task<> SkarroMainMenu::PlayRound() {
  ControlGroup().UpdatePlayButton(VontraGameControlGroup::ButtonState::Payout);
  co_await EvenIfItFails(machine->Rise(DrawClimb()));
  co_await EndRound();
  machine->ResetRound();
}

}  // namespace gems
