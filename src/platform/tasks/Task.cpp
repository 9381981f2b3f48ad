/*
 * Keeps the outcome of tasks, and a linked list of the unfinished coroutines, newest first,
 * through which all of them can be destroyed.
 */
#include "platform/tasks/Task.h"

#include "platform/base/Guard.h"

namespace gems::detail {
namespace {

Frame* newestFrame = nullptr;

}  // namespace

TaskState::~TaskState() {
  if (status == TaskStatus::Failed && !observed) LogException(error, "Task");
}

// Rethrows the error just to learn its type: OperationCancelled makes the task Cancelled, which
// the destructor does not log.
void TaskState::Fail(std::exception_ptr reason) {
  error = std::move(reason);
  status = TaskStatus::Failed;
  try {
    std::rethrow_exception(error);
  } catch (const OperationCancelled&) {
    status = TaskStatus::Cancelled;
  } catch (...) {
  }
}

void TaskState::Finish() {
  while (!waiters.empty()) {
    const auto waiter = waiters.front();
    // Taken out before it runs on, since the resumed coroutine may change this list.
    waiters.erase(waiters.begin());
    waiter.resume();
  }
}

void TaskState::ThrowUnlessSucceeded() {
  if (status == TaskStatus::Succeeded) return;
  if (status == TaskStatus::Pending)
    throw std::logic_error("The result of a task that is still running was read.");
  observed = true;
  std::rethrow_exception(error);
}

void Frame::Enlist(std::coroutine_handle<> self) {
  handle = self;
  next = newestFrame;
  if (next) next->previous = this;
  newestFrame = this;
}

Frame::~Frame() {
  if (previous) previous->next = next;
  if (next) next->previous = previous;
  if (newestFrame == this) newestFrame = next;
}

// Each destroy runs ~Frame, which moves newestFrame on, so the head is read afresh every time.
void DestroyAllFrames() {
  while (newestFrame) newestFrame->handle.destroy();
}

}  // namespace gems::detail
