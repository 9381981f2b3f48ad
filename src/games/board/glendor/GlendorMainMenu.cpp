/*
 * Runs the rounds of a tower game. It draws the outcome of a floor from what the machine has next,
 * and turns the multiplier that the machine reports back into a reward on the controls. The
 * selected board picks the tower and the selected risk its lane, and both go to the machine
 * together, so that what is drawn belongs to the tower on the screen.
 */
#include "games/board/glendor/GlendorMainMenu.h"

#include "foundation/util/ListExtensions.h"
#include "frame/lobby/Experience.h"
#include "platform/tasks/Waits.h"
#include "shell/config/LocalizationUtils.h"
#include "ui/theme/Blocks.h"

namespace gems {

void GlendorMainMenu::OnCreate() {
  MainMenuOf::OnCreate();
  machine->onReached.Add(*this, [this](float multiplier) {
    // A miss arrives as 0 and counts as decided, just as the last floor does.
    ControlGroup().SetDecided(multiplier == 0 || machine->IsLastFloor());
    ControlGroup().ShowRound(false, RewardFor(multiplier));
    if (multiplier == 0) TellEnd(0);
  });
}

const RoadModel& GlendorMainMenu::Tower() {
  // The model's Validate refuses an empty list, which would leave nothing to refer to here.
  return ListExtensions::AtNearest(MachineModel().Towers, SelectedBoardIndex());
}

void GlendorMainMenu::UpdateBoard() {
  MainMenuOf::UpdateBoard();
  PrepareNextRound();
}

void GlendorMainMenu::PrepareNextRound() {
  machine->Setup(Tower(), SelectedRiskIndex(), MachineModel().GetSpeed(SelectedRiskIndex()));
}

// --- A round

// The panel makes room for the tower.
Task<> GlendorMainMenu::ShowStart() { co_await Delay(0.2s, DestroyToken()); }

BaseStepGameMenu::StepOutcome GlendorMainMenu::DrawStep(int) {
  // All three values are taken at the same height: with 9 floors standing on a tower of 10 steps,
  // 9 + 1 == 10 makes this one the last.
  const LaneModel& floor = machine->NextFloor();
  return {!floor.DrawDeath(), floor.Multiplier, machine->IsLastFloor()};
}

Task<> GlendorMainMenu::ShowTake() {
  TellEnd(CurrentReward());
  machine->Celebrate();
  co_await Delay(0.3s, DestroyToken());
}

// A tower brings as much experience again as a round does by itself.
void GlendorMainMenu::OnRoundEnded() { Experience::Progress(Configs()->PelmarExperience); }

void GlendorMainMenu::FinishLost(StepOutcome) {
  FinishAndGiveReward(CurrentReward(), LastMultiplier(), false);
}

Task<> GlendorMainMenu::ShowRescue(StepOutcome) {
  machine->Relight();
  co_return;
}

BaseStepGameMenu::SecondChance GlendorMainMenu::ChanceAfter(StepOutcome) {
  SecondChance chance{.multiplier = LastMultiplier()};
  chance.offer.IconTemplate = [](Node& icon) {
    const Place place = Place::Center({0, -20}, GlendorFloor::kSize * 1.9f);
    // The lit picture is added second, at the same place, so that it lies over the plain one.
    for (const char* picture : {"art/paths/floor-3", "art/paths/floor-3-lit"}) Picture(icon, place, picture);
  };
  chance.offer.Description = LocalizationUtils::GetStringReference("GLENDOR.FINISH.DESC_CONTINUE");
  return chance;
}

}  // namespace gems
