/*
 * Answers each rub the mask reports with light, a noise and now and then a crumb. OnRubbed notes
 * the time, and MakeNoise repeats its sound as long as IsScratching finds that time recent enough.
 */
#include "games/specialty/scratch/ScratchTrace.h"

#include "platform/sound/HeardAt.h"
#include "platform/tasks/Waits.h"
#include "platform/tween/Tween.h"
#include "services/feedback/FeedbackManager.h"

namespace gems {

void ScratchTrace::OnCreate() { mask->onRubbed.Add(*this, &ScratchTrace::OnRubbed); }

bool ScratchTrace::IsScratching() const {
  return Clock::Get().ExactTime() < _rubbedAt + ExactSeconds(IdleThreshold);
}

void ScratchTrace::OnRubbed(Vec2 at) {
  constexpr double kBetweenCrumbs = 0.07;
  const double now = Clock::Get().ExactTime();
  _rubbedAt = now;
  node().SetWorldPosition(at / kUnitsPerWorld);
  // Rubs at 1.00, 1.03 and 1.08 seconds give crumbs at the first and the last.
  if (now >= _nextCrumbAt) {
    _nextCrumbAt = now + kBetweenCrumbs;
    crumbs->Emit(1, crumbs->node().PointFromWorld(at / kUnitsPerWorld));
  }
  // An earlier fade would go on darkening the light just turned up.
  KillTweens(light);
  light->color.a = 0.8f;
  Tween::Fade(light, 0, 0.3s).Delay(IdleThreshold);
  if (!_isHeard) MakeNoise().Forget();
}

Task<> ScratchTrace::MakeNoise() {
  _isHeard = true;
  // Asked only between two sounds; _isHeard keeps a second loop from starting meanwhile.
  while (IsScratching()) {
    FeedbackManager::Provider().Feed(scratchSound, {.volume = HeardAt(0.4f)});
    co_await Delay(scratchSound->length + offsetBetweenSoundCycles, DestroyToken());
  }
  _isHeard = false;
}

}  // namespace gems
