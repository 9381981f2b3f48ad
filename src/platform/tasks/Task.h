#pragma once

#include <coroutine>
#include <exception>
#include <optional>
#include <type_traits>
#include <utility>
#include <vector>

#include "platform/objects/Object.h"
#include "platform/tasks/Cancellation.h"

namespace gems {

// A coroutine on the main thread. It starts at once on the caller's stack and runs on as long as what it
// awaits is already complete, so a caller can rely on work that needed no wait being done when the call
// returns. Several may await the same task, also after its end.
//
// Take parameters by value or as Ref: a reference parameter can be gone after the first wait. A member
// function keeps its object's memory until it ends, see Object. Never write a coroutine as a lambda with
// captures that outlives the lambda; pass what it needs as parameters.
template <typename T = void>
class Task;

enum class TaskStatus { Pending, Succeeded, Failed, Cancelled };

namespace detail {

// The outcome, shared by the coroutine and all who know the task.
struct TaskState {
  int owners = 0;
  TaskStatus status = TaskStatus::Pending;
  bool observed = false;
  std::exception_ptr error;
  std::vector<std::coroutine_handle<>> waiters;

  virtual ~TaskState();
  void Fail(std::exception_ptr reason);
  // Runs on everybody who waited, in order.
  void Finish();
  void ThrowUnlessSucceeded();
};

template <typename T>
struct TaskValue : TaskState {
  std::optional<T> value;

  // Everybody gets a copy; what can't be copied goes to the first who asks.
  T Take() {
    ThrowUnlessSucceeded();
    if constexpr (std::is_copy_constructible_v<T>) {
      return *value;
    } else {
      return std::move(*value);
    }
  }
};
template <>
struct TaskValue<void> : TaskState {
  void Take() { ThrowUnlessSucceeded(); }
};

template <typename T>
class TaskStateRef {
 public:
  TaskStateRef() = default;
  explicit TaskStateRef(TaskValue<T>* state) : _state(state) { ++_state->owners; }
  TaskStateRef(const TaskStateRef& other) : _state(other._state) {
    if (_state) ++_state->owners;
  }
  TaskStateRef(TaskStateRef&& other) noexcept : _state(std::exchange(other._state, nullptr)) {}
  TaskStateRef& operator=(TaskStateRef other) noexcept {
    std::swap(_state, other._state);
    return *this;
  }
  ~TaskStateRef() {
    if (_state && --_state->owners == 0) delete _state;
  }
  TaskValue<T>* operator->() const { return _state; }
  explicit operator bool() const { return _state != nullptr; }

 private:
  TaskValue<T>* _state = nullptr;
};

// Every unfinished coroutine is in one list, so that an app that ends can release what they hold.
struct Frame {
  Frame* previous = nullptr;
  Frame* next = nullptr;
  std::coroutine_handle<> handle;

  void Enlist(std::coroutine_handle<> self);
  ~Frame();
};
void DestroyAllFrames();

// The object whose member function the coroutine is comes first among its parameters.
inline Keep KeepOwner() { return {}; }
template <typename First, typename... Rest>
Keep KeepOwner(First& first, Rest&...) {
  if constexpr (std::is_base_of_v<Object, std::remove_cvref_t<First>>) {
    return Keep(&first);
  } else {
    return {};
  }
}

struct FinalAwaiter {
  bool await_ready() noexcept { return false; }
  template <typename Promise>
  [[gnu::noinline]] void await_suspend(std::coroutine_handle<Promise> handle) noexcept {
    const auto state = handle.promise().state;
    handle.destroy();  // and this awaiter with it
    state->Finish();
  }
  void await_resume() noexcept {}
};

template <typename T>
struct PromiseBase : Frame {
  Keep owner;
  TaskStateRef<T> state{new TaskValue<T>()};

  PromiseBase() = default;
  explicit PromiseBase(Keep owner) : owner(std::move(owner)) {}

