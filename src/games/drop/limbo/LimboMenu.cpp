/*
 * Runs the rounds of Limbo and keeps counter, ring, sparks and ball in step. Play starts
 * PlayAsync, which settles result and reward first, has PlayRound show them, then pays out and
 * brings the ball back. While the counter runs, each of its updates comes back through
 * OnMultiplierUpdated and moves the other parts. A change of board or risk reconfigures both the
 * target row and the machine.
 */
#include "games/drop/limbo/LimboMenu.h"

#include "foundation/util/ListExtensions.h"
#include "platform/data/Format.h"
#include "platform/tasks/Waits.h"
#include "ui/effects/GemFlight.h"

namespace gems {
namespace {

// Shorter ones are over before anybody has seen them.
constexpr Seconds kMinAnimationDuration = 0.05s;

}  // namespace

const LimboRiskModel& LimboMenu::Risk() {
  return ListExtensions::AtNearest(currentSegment().ModelsByRisk, SelectedRiskIndex());
}

void LimboMenu::OnCreate() {
  BaseMainMenuSegmented::OnCreate();
  multiplierController->onMultiplierUpdated.Add(*this, &LimboMenu::OnMultiplierUpdated);
  for (const auto& group : controlGroups) {
    // The cast holds because this menu is instantiated with LimboGameControlGroup as its type of
    // group.
    static_cast<LimboGameControlGroup&>(*group).targetSelectionController->onTargetChanged.Add(
        *this, &LimboMenu::OnTargetChanged);
  }
}

void LimboMenu::OnMultiplierUpdated(float multiplier) {
  machine->UpdateVisualsByMultiplier(multiplier, _result);
  const Node& ball = *machine->ball;
  // The ring is given the upper edge of the ball, half a height above its middle.
  ring->Follow(multiplier, ball.anchoredPosition().y + ball.Height() / 2);
  // From 60 at 0 over 150 at 1 to 960 at 10, where it stops growing.
  sparks->speed = 60 + 90 * std::min(multiplier, 10.0f);
}

void LimboMenu::OnAfterShow(const MenuParam& param) {
  BaseMainMenuSegmented::OnAfterShow(param);
  multiplierController->PrepareRound();
}

void LimboMenu::UpdateBoard() {
  BaseMainMenuSegmented::UpdateBoard();
  ChangeBoardIndex();
}

void LimboMenu::ChangeBoardIndex() {
  const LimboBoardModel& board = Risk().Boards.at(SelectedBoardIndex());
  // The row and the machine must get the same board, or the player would pick targets that do not
  // belong to the odds.
  ControlGroup().targetSelectionController->Configure(board.TargetMultiplier, board.RangeSteps);
  machine->Setup(MachineModel(), currentSegment(), SelectedRiskIndex(), SelectedBoardIndex());
}

bool LimboMenu::Play(bool isRewarded) {
  // The base class may refuse the round; nothing has been drawn by then.
  if (!BaseMainMenuSegmented::Play(isRewarded)) return false;
  PlayAsync().Forget();
  return true;
}

Task<> LimboMenu::PlayAsync() {
  // Read once, so the target that is judged is also the one that is paid.
  const float target = ControlGroup().targetSelectionController->CurrentTarget();
  const LimboResult result = machine->Spin(target);
  // With a bet of 100 and a target of 2.5 a win pays 250, even if the result was 7.
  const int64_t reward = result.IsWin ? Reward(CurrentBet(), target) : 0;
  KeepReward(reward);

  // The show only presents what is already settled, so its failure must not keep the payout below
  // from happening.
  co_await EvenIfItFails(PlayRound(result, reward));
  FinishAndGiveReward(reward, result.IsWin ? target : result.GeneratedMultiplier, result.IsWin);
  sparks->speed = 60;
  co_await machine->PlayExitAndReturnToIdleAsync();
  ring->Return();
  // Comes after the exit, because UpdateBoard sets the machine up again and would make it ready
  // with the ball still away.
  if (ProgressRemainingPlayCount()) UpdateBoard();
}

Task<> LimboMenu::PlayRound(LimboResult result, int64_t reward) {
  // Set before the counter starts, since OnMultiplierUpdated measures the ball's progress against
  // it.
  const float multiplier = _result = result.GeneratedMultiplier;
  machine->ResetRoundVisuals();
  // Held rather than awaited, so that the ball goes up while the counter runs; it is joined below.
  Task<> launch = machine->PlayLaunchAsync();

  // MultiplierSpeed is used as a length in seconds: a larger value makes the count slower.
  const Seconds duration = std::max(Seconds(MachineModel().MultiplierSpeed), kMinAnimationDuration);
  multiplierController->Evaluate(multiplier, duration, multiplierEaseCurve, ring->Target());
  co_await Delay(duration + multiplierCompletionDelay, DestroyToken());
  co_await launch;

  multiplierController->ShowResultColor(result.IsWin);
  lastWins->Add(Format("x{0:0.##}", multiplier), result.IsWin);
  TellEnd(reward);
  if (!result.IsWin) {
    ring->GoOut();
    sparks->Sink();
    co_return;
  }
  Tween::PunchScale(multiplierController->node(), 0.12f, 0.4s);
  co_await GatherGems(machine->BallPosition(), *prize, 8, 40ms);
}

}  // namespace gems
