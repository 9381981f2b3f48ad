/*
 * Leads a run from the menu's side: it draws the outcome of a lane, lets the machine play it, and
 * keeps buttons, multipliers and timer in step. DrawStep settles the outcome before ShowStep shows
 * it, so the boulders follow the draw and do not decide it. A step that leaves the run open is
 * then passed to the machine, and the next multipliers are read from its run. ShowRoundState ties
 * the lane timer to whether the player is awaited.
 */
#include "games/board/vestrel/VestrelMenu.h"

#include "foundation/events/AppEvents.h"
#include "foundation/util/ListExtensions.h"
#include "platform/tasks/Waits.h"
#include "ui/tutorials/ITutorialService.h"

namespace gems {

void VestrelMenu::OnCreate() {
  BaseMainMenuSegmented::OnCreate();
  machine->LaneSelectionTimedOut.Add(*this, &VestrelMenu::OnTimedOut);
  machine->onHit.Add(*this, &VestrelMenu::OnHit);
  Subscribe(&VestrelMenu::OnTutorialStarted);
}

// --- Between two runs

const TempleBoardModel& VestrelMenu::Board() {
  return ListExtensions::AtNearest(currentSegment().Boards, SelectedBoardIndex());
}

void VestrelMenu::UpdateBoard() {
  BaseMainMenuSegmented::UpdateBoard();
  machine->character = characters->SelectSuggested<VestrelCharacter>();
  machine->Setup(MachineModel(), ListExtensions::AtNearest(Board().ModelsByRisk, SelectedRiskIndex()));
  // Comes after Setup, because the targets are read from the machine's run.
  ShowLaneMultipliers();
}

void VestrelMenu::PrepareNextRound() {
  if (ProgressRemainingPlayCount()) return UpdateBoard();
  machine->ResetMachine();
  ShowLaneMultipliers();
}

void VestrelMenu::ShowLaneMultipliers() {
  for (int lane = 0; lane < TempleMachine::kLanes; ++lane) {
    ControlGroup().laneButtons[lane]->SetMultiplier(machine->run().TargetMultiplier(lane));
  }
  ControlGroup().ShowChosenLane({});
}

// --- A run

Task<> VestrelMenu::ShowStart() {
  machine->StartGame();
  co_return;
}

BaseStepGameMenu::StepOutcome VestrelMenu::DrawStep(int lane) {
  TempleRun& run = machine->run();
  // None of the three calls moves the step on, so all speak of the same one.
  return {run.DrawPass(lane), run.TargetMultiplier(lane), run.IsLastStep()};
}

Task<> VestrelMenu::ShowStep(int lane, StepOutcome outcome) {
  ControlGroup().ShowChosenLane(lane);
  co_await machine->Run(lane, outcome.isPassed);
  // When the step ends the run there is no next lane to offer, so multipliers and buttons stay as
  // they are.
  if (outcome.IsDecisive()) co_return;
  machine->Pass(outcome.multiplier);
  FillTakeButton(lane);
  machine->character->SetState(VestrelCharacter::CharacterState::Relieved);
  // Must follow Pass: with 1.5 now held, a lane that adds 0.4 shows 1.9.
  ShowLaneMultipliers();
}

void VestrelMenu::OnHit() {
  TellEnd(0);
  ControlGroup().ShowLost();
}

// What the lane has brought goes from its sign to where it can be taken.
void VestrelMenu::FillTakeButton(int lane) {
  // Not awaited, so the next choice need not wait for the gems.
  effectCreator
      ->PlayAttractBurstAsync({.from = machine->multiplierBoard->laneSigns[lane].light->WorldCenter(),
                               .attractor = ControlGroup().takeButton->node(),
                               .sprite = Sprite::Load("art/gem-s"),
                               .count = 3,
                               .interval = 60ms,
                               .mode = GemAttractMode::Arc})
      .Forget();
}

Task<> VestrelMenu::ShowTake() {
  TellEnd(CurrentReward());
  machine->Celebrate();
  co_await Delay(0.6s, DestroyToken());
}

// The player has so long to choose, and the time runs only while he can.
void VestrelMenu::ShowRoundState() {
  ControlGroup().ShowRound(IsPlayerAwaited(), IsRoundOpen() ? CurrentReward() : 0);
  IsPlayerAwaited() ? machine->StartLaneSelectionTimer() : machine->StopLaneSelectionTimer();
}

// --- The first steps are explained, for as long as that takes.

std::function<bool()> VestrelMenu::GetConditionFor(TutorialType tutorial) {
  if (tutorial != TutorialType::FirstStepTutorial) return BaseMainMenuSegmented::GetConditionFor(tutorial);
  // Steps count from 0, so a count of 2 covers the first two choices.
  return
      [this] { return IsPlayerAwaited() && machine->run().Step() < MachineModel().FirstStepTutorialCount; };
}

void VestrelMenu::OnTutorialStarted(const TutorialStartedEvent& tutorial) {
  // The timer starts again at the next ShowRoundState that finds the player awaited.
  if (tutorial.Tutorial->TutorialType() == TutorialType::FirstStepTutorial) machine->StopLaneSelectionTimer();
}

}  // namespace gems
