/*
 * Plays a round at the anvil: Setup lays out the road, Strike and then React show each blow, and
 * Sell shows the sale. _blows counts the blows that succeeded and so picks the next lane; whether
 * a blow succeeds is decided by the caller.
 */
#include "games/board/forge/ForgeMachine.h"

#include "platform/tasks/Waits.h"
#include "services/feedback/FeedbackManager.h"

namespace gems {
namespace {

constexpr Seconds kReaction = 800ms;
constexpr Playback kHeard{.volume = 0.55f};

}  // namespace

void ForgeMachine::OnEnable() {
  FeedbackManager::Provider().Feed(fireLoopSound, {.volume = 0.1f, .loop = true});
}
void ForgeMachine::OnDisable() { FeedbackManager::Provider().Stop(fireLoopSound); }

void ForgeMachine::Setup(const RoadModel& road, int risk) {
  // Only the address is kept, so the road must outlive its use here.
  _road = &road;
  _risk = risk;
  _blows = 0;
  std::vector<float> multipliers;
  for (int step = 0; step < road.StepCount(); ++step)
    multipliers.push_back(road.LaneAt(step, risk).Multiplier);
  multiplierDisplay->Setup(multipliers);
  sword->Renew(risk);
  smith->Rest();
  SetReadyToUse(true);
}

// Sound and the hotter blade come in the frame in which the hammer hits.
Task<> ForgeMachine::Strike(bool isSuccess) {
  smith->Swing();
  co_await Delay(Smith::kImpact, DestroyToken());
  FeedbackManager::Provider().Feed(hitSound, kHeard).Feed(HapticPreset::HeavyImpact);
  // Finishes an earlier shake, so that the new one starts from the resting place and the scene
  // does not drift.
  CompleteTweens(node());
  Tween::PunchPosition(node(), {0, isSuccess ? -12.0f : -24.0f}, 0.25s, {.vibrato = 4});
  if (isSuccess) {
    sword->Heat(++_blows);
    multiplierDisplay->Progress();
  } else {
    sword->Break();
    multiplierDisplay->Lose();
  }
}

Task<> ForgeMachine::React(bool isSuccess) {
  const CancellationToken token = DestroyToken();
  // Strike has used up kImpact of the swing; this waits for the rest.
  co_await Delay(Smith::kSwing - Smith::kImpact, token);
  if (isSuccess && _blows == _road->StepCount()) co_return;  // it is sold
  FeedbackManager::Provider().Feed(isSuccess ? successSound : failSound, kHeard);
  if (isSuccess) co_return smith->Nod();  // the next blow needn't wait for that
  smith->Despair();
  co_await Delay(kReaction, token);
}

Task<> ForgeMachine::Sell() {
  smith->Cheer();
  sword->Rise();
  co_await Delay(kReaction, DestroyToken());
}

}  // namespace gems
