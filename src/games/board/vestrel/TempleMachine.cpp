/*
 * Moves the hen between three lanes and sends boulders to two of them at each step. Setup keeps
 * the models and resets; StartGame sets the scene moving; then Run plays a step whose outcome the
 * caller has already decided, and Pass records a win. Lanes are 0 to 2 here, but the character
 * counts from the middle, -1 to 1.
 */
#include "games/board/vestrel/TempleMachine.h"

#include <cmath>

#include "platform/base/Random.h"
#include "platform/tasks/Waits.h"

namespace gems {
namespace {

using State = VestrelCharacter::CharacterState;
constexpr Seconds kChange = 0.2s, kGemsLeave = 0.45s;
constexpr int kLastSeconds = 5;  // from then on they are shown

}  // namespace

void TempleMachine::Setup(const VestrelModel& model, const TempleRiskModel& risk) {
  // Only the addresses are kept, so both models must outlive their use here; ResetMachine and the
  // timer read them later.
  _model = &model;
  _risk = &risk;
  ResetMachine();
}

void TempleMachine::ResetMachine() {
  SetReadyToUse(false);
  StopLaneSelectionTimer();
  path->Scroll(false);
  path->Light(kMiddle);
  propSpawner->PauseSpawning();
  obstacleSpawner->ClearObstacles();
  character->SetState(State::Idle);
  character->MoveToLane(0, 0s);
  _lane = kMiddle;
  // Must come before ShowSigns, which asks the run for the multipliers.
  _run.Start(*_model, *_risk);
  Tween::Fade(templeLight, 0, 0.2s);
  multiplierBoard->Hide();
  ShowSigns();
  SetReadyToUse(true);
}

void TempleMachine::StartGame() {
  character->SetState(State::Run);
  path->Scroll(true);
  propSpawner->StartSpawning();
  multiplierBoard->Show();
}

void TempleMachine::ShowSigns() {
  multiplierBoard->SelectLaneSign({});
  for (int lane = 0; lane < kLanes; ++lane)
    multiplierBoard->SetLaneMultiplierText(lane, _run.TargetMultiplier(lane));
}

// --- A step

Task<> TempleMachine::Run(int lane, bool isPassed) {
  SelectLane(lane);
  // Waits as long as the move takes, so she is in her lane before the boulders are chosen.
  co_await Delay(kChange, DestroyToken());
  co_await obstacleSpawner->PlayAsync(DecideRockLaneIndexes(isPassed), lane, [this] { StopAtBoulder(); });
}

void TempleMachine::StopAtBoulder() {
  character->SetState(State::Lose);
  path->Scroll(false);
  path->Light({});
  propSpawner->PauseSpawning();
  multiplierBoard->SelectLaneSign({});
  Tween::PunchPosition(node(), {0, -26}, 0.35s, {.vibrato = 4});
  onHit();
}

void TempleMachine::SelectLane(int lane) {
  // Signs still due from the last Pass are shown now; coming later, ShowSigns would clear the sign
  // selected below.
  _nextSigns.Complete();
  if (lane != _lane) character->SetState(lane > _lane ? State::JumpRight : State::JumpLeft);
  character->MoveToLane(lane - kMiddle, kChange);
  _lane = lane;
  path->Light(lane);
  multiplierBoard->SelectLaneSign(lane);
}

// All but hers, or hers and one of the others.
std::vector<int> TempleMachine::DecideRockLaneIndexes(bool isPassed) const {
  std::vector<int> others;
  for (int lane = 0; lane < kLanes; ++lane) {
    if (lane != _lane) others.push_back(lane);
  }
  // Two boulders come either way: in lane 1 a pass gives 0 and 2, a loss gives 1 and either 0 or
  // 2.
  return isPassed ? others : std::vector{_lane, others[Random::Default().Whole(0, 2)]};
}

void TempleMachine::Pass(float multiplier) {
  _run.Pass(multiplier);
  // The run has already moved on, but the signs follow 0.45 s later and then show its next
  // multipliers.
  _nextSigns = Tween::After(kGemsLeave, {*this, &TempleMachine::ShowSigns});
}

void TempleMachine::Celebrate() {
  character->SetState(State::Happy);
  Tween::Fade(templeLight, 1, 0.2s);
}

// --- Time to think

void TempleMachine::StartLaneSelectionTimer() {
  _timer.Stop();
  _timer.Start(static_cast<double>(_model->LaneSelectionDurationMs));
}

void TempleMachine::StopLaneSelectionTimer() {
  _timer.Stop();
  laneSelectionCountdownView->Hide();
}

void TempleMachine::OnTimerTick() {
  // Rounds up, so 4.2 s left shows 5, while 5.3 s counts as 6 and shows nothing yet.
  const int left = static_cast<int>(std::ceil(_timer.CurrentTimeBySecond()));
  if (left > 0 && left <= kLastSeconds) laneSelectionCountdownView->Show(left);
}

void TempleMachine::OnTimeOver() {
  laneSelectionCountdownView->Hide();
  LaneSelectionTimedOut();
}

}  // namespace gems