  std::suspend_never initial_suspend() noexcept { return {}; }
  FinalAwaiter final_suspend() noexcept { return {}; }
  void unhandled_exception() { state->Fail(std::current_exception()); }
};

template <typename T>
struct Promise : PromiseBase<T> {
  Promise() = default;
  template <typename... Args>
  requires(sizeof...(Args) > 0) explicit Promise(Args&... args) : PromiseBase<T>(KeepOwner(args...)) {}

  Task<T> get_return_object();
  template <typename U>
  void return_value(U&& value) {
    this->state->value.emplace(std::forward<U>(value));
    this->state->status = TaskStatus::Succeeded;
  }
};

template <>
struct Promise<void> : PromiseBase<void> {
  Promise() = default;
  template <typename... Args>
  requires(sizeof...(Args) > 0) explicit Promise(Args&... args) : PromiseBase<void>(KeepOwner(args...)) {}

  Task<void> get_return_object();
  void return_void() { state->status = TaskStatus::Succeeded; }
};

template <typename T>
struct TaskAwaiter {
  TaskStateRef<T> state;
  std::coroutine_handle<> waiting;

  bool await_ready() const { return state->status != TaskStatus::Pending; }
  void await_suspend(std::coroutine_handle<> handle) {
    waiting = handle;
    state->waiters.push_back(handle);
  }
  T await_resume() {
    waiting = nullptr;
    return state->Take();
  }
  ~TaskAwaiter() {
    if (waiting) std::erase(state->waiters, waiting);
  }
};

}  // namespace detail

template <typename T>
class [[nodiscard]] Task {
 public:
  using promise_type = detail::Promise<T>;

  // An empty task, to be assigned to. It counts as completed; awaiting it is an error.
  Task() = default;

  TaskStatus status() const { return _state ? _state->status : TaskStatus::Succeeded; }
  bool completed() const { return status() != TaskStatus::Pending; }
  explicit operator bool() const { return static_cast<bool>(_state); }

  // The result of a completed task; raises what ended it otherwise.
  T Result() const { return _state->Take(); }

  // Says that nobody waits for it on purpose. An error that nobody saw is logged, a cancellation is not.
  void Forget() const {}

  detail::TaskAwaiter<T> operator co_await() const { return {_state, nullptr}; }

 private:
  friend detail::Promise<T>;
  template <typename U>
  friend class TaskSource;
  explicit Task(detail::TaskStateRef<T> state) : _state(std::move(state)) {}

  detail::TaskStateRef<T> _state;
};

namespace detail {

template <typename T>
Task<T> Promise<T>::get_return_object() {
  this->Enlist(std::coroutine_handle<Promise>::from_promise(*this));
  return Task<T>(this->state);
}
inline Task<void> Promise<void>::get_return_object() {
  Enlist(std::coroutine_handle<Promise>::from_promise(*this));
  return Task<void>(state);
}

}  // namespace detail

// A task that is ended from outside. Who awaits it goes on in the next update, never inside the call.
template <typename T = void>
class TaskSource {
 public:
  TaskSource() : _state(new detail::TaskValue<T>()) {}

  Task<T> task() const { return Task<T>(_state); }
  bool completed() const { return _state->status != TaskStatus::Pending; }

  // Each of these does nothing and answers false once the task has ended.
  template <typename... Value>
  bool SetResult(Value&&... value) const {
    if (completed()) return false;
    if constexpr (!std::is_void_v<T>) _state->value.emplace(std::forward<Value>(value)...);
    _state->status = TaskStatus::Succeeded;
    Announce();
    return true;
  }
  bool SetError(std::exception_ptr error) const {
    if (completed()) return false;
    _state->Fail(std::move(error));
    Announce();
    return true;
  }
  bool Cancel() const { return SetError(std::make_exception_ptr(OperationCancelled())); }

 private:
  void Announce() const;

  detail::TaskStateRef<T> _state;
};

}  // namespace gems

#include "platform/tasks/Scheduler.h"

namespace gems {

template <typename T>
void TaskSource<T>::Announce() const {
  if (_state->waiters.empty()) return;
  Scheduler::Get().OnNextUpdate([state = _state] { state->Finish(); });
}

}  // namespace gems
