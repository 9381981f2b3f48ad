#pragma once

#include <coroutine>
#include <exception>
#include <functional>
#include <memory>
#include <utility>
#include <variant>
#include <vector>

#include "platform/base/Time.h"
#include "platform/objects/Object.h"

namespace gems {

class Node;
class Routine;

// What a routine yields: how long until its next step.
struct OneFrame {};
struct GameTime {
  Seconds time;
};
struct UnscaledTime {
  Seconds time;
};

// A sequence of steps that a node plays frame by frame and that can be stopped at any step; it then releases
// what it holds. `co_yield OneFrame{}`, `co_yield 0.3s`, `co_yield AnotherRoutine()`, which it plays to its
// end first, or `co_yield [&] { return ready; }`. What must go on without its node is a Task instead.
class Routine {
 public:
  using Step =
      std::variant<OneFrame, GameTime, UnscaledTime, std::function<bool()>, std::shared_ptr<Routine>>;

  struct promise_type {
    Keep owner;
    Step step;
    std::exception_ptr error;

    promise_type() = default;
    template <typename First, typename... Rest>
    explicit promise_type(First& first, Rest&...) {
      if constexpr (std::is_base_of_v<Object, std::remove_cvref_t<First>>) owner = Keep(&first);
    }
    Routine get_return_object() { return Routine(std::coroutine_handle<promise_type>::from_promise(*this)); }
    std::suspend_always initial_suspend() noexcept { return {}; }
    std::suspend_always final_suspend() noexcept { return {}; }
    void unhandled_exception() { error = std::current_exception(); }
    void return_void() {}

    std::suspend_always yield_value(OneFrame frame) { return Next(frame); }
    std::suspend_always yield_value(Seconds time) { return Next(GameTime{time}); }
    std::suspend_always yield_value(UnscaledTime time) { return Next(time); }
    std::suspend_always yield_value(Routine routine) {
      return Next(std::make_shared<Routine>(std::move(routine)));
    }
    template <typename Condition>
    requires std::is_invocable_r_v<bool, Condition&> std::suspend_always yield_value(Condition condition) {
      return Next(std::function<bool()>(std::move(condition)));
    }

   private:
    std::suspend_always Next(Step next) {
      step = std::move(next);
      return {};
    }
  };

  Routine(Routine&& other) noexcept : _handle(std::exchange(other._handle, nullptr)) {}
  Routine& operator=(Routine&& other) noexcept {
    std::swap(_handle, other._handle);
    return *this;
  }
  ~Routine() {
    if (_handle) _handle.destroy();
  }

  // Runs to the next yield and returns it; none at the end. Raises what the routine raised.
  const Step* Advance();

 private:
  explicit Routine(std::coroutine_handle<promise_type> handle) : _handle(handle) {}

  std::coroutine_handle<promise_type> _handle;
};

// Knows a started routine; harmless when it has ended.
class RoutineHandle {
 public:
  RoutineHandle() = default;
  bool running() const;
  // Also from inside the routine: it then ends at its next yield.
  void Stop();

 private:
  friend class RoutineRunner;
  struct Running;
  explicit RoutineHandle(std::weak_ptr<Running> running) : _running(std::move(running)) {}

  std::weak_ptr<Running> _running;
};

// Plays the routines of all nodes.
class RoutineRunner {
 public:
  RoutineHandle Start(Node& node, const Object& owner, Routine routine);
  void StopAllOf(const Node& node);
  void StopAllOf(const Object& owner);
  void Update();

 private:
  std::vector<std::shared_ptr<RoutineHandle::Running>> _running;
};

}  // namespace gems
