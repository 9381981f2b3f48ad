/*
 * Links the step game to the machine: DrawStep decides a blow by chance, and ShowStep lets the
 * machine play it and updates light, buttons and price.
 */
#include "games/board/forge/ForgeMenu.h"

#include "foundation/util/ListExtensions.h"
#include "platform/tasks/Waits.h"

namespace gems {

const RoadModel& ForgeMenu::Road() {
  return ListExtensions::AtNearest(MachineModel().Roads, SelectedBoardIndex());
}

void ForgeMenu::UpdateBoard() {
  MainMenuOf::UpdateBoard();
  // The machine is set up again, as another road or risk brings other multipliers.
  PrepareNextRound();
}

void ForgeMenu::ShowRoundState() {
  ControlGroup().ShowRound(IsPlayerAwaited(), IsRoundOpen() ? CurrentReward() : 0);
}

// The panel makes room for the anvil.
Task<> ForgeMenu::ShowStart() { co_await Delay(0.3s, DestroyToken()); }

BaseStepGameMenu::StepOutcome ForgeMenu::DrawStep(int) {
  const LaneModel& blow = machine->NextLane();
  // Asked before Strike raises the count: of 5 blows, the last is the one drawn after 4 successes.
  return {!blow.DrawDeath(), blow.Multiplier, machine->IsLastBlow()};
}

// The price goes with the sword.
Task<> ForgeMenu::ShowStep(int, StepOutcome outcome) {
  co_await machine->Strike(outcome.isPassed);
  if (!outcome.isPassed) light->Sink();
  ControlGroup().SetDecided(outcome.IsDecisive());
  ControlGroup().ShowRound(false, RewardOf(outcome));
  co_await machine->React(outcome.isPassed);
}

}  // namespace gems
