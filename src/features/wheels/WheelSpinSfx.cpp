/*
 * Plays the clicks of a turn and knocks the pin with each, frame by frame until the duration is
 * over or the token is cancelled. Without a clip it does nothing, and the pin stays still too.
 */
#include "features/wheels/WheelSpinSfx.h"

#include "platform/app/Clock.h"
#include "platform/base/Random.h"
#include "platform/sound/HeardAt.h"
#include "platform/tasks/Waits.h"
#include "platform/tween/Tween.h"
#include "services/feedback/FeedbackManager.h"

namespace gems {

Task<> WheelSpinSfx::PlayAsync(Seconds duration, CancellationToken token) {
  if (!click) co_return;
  Seconds elapsed = 0s, nextClickAt = 0s;
  while (elapsed < duration && !token.cancelled()) {
    if (elapsed >= nextClickAt) {
      FeedbackManager::Provider().Feed(
          click, {.volume = HeardAt(0.25f), .pitch = Random::Default().Between(minPitch, maxPitch)});
      const float slowness = Ease(Ease::OutSine)(elapsed / duration);
      // Grows from startInterval to endInterval, by default from 0.04 s to 0.3 s.
      const Seconds step = startInterval + (endInterval - startInterval) * slowness;
      // Counted from the planned time, not from the frame, so late frames don't add up.
      nextClickAt += step;
      // The new knock must start from the pin's rest position, not from the middle of the last
      // one.
      CompleteTweens(pin);
      Tween::PunchRotation(pin, -20, step, {.vibrato = 2, .elasticity = 0.5f});
    }
    co_await NextFrame(DestroyToken());
    elapsed += Clock::Get().DeltaTime();
  }
  CompleteTweens(pin);
}

}  // namespace gems
