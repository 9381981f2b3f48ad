#include "foundation/timer/Timer.h"

#include <fmt/format.h>

#include <cmath>

#include "foundation/util/DateUtils.h"
#include "platform/app/Clock.h"
#include "platform/base/Log.h"
#include "platform/base/Math.h"
#include "platform/tasks/Waits.h"

namespace gems {
namespace {

// A copy, since the call may end the timer and its functions with it.
void Tell(OwnedCall call) { call(" (timer)"); }

}  // namespace

Timer::Timer(double startTime, double targetTime, OwnedCall onElapsed, OwnedCall onTimeOver,
             TimeMode timeMode)
    : OnElapsed(std::move(onElapsed)),
      OnTimeOver(std::move(onTimeOver)),
      _startTime(startTime),
      _targetTime(targetTime),
      _currentTime(startTime),
      _lastElapsedTime(startTime),
      _timeMode(timeMode) {}

void Timer::SetStartTime(double time) {
  _startTime = _currentTime = _lastElapsedTime = time;
  _startedAt = ClockSeconds();
  Tell(OnElapsed);
}

void Timer::Start(double startTime) {
  SetStartTime(startTime);
  Start();
}

void Timer::Start() {
  if (_isRunning) return LogWarning("Time is continue.You have to stop first for start it !");
  _isRunning = true;
  _stop = CancellationSource();
  Run(_stop.token()).Forget();
}

void Timer::Stop() {
  if (std::exchange(_isRunning, false)) _stop.Cancel();
}

// Every call may stop or even end the timer; then nothing of it is touched any more.
Task<> Timer::Run(CancellationToken stopped) {
  SetStartTime(_lastElapsedTime);
  while (!stopped.cancelled() && !IsTimeover()) {
    co_await NextFrame(stopped);
    // To the microsecond, as sums of frames may fall short of a full second by a hair.
    const double passedMs = std::round((ClockSeconds() - _startedAt) * 1e6) / 1000;
    _currentTime = _startTime + TimeWay() * passedMs;
    if (std::abs(_currentTime - _lastElapsedTime) < ElapsedInterval) continue;
    _lastElapsedTime = _currentTime;
    Tell(OnElapsed);
  }
  if (stopped.cancelled()) co_return;

  _isRunning = false;
  _currentTime = _targetTime;
  const OwnedCall timeOver = OnTimeOver;
  Tell(OnElapsed);
  if (!stopped.cancelled()) Tell(timeOver);
}

double Timer::ClockSeconds() const {
  const Clock& clock = Clock::Get();
  return _timeMode == TimeMode::Realtime ? clock.ExactRealtime() : clock.ExactTime();
}

float Timer::Progress() const {
  const double way = _targetTime - _startTime;
  return way == 0 ? 1 : Clamp01(static_cast<float>((_currentTime - _startTime) / way));
}

std::string Timer::ToStringHHDDMM() const {
  return DateUtils::ToStringHHDDMM(DateUtils::Milliseconds(std::llround(_currentTime)));
}

std::string Timer::ToStringDDMM() const {
  const long long seconds = std::llround(_currentTime) / 1000;
  return fmt::format("{:02}:{:02}", seconds / 60 % 60, seconds % 60);
}

}  // namespace gems
