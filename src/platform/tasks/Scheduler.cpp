/*
 * Resumes waiting coroutines on the thread that calls RunDue and gives work to up to two others.
 * An awaited Wait enters itself in a list. RunDue runs the posted calls, then the tasks kept for
 * this run, then the waits that are due; RunEndOfFrame serves a list of its own. A worker hands
 * its result back through Post, which takes the lock.
 */
#include "platform/tasks/Scheduler.h"

#include <algorithm>
#include <condition_variable>
#include <deque>
#include <mutex>
#include <thread>

#include "platform/base/Guard.h"
#include "platform/tasks/Task.h"

namespace gems {

// When a coroutine is released while it waits, its slot is emptied and not erased, so the other
// slots stay right and a loop in Run can go on.
Wait::~Wait() {
  if (_list) (*_list)[_slot] = nullptr;
}

void Wait::await_suspend(std::coroutine_handle<> handle) {
  _handle = handle;
  Scheduler& scheduler = Scheduler::Get();
  _list = _atEndOfFrame ? &scheduler._endOfFrame : &scheduler._waits;
  _slot = _list->size();
  _list->push_back(this);
}

void Wait::await_resume() {
  if (_error) std::rethrow_exception(_error);
  _token.ThrowIfCancelled();
}

// The waiting coroutine, and this wait with it, may be gone when this returns.
void Wait::Resume() {
  (*_list)[_slot] = nullptr;
  // Forgotten before resuming: if the Wait outlives the tidying at the end of Run, its old slot
  // may belong to another, which the destructor would then empty.
  _list = nullptr;
  _handle.resume();
}

struct Scheduler::Workers {
  std::mutex mutex;
  std::condition_variable wake, idle;
  std::deque<std::function<void()>> jobs;
  std::vector<std::function<void()>> posts;
  int running = 0;
  bool ending = false;
  std::vector<std::thread> threads;

  void Work() {
    std::unique_lock lock(mutex);
    while (true) {
      wake.wait(lock, [this] { return ending || !jobs.empty(); });
      // Ending alone is not enough to leave: jobs still queued are worked off first.
      if (jobs.empty()) return;
      auto job = std::move(jobs.front());
      jobs.pop_front();
      ++running;
      lock.unlock();
      Guarded("Worker", job);
      // What the job captured is released without the lock, which its destructors may need, and
      // before running goes down, so WaitForWorkers waits for that too.
      job = nullptr;
      lock.lock();
      --running;
      if (jobs.empty() && running == 0) idle.notify_all();
    }
  }
};

Scheduler::Scheduler() : _workers(std::make_unique<Workers>()) {}

Scheduler::~Scheduler() {
  {
    std::lock_guard lock(_workers->mutex);
    _workers->ending = true;
  }
  _workers->wake.notify_all();
  for (std::thread& thread : _workers->threads) thread.join();
  detail::DestroyAllFrames();
}

void Scheduler::RunDue() {
  const KeepAll keep;
  std::vector<std::function<void()>> posts;
  {
    std::lock_guard lock(_workers->mutex);
    posts.swap(_workers->posts);
  }
  for (auto& post : posts) Guarded("Posted call", post);
  for (auto& run : std::exchange(_next, {})) Guarded("Task", run);
  Run(_waits);
}

void Scheduler::RunEndOfFrame() { Run(_endOfFrame); }

void Scheduler::Run(std::vector<Wait*>& waits) {
  const KeepAll keep;
  const size_t count = waits.size();  // what begins to wait now is asked in the next frame
  const auto isDue = [](Wait& wait) {
    // A cancelled wait counts as due, so that await_resume can throw inside the coroutine. An
    // error from Due travels the same way.
    if (wait._token.cancelled()) return true;
    try {
      return wait.Due();
    } catch (...) {
      wait._error = std::current_exception();
      return true;
    }
  };

  // Delays first, in the order in which they ended. A slot stays empty when its coroutine is released.
  for (size_t i = 0; i < count; ++i) {
    if (waits[i] && waits[i]->DueTime() > 0 && isDue(*waits[i])) _due.emplace_back(waits[i]->DueTime(), i);
  }
  // Sorted by time, then by slot: delays that ended at 2.0 in slots 1 and 5 and at 1.5 in slot 3
  // resume in the order 3, 1, 5.
  std::sort(_due.begin(), _due.end());
  for (const auto& [time, slot] : _due) {
    if (waits[slot]) waits[slot]->Resume();
  }
  _due.clear();

  for (size_t i = 0; i < count; ++i) {
    if (waits[i] && waits[i]->DueTime() <= 0 && isDue(*waits[i])) waits[i]->Resume();
  }

  // Closes the gaps in place and tells each wait its new slot: A, empty, B becomes A in 0 and B in
  // 1. Waits added during the loops move up as well.
  size_t kept = 0;
  for (Wait* wait : waits) {
    if (!wait) continue;
    wait->_slot = kept;
    waits[kept++] = wait;
  }
  waits.resize(kept);
}

void Scheduler::Post(std::function<void()> run) {
  std::lock_guard lock(_workers->mutex);
  _workers->posts.push_back(std::move(run));
}

void Scheduler::RunOnWorker(std::function<void()> work) {
  constexpr size_t kThreads = 2;
  std::lock_guard lock(_workers->mutex);
  _workers->jobs.push_back(std::move(work));
  if (_workers->threads.size() < kThreads) _workers->threads.emplace_back([this] { _workers->Work(); });
  _workers->wake.notify_one();
}

void Scheduler::WaitForWorkers() {
  std::unique_lock lock(_workers->mutex);
  _workers->idle.wait(lock, [this] { return _workers->jobs.empty() && _workers->running == 0; });
}

}  // namespace gems
