/*
 * Moves the counters on; a hung frame adds all its time to real time but at most a third of a
 * second to unscaled time.
 */
#include "platform/app/Clock.h"

#include <algorithm>

namespace gems {

void Clock::Advance(double realSeconds) {
  // Comes first because it zeroes both deltas, which are then set for this frame.
  AdvanceAway(realSeconds);
  ++_frame;
  _unscaledDelta = std::min(realSeconds, kLongestFrame);
  _gameDelta = _unscaledDelta * timeScale;
  _unscaled += _unscaledDelta;
  _game += _gameDelta;
}

void Clock::AdvanceAway(double realSeconds) {
  _real += realSeconds;
  _utcMs += realSeconds * 1000;
  _gameDelta = _unscaledDelta = 0;
}

}  // namespace gems
