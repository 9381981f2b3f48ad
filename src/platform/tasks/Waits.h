#pragma once

#include <concepts>
#include <functional>
#include <tuple>
#include <vector>

#include "platform/app/Clock.h"
#include "platform/tasks/Task.h"

namespace gems {

// co_await NextFrame(); co_await Delay(0.3s, token); co_await Until([&] { return _ready; });
// A token ends the wait as cancelled in the next update after its cancellation.

class NextFrame : public Wait {
 public:
  explicit NextFrame(CancellationToken token = {}) : Wait(std::move(token)), _frame(Clock::Get().frame()) {}

 private:
  bool Due() override { return Clock::Get().frame() != _frame; }

  int64_t _frame;
};

// After the frame was drawn.
class EndOfFrame : public Wait {
 public:
  explicit EndOfFrame(CancellationToken token = {}) : Wait(std::move(token)) { WaitForEndOfFrame(); }

 private:
  bool Due() override { return true; }
};

// Game time: stands still in an advert and while the app is paused.
class Delay : public Wait {
 public:
  explicit Delay(Seconds time, CancellationToken token = {})
      : Wait(std::move(token)),
        _due(Clock::Get().ExactTime() + ExactSeconds(time) - kHair),
        _none(time.count() <= 0) {}

 private:
  bool Done() override { return _none; }
  bool Due() override { return Clock::Get().ExactTime() >= _due; }
  double DueTime() const override { return _due; }

  double _due;
  bool _none;
};

class UnscaledDelay : public Wait {
 public:
  explicit UnscaledDelay(Seconds time, CancellationToken token = {})
      : Wait(std::move(token)),
        _due(Clock::Get().ExactUnscaledTime() + ExactSeconds(time) - kHair),
        _none(time.count() <= 0) {}

 private:
  bool Done() override { return _none; }
  bool Due() override { return Clock::Get().ExactUnscaledTime() >= _due; }
  double DueTime() const override { return _due; }

  double _due;
  bool _none;
};

// Goes on while the app is away; the wait is over in the first update after the return.
class RealDelay : public Wait {
 public:
  explicit RealDelay(Seconds time, CancellationToken token = {})
      : Wait(std::move(token)),
        _due(Clock::Get().ExactRealtime() + ExactSeconds(time) - kHair),
        _none(time.count() <= 0) {}

 private:
  bool Done() override { return _none; }
  bool Due() override { return Clock::Get().ExactRealtime() >= _due; }
  double DueTime() const override { return _due; }

  double _due;
  bool _none;
};

// Asks at once, then once a frame.
class Until : public Wait {
 public:
  explicit Until(std::function<bool()> condition, CancellationToken token = {})
      : Wait(std::move(token)), _condition(std::move(condition)) {}

 private:
  bool Done() override { return _condition(); }
  bool Due() override { return _condition(); }

  std::function<bool()> _condition;
};

// Ends with the first error in the order of the tasks, after all have ended.
template <typename T>
Task<> WhenAll(std::vector<Task<T>> tasks) {
  std::exception_ptr error;
  for (const auto& task : tasks) {
    try {
      co_await task;
    } catch (...) {
      if (!error) error = std::current_exception();
    }
  }
  if (error) std::rethrow_exception(error);
}

namespace detail {

template <typename T>
Task<> WithoutResult(Task<T> task) {
  co_await task;
}
template <typename T>
Task<> TellWhenDone(Task<T> task, int index, TaskSource<int> first) {
  try {
    co_await task;
    first.SetResult(index);
  } catch (...) {
    first.SetError(std::current_exception());
  }
}

}  // namespace detail

template <typename... T>
Task<> WhenAll(Task<T>... tasks) {
  return WhenAll(std::vector<Task<>>{detail::WithoutResult(std::move(tasks))...});
}

// The index of the task that ended first; the others go on.
template <typename T>
Task<int> WhenAny(std::vector<Task<T>> tasks) {
  TaskSource<int> first;
  for (int i = 0; i < std::ssize(tasks); ++i) detail::TellWhenDone(tasks[i], i, first).Forget();
  return first.task();
}
template <typename... T>
Task<int> WhenAny(Task<T>... tasks) {
  return WhenAny(std::vector<Task<>>{detail::WithoutResult(std::move(tasks))...});
}

// Goes on when the task has ended or the token was cancelled, which ends the await but not the task.
template <typename T>
Task<T> WithToken(Task<T> task, CancellationToken token) {
  co_await Until([task] { return task.completed(); }, token);
  co_return task.Result();
}

// Runs `work` on a worker thread and goes on with its result on the main thread. Workers parse and write
// text; they get values of their own and never read what the main thread may change.
template <typename F, typename R = std::invoke_result_t<F&>>
Task<R> OnWorker(F work) {
  TaskSource<R> source;
  // Counts of owners are not made for two threads: the worker only carries this one from main to main.
  auto carried = std::make_shared<TaskSource<R>>(source);
  Scheduler::Get().RunOnWorker([work = std::move(work), carried = std::move(carried)]() mutable {
    std::function<void(const TaskSource<R>&)> tell;
    try {
      if constexpr (std::is_void_v<R>) {
        work();
        tell = [](const auto& source) { source.SetResult(); };
      } else {
        tell = [result = std::make_shared<R>(work())](const auto& source) {
          source.SetResult(std::move(*result));
        };
      }
    } catch (...) {
      tell = [error = std::current_exception()](const auto& source) { source.SetError(error); };
    }
    Scheduler::Get().Post([carried = std::move(carried), tell = std::move(tell)] { tell(*carried); });
  });
  return source.task();
}

}  // namespace gems
