#pragma once

#include <cstdint>

#include "platform/base/Current.h"
#include "platform/base/Time.h"

namespace gems {

// The only place that knows what time it is. The app's loop moves it on once a frame; tests and the player's
// seat do that by hand, so everything that waits can be played in no time.
class Clock : public Current<Clock> {
 public:
  explicit Clock(int64_t utcNowMs) : _utcMs(static_cast<double>(utcNowMs)) {}

  // Game time: stands still while the app is paused or `timeScale` is 0.
  float Time() const { return static_cast<float>(_game); }
  Seconds DeltaTime() const { return Seconds(_gameDelta); }
  // Like game time, but not slowed down by `timeScale`.
  float UnscaledTime() const { return static_cast<float>(_unscaled); }
  Seconds UnscaledDeltaTime() const { return Seconds(_unscaledDelta); }
  int64_t UtcNowMs() const { return static_cast<int64_t>(_utcMs); }

  // A float of seconds loses the milliseconds after some hours; waits and tweens add up in these.
  double ExactTime() const { return _game; }
  double ExactUnscaledTime() const { return _unscaled; }
  // Goes on whatever happens, also while the phone shows another app.
  double ExactRealtime() const { return _real; }

  // Counts the frames; what waits for the next one compares it.
  int64_t frame() const { return _frame; }

  float timeScale = 1;

  // One frame of the running app. A frame that hangs is not made up for in one leap.
  void Advance(double realSeconds);
  // Time that passes while the app is paused or in the background.
  void AdvanceAway(double realSeconds);
  // The device's own clock was read: it may have been set by the user.
  void SetUtc(int64_t utcNowMs) { _utcMs = static_cast<double>(utcNowMs); }

 private:
  static constexpr double kLongestFrame = 1.0 / 3;

  double _game = 0, _unscaled = 0, _real = 0, _utcMs;
  double _gameDelta = 0, _unscaledDelta = 0;
  int64_t _frame = 0;
};

}  // namespace gems
