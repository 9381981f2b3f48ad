#pragma once

#include <cstdint>
#include <functional>
#include <utility>

#include "platform/app/Clock.h"

namespace gems {

// For reports that may come often: passes a value on only when the last one is at least the interval ago.
// What comes earlier is lost, not delayed.
template <typename T>
class IntervalEventSender {
 public:
  IntervalEventSender(int64_t intervalMs, std::function<void(const T&)> eventAction)
      : _intervalMs(intervalMs), _eventAction(std::move(eventAction)), _lastSendTimeMs(-intervalMs) {}

  // Whether the value was passed on.
  bool Send(const T& value) {
    if (TimeSinceLastSendMs() < _intervalMs) return false;
    SendNow(value);
    return true;
  }
  // What can't wait.
  void SendNow(const T& value) {
    _lastSendTimeMs = GetCurrentTimeMs();
    if (_eventAction) _eventAction(value);
  }
  int64_t TimeSinceLastSendMs() const { return GetCurrentTimeMs() - _lastSendTimeMs; }

 private:
  static int64_t GetCurrentTimeMs() { return static_cast<int64_t>(Clock::Get().ExactRealtime() * 1000); }

  int64_t _intervalMs;
  std::function<void(const T&)> _eventAction;
  int64_t _lastSendTimeMs;
};

}  // namespace gems
