#pragma once

#include <string>

#include "platform/tasks/Task.h"
#include "platform/tween/OwnedCall.h"

namespace gems {

enum class TimeMode { Realtime, GameTime };

// Counts milliseconds from a start to a target, up or down, and tells of every second on the way.
//
//   Timer _timer{0, 0, {*this, &WheelButton::ShowTime}, {*this, &WheelButton::OnReady}};
//   _timer.Start(remainingMs);
//
// It ends with its owner, which may happen inside one of its own calls.
class Timer {
 public:
  explicit Timer(double startTime = 0, double targetTime = 0, OwnedCall onElapsed = {},
                 OwnedCall onTimeOver = {}, TimeMode timeMode = TimeMode::Realtime);
  Timer(const Timer&) = delete;
  ~Timer() { _stop.Cancel(); }

  double ElapsedInterval = 1000;
  OwnedCall OnElapsed;
  // The timer has stopped by then, so this may start it again.
  OwnedCall OnTimeOver;

  void Start(double startTime);
  // Goes on from the last call of OnElapsed: what has passed since then passes again.
  void Start();
  void Stop();
  bool IsRunning() const { return _isRunning; }

  // Calls OnElapsed, so that a display never keeps the old time.
  void SetStartTime(double time);
  double CurrentTime() const { return _currentTime; }
  double CurrentTimeBySecond() const { return _currentTime / 1000; }
  bool IsTimeover() const { return TimeWay() * (_targetTime - _currentTime) <= 0; }
  // From 0 to 1.
  float Progress() const;

  // "01:02:05"
  std::string ToStringHHDDMM() const;
  // "02:05", without the hours.
  std::string ToStringDDMM() const;

 private:
  Task<> Run(CancellationToken stopped);
  int TimeWay() const { return _targetTime < _startTime ? -1 : 1; }
  double ClockSeconds() const;

  double _startTime, _targetTime, _currentTime, _lastElapsedTime;
  double _startedAt = 0;  // of the clock
  TimeMode _timeMode;
  bool _isRunning = false;
  CancellationSource _stop;
};

}  // namespace gems
