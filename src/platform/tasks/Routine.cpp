/*
 * Plays coroutines step by step. A started routine becomes a Running with a stack: Play resumes
 * the innermost one, pushes a routine that it yields, pops one that is finished, and turns any
 * other step into the function due. Update asks due, plays on what is ready and removes what has
 * ended. Handles hold their Running weakly and so don't keep it alive.
 */
#include "platform/tasks/Routine.h"

#include <algorithm>

#include "platform/app/Clock.h"
#include "platform/base/Guard.h"

namespace gems {

const Routine::Step* Routine::Advance() {
  _handle.resume();
  if (auto error = std::exchange(_handle.promise().error, nullptr)) std::rethrow_exception(error);
  return _handle.done() ? nullptr : &_handle.promise().step;
}

struct RoutineHandle::Running {
  const Node* node;
  Ref<const Object> owner;
  std::vector<Routine> stack;  // the innermost one plays
  std::function<bool()> due;
  bool playing = false;
  bool stopped = false;

  bool ended() const { return stopped || stack.empty(); }

  // The stack is emptied from the innermost routine outwards, as an inner one may refer to
  // variables of its caller; clear() promises no such order.
  void Stop() {
    stopped = true;
    if (playing) return;  // it is on the call stack: released when it comes back
    while (!stack.empty()) stack.pop_back();
  }

  // Plays until something has to be waited for.
  void Play() {
    const KeepAll keep;
    playing = true;
    while (!ended()) {
      const Routine::Step* step = nullptr;
      if (!Guarded("Routine", [&] { step = stack.back().Advance(); })) {
        // An error ends the whole stack: the outer routines are not resumed and can't catch what
        // an inner one raised.
        stopped = true;
      } else if (!step) {
        stack.pop_back();
      } else if (auto* inner = std::get_if<std::shared_ptr<Routine>>(step)) {
        Routine next = std::move(**inner);
        stack.push_back(std::move(next));
      } else {
        due = DueAfter(*step);
        break;
      }
    }
    playing = false;
    if (stopped) Stop();
  }

  static std::function<bool()> DueAfter(const Routine::Step& step) {
    const Clock& clock = Clock::Get();
    if (auto* game = std::get_if<GameTime>(&step)) {
      return [&clock, end = clock.ExactTime() + ExactSeconds(game->time) - kHair] {
        return clock.ExactTime() >= end;
      };
    }
    if (auto* unscaled = std::get_if<UnscaledTime>(&step)) {
      return [&clock, end = clock.ExactUnscaledTime() + ExactSeconds(unscaled->time) - kHair] {
        return clock.ExactUnscaledTime() >= end;
      };
    }
    if (auto* condition = std::get_if<std::function<bool()>>(&step)) return *condition;
    return [&clock, frame = clock.frame()] { return clock.frame() != frame; };
  }
};

bool RoutineHandle::running() const {
  const auto running = _running.lock();
  return running && !running->ended();
}

void RoutineHandle::Stop() {
  if (const auto running = _running.lock()) running->Stop();
}

RoutineHandle RoutineRunner::Start(Node& node, const Object& owner, Routine routine) {
  auto running = std::make_shared<RoutineHandle::Running>();
  running->node = &node;
  running->owner = &owner;
  running->stack.push_back(std::move(routine));
  // Listed before it plays, so that StopAllOf finds it even when called from its first step.
  _running.push_back(running);
  running->Play();
  return RoutineHandle(running);
}

void RoutineRunner::StopAllOf(const Node& node) {
  // Goes by index, because releasing a routine runs destructors, and one that starts another
  // routine makes the vector grow.
  for (size_t i = 0; i < _running.size(); ++i) {
    if (_running[i]->node == &node) _running[i]->Stop();
  }
}

void RoutineRunner::StopAllOf(const Object& owner) {
  for (size_t i = 0; i < _running.size(); ++i) {
    if (_running[i]->owner == &owner) _running[i]->Stop();
  }
}

void RoutineRunner::Update() {
  // A routine started during the loop had its first step in Start already, so it is not asked
  // before the next Update. Such a start can also move the vector's contents, hence the copied
  // pointer below.
  const size_t count = _running.size();
  for (size_t i = 0; i < count; ++i) {
    const auto running = _running[i];
    bool due = false;
    if (running->ended() || running->playing) continue;
    if (!Guarded("Routine", [&] { due = running->due(); })) running->Stop();
    if (due) running->Play();
  }
  std::erase_if(_running, [](const auto& running) { return running->ended() && !running->playing; });
}

}  // namespace gems
