/*
 * Ties the round of a step game to the road. A tap on the next lane asks for a step; DrawStep
 * decides it from that lane, and ShowStep lets the machine play it and then prepares the next
 * lane, crosses the finish or shows the loss. After a hit the retry strategy of the model decides
 * what is offered and what ShowRescue does. The machine alone keeps the hen's place, so the step
 * numbers passed in are ignored.
 */
#include "games/board/pollarn/PollarnMainMenu.h"

#include <algorithm>

#include "foundation/events/BoardGameEvents.h"
#include "foundation/util/ListExtensions.h"
#include "platform/tasks/Waits.h"
#include "shell/config/LocalizationUtils.h"

namespace gems {

void PollarnMainMenu::OnCreate() {
  MainMenuOf::OnCreate();
  machine->onMoveRequested.Add(*this, &PollarnMainMenu::OnMoveButtonClick);
}

// --- Between two rounds

const RoadModel& PollarnMainMenu::Road() {
  return ListExtensions::AtNearest(MachineModel().Roads, SelectedBoardIndex());
}

void PollarnMainMenu::UpdateBoard() {
  MainMenuOf::UpdateBoard();
  machine->Setup({.model = Road(),
                  .risk = SelectedRiskIndex(),
                  .scrollInterval = Seconds(MachineModel().ScrollIntervalSeconds),
                  .tutorialMinLane = MachineModel().IronHayTutorialMinLane},
                 characters->SelectSuggested<PollarnCharacter>());
}

void PollarnMainMenu::PrepareNextRound() {
  machineRectStater->SetState(0);
  machine->Restart();
}

// --- A round

Task<> PollarnMainMenu::ShowStart() {
  machineRectStater->SetState(1);
  co_await Delay(machineRectStater->animationDuration, DestroyToken());
}

// DrawDeath draws anew each time, so it is asked once and the outcome is carried on from here. The
// machine must still be on the lane before.
BaseStepGameMenu::StepOutcome PollarnMainMenu::DrawStep(int) {
  const PollarnLane& lane = machine->NextLane();
  return {!lane.DrawDeath(), lane.Multiplier(), machine->IsLastLaneNext()};
}

Task<> PollarnMainMenu::ShowStep(int, StepOutcome outcome) {
  co_await machine->Move(outcome.isPassed);
  // Comes after Move, which has raised the lane index that the event carries.
  ReportJump(outcome.isPassed);
  // Neither lost nor at the last lane: the round goes on, and hay may be offered on the next one.
  if (!outcome.IsDecisive()) co_return machine->PrepareNextLane();
  ControlGroup().SetDecided(true);
  ControlGroup().ShowRound(false, RewardOf(outcome));
  if (outcome.isPassed) co_return co_await machine->CrossFinish();
  lostStake->node().SetWorldPosition(machine->ChickenPosition());
  TellEnd(0);
  co_await Delay(1s, DestroyToken());
}

void PollarnMainMenu::ReportJump(bool isSuccessful) {
  Raise(ChickenJumpEvent{.CurrentLaneIndex = machine->CurrentLaneIndex(),
                         .TotalLaneCount = machine->TotalLaneCount(),
                         .IsSuccessful = isSuccessful});
}

Task<> PollarnMainMenu::ShowTake() {
  // After the last lane there is no next one, and NextLane would throw.
  const bool isHome = machine->CurrentLaneIndex() + 1 == machine->TotalLaneCount();
  if (!isHome) machine->NextLane().EndOffer();
  // May scroll the road back to her, so her position is read only afterwards.
  co_await machine->HoldRoad();
  TellEnd(CurrentReward());
  wonGems->ShowAt(machine->ChickenPosition());
  co_await machine->Celebrate();
}

void PollarnMainMenu::FinishLost(StepOutcome fatal) {
  Raise(ChickenRestartEvent{});
  FinishAndGiveReward(0, fatal.multiplier, false);
}

std::function<bool()> PollarnMainMenu::GetConditionFor(TutorialType tutorial) {
  if (tutorial != TutorialType::PollarnIronHay) return MainMenuOf::GetConditionFor(tutorial);
  return [this] { return IsPlayerAwaited() && machine->GetIronHayLaneForTutorial(); };
}

// --- A second chance

float PollarnMainMenu::FinishMenuShowChance() const {
  // Starting over gives a video nothing to do, so the chance is zero whatever the model says.
  const bool isOffered = MachineModel().RetryStrategy != RetryStrategy::RestartFromBeginning;
  return isOffered ? MachineModel().FinishShowChance : 0;
}

BaseStepGameMenu::SecondChance PollarnMainMenu::ChanceAfter(StepOutcome fatal) {
  const RetryStrategy strategy = MachineModel().RetryStrategy;
  const bool isCollected = strategy == RetryStrategy::CollectReward;
  const bool goesBack = strategy == RetryStrategy::RespawnSameState;
  // Passed a lane at x1.2 and hit on one at x1.5: going back keeps 1.2, the other strategies count
  // 1.5. Going back never counts less than 1, which is the bet itself. The round ends when the
  // reward is collected, or when the lane was the last and she doesn't go back to before it.
  SecondChance chance{.multiplier = goesBack ? std::max(LastMultiplier(), 1.0f) : fatal.multiplier,
                      .endsRound = isCollected || (fatal.isLast && !goesBack)};
  const int64_t saved = chance.multiplier > 0 ? RewardFor(chance.multiplier) : CurrentBet();
  chance.offer.IconTemplate = characters->ActiveCharacter()->Data.FinishTemplate;
  chance.offer.Description = LocalizationUtils::GetStringReference(
      isCollected ? "POLLARN.FINISH.DESC_COLLECT" : "POLLARN.FINISH.DESC_RESPAWN",
      LocalizationUtils::Gems(saved));
  return chance;
}

// Going back is no jump and reports none. Standing up where she was hit makes the lane a passed
// one: unless the reward is simply collected, the jump is reported as a success, and from the last
// lane she goes on to the finish.
Task<> PollarnMainMenu::ShowRescue(StepOutcome fatal) {
  Raise(ChickenRespawnEvent{});
  const RetryStrategy strategy = MachineModel().RetryStrategy;
  if (strategy == RetryStrategy::RespawnSameState) co_return co_await machine->GoBack();
  machine->StandUp();
  if (strategy == RetryStrategy::CollectReward) co_return;
  ReportJump(true);
  if (fatal.isLast) co_await machine->CrossFinish();
}

}  // namespace gems
