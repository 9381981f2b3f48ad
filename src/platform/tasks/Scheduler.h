#pragma once

#include <coroutine>
#include <cstddef>
#include <exception>
#include <functional>
#include <memory>
#include <utility>
#include <vector>

#include "platform/base/Current.h"
#include "platform/base/Time.h"
#include "platform/tasks/Cancellation.h"

namespace gems {

// What a coroutine can wait for, asked once a frame. Lives in the waiting coroutine's frame.
class Wait {
 public:
  Wait(const Wait&) = delete;
  virtual ~Wait();

  bool await_ready() { return _token.cancelled() || Done(); }
  void await_suspend(std::coroutine_handle<> handle);
  void await_resume();

 protected:
  explicit Wait(CancellationToken token) : _token(std::move(token)) {}
  // True without a wait, for a wait that needs none.
  virtual bool Done() { return false; }
  virtual bool Due() = 0;
  // Of several delays that end in one frame the one that fell due first goes first.
  virtual double DueTime() const { return 0; }

 private:
  friend class Scheduler;

  void Resume();

  CancellationToken _token;
  std::coroutine_handle<> _handle;
  std::exception_ptr _error;
  std::vector<Wait*>* _list = nullptr;  // where the scheduler keeps it, and at which place
  size_t _slot = 0;
  bool _atEndOfFrame = false;

 protected:
  void WaitForEndOfFrame() { _atEndOfFrame = true; }
};

// Runs on the coroutines whose wait is over, in the frame's phase for it.
class Scheduler : public Current<Scheduler> {
 public:
  Scheduler();
  // Releases what unfinished coroutines hold; none of them runs on.
  ~Scheduler();

  void RunDue();
  void RunEndOfFrame();

  // From any thread: runs in the next update on the main thread.
  void Post(std::function<void()> run);
  // Main thread only, cheaper.
  void OnNextUpdate(std::function<void()> run) { _next.push_back(std::move(run)); }

  // Runs `work` on a worker thread. What it posts back arrives like any other post.
  void RunOnWorker(std::function<void()> work);
  // Tests and the player's seat let workers end before each step, so that every run is the same.
  void WaitForWorkers();

 private:
  friend class Wait;
  struct Workers;

  void Run(std::vector<Wait*>& waits);

  std::vector<Wait*> _waits, _endOfFrame;
  std::vector<std::pair<double, size_t>> _due;  // time and slot
  std::vector<std::function<void()>> _next;
  std::unique_ptr<Workers> _workers;
};

}  // namespace gems
