/*
 * Draws the result of a Limbo round and animates the ball. Setup picks the board and its
 * distribution, and Spin draws from them, so Setup has to come first. A round then goes through
 * ResetRoundVisuals, PlayLaunchAsync, repeated calls of UpdateVisualsByMultiplier and
 * PlayExitAndReturnToIdleAsync. _state lets the counter move the ball only while it hovers, and
 * readiness is withdrawn by Spin and given back at the end of the exit.
 */
#include "games/drop/limbo/LimboMachine.h"

#include <algorithm>
#include <cmath>

#include "foundation/util/ListExtensions.h"
#include "platform/base/Random.h"
#include "platform/data/Format.h"
#include "platform/tasks/Waits.h"
#include "platform/tween/Tween.h"

namespace gems {

void LimboMachine::OnCreate() {
  _ballStart = ball->LocalPosition();
  _springStart = spring->LocalPosition();
  _environmentStart = environment->LocalPosition();
}

void LimboMachine::Setup(const LimboModel& model, const LimboSegmentModel& segment, int riskIndex,
                         int boardIndex) {
  SetReadyToUse(false);
  // Keeps a pointer into the segment, which therefore has to outlive its use here. Indices beyond
  // the lists fall back to the nearest entry.
  _board = &ListExtensions::AtNearest(ListExtensions::AtNearest(segment.ModelsByRisk, riskIndex).Boards,
                                      boardIndex);
  std::vector<float> weights;
  for (const LimboData& band : _board->LimboData) weights.push_back(band.WinProbability);
  // The key names segment, risk, board and target, such as l_s0_r1_b2_t1.5, so boards with
  // different chances do not share a cached sequence.
  _distribution = DistributorCreation::CreateCachedRandomDistribution(
      weights, model.DistributionSampleCount,
      Format("l_s{0}_r{1}_b{2}_t{3:0.##}", segment.MinPlayCount, riskIndex, boardIndex,
             _board->TargetMultiplier),
      1);
  SetReadyToUse(true);
}

LimboResult LimboMachine::Spin(float selectedTargetMultiplier) {
  SetReadyToUse(false);
  // The weights were added in the order of the bands, so the drawn value is the index of a band.
  const LimboData& band = _board->LimboData.at(_distribution->GetValue());
  const double drawn = Random::Default().Between(band.MinMultiplier, band.MaxMultiplier);
  // Rounded before it is compared, so the number shown is the number judged: 1.996 becomes 2 and
  // wins a target of 2. Targets are rounded in the same way, so meeting one exactly works.
  const auto result = static_cast<float>(std::nearbyint(drawn * 100) / 100);
  return {.GeneratedMultiplier = result, .IsWin = result >= selectedTargetMultiplier};
}

void LimboMachine::StopAnimations() {
  for (const auto& part : {ball, spring, environment}) KillTweens(part);
}

void LimboMachine::ResetRoundVisuals() {
  // Running tweens go first, or they would overwrite the positions set below.
  StopAnimations();
  ball->SetLocalPosition(_ballStart);
  spring->SetLocalPosition(_springStart);
  environment->SetLocalPosition(_environmentStart);
  ball->SetActive(true);
  _state = VisualState::Idle;
}

Task<> LimboMachine::PlayLaunchAsync() {
  const CancellationToken token = DestroyToken();
  StopAnimations();
  _state = VisualState::Launching;
  Tween::MoveLocalY(spring, _springStart.y + springPushHeight, springPushDuration, Ease::OutSine);
  Tween::MoveLocalY(ball, _ballStart.y + ballLaunchHeight, ballLaunchDuration, Ease::OutSine);
  // The environment starts to sink only once the spring is fully up.
  co_await Delay(springPushDuration, token);
  Tween::MoveLocalY(environment, _environmentStart.y - environmentDropY, environmentDropDuration,
                    Ease::InSine);
  // The rest of the ball's climb, 0.17 s by default. This expects the launch to last at least as
  // long as the push.
  co_await Delay(ballLaunchDuration - springPushDuration, token);
  // Hovering starts from where the ball really is, so it does not jump.
  _airborneAt = ball->LocalPosition();
  _airborneSince = Clock::Get().Time();
  _state = VisualState::InAir;
}

void LimboMachine::UpdateVisualsByMultiplier(float currentMultiplier, float finalMultiplier) {
  // The counter already runs during the launch, when a tween still owns the ball. A result of 0
  // would also divide by zero below.
  if (_state != VisualState::InAir || finalMultiplier <= 0) return;
  const float time = Clock::Get().Time() - _airborneSince;
  // At 2 on the way to 8 the progress is 0.25, which lifts the ball by a quarter of
  // minFlightHeight.
  const float progress = Clamp01(currentMultiplier / finalMultiplier);
  ball->SetLocalPosition(_airborneAt +
                         Vec2{swayAmount.x * std::sin(time * swaySpeed.x),
                              progress * minFlightHeight + swayAmount.y * std::sin(time * swaySpeed.y)});
}

Task<> LimboMachine::PlayExitAndReturnToIdleAsync() {
  const CancellationToken token = DestroyToken();
  StopAnimations();
  _state = VisualState::Exiting;
  co_await Tween::MoveLocalY(ball, ball->LocalPosition().y + ballExitHeight, ballExitDuration, Ease::InSine)
      .Await(token);
  // Hidden before it is put back, so the jump to the start is not seen.
  ball->SetActive(false);
  co_await Delay(resetDelayAfterExit, token);
  ball->SetLocalPosition(_ballStart);
  spring->SetLocalPosition(_springStart);
  co_await Tween::MoveLocalY(environment, _environmentStart.y, environmentResetDuration, Ease::OutCubic)
      .Await(token);
  ball->SetActive(true);
  _state = VisualState::Idle;
  // Reached only if no wait was cancelled; from here the next round may start.
  SetReadyToUse(true);
}

}  // namespace gems
