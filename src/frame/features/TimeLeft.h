#pragma once

#include <cstdint>

#include "platform/app/Clock.h"

namespace gems {

// How long something that was bought for a while still lasts, in game time. Its owner lets it pass in each of
// its updates; while the owner's screen is hidden nothing is lost.
class TimeLeft {
 public:
  void Start(int64_t durationMs) { _whole = _left = std::chrono::milliseconds(durationMs); }
  void Stop() { _left = 0s; }
  bool IsRunning() const { return _left > 0s; }
  // From 1 to 0.
  float Share() const { return IsRunning() ? _left / _whole : 0; }

  // True once, when it is over.
  bool Pass() {
    if (!IsRunning()) return false;
    _left -= Clock::Get().DeltaTime();
    return !IsRunning();
  }

 private:
  Seconds _whole{0}, _left{0};
};

}  // namespace gems
