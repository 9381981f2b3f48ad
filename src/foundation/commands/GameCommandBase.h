#pragma once

#include <string>
#include <utility>

#include "platform/tasks/Task.h"

namespace gems {

struct GameCommandResult {
  bool Success = false;
  std::string FailureReason;

  static GameCommandResult Ok() { return {.Success = true}; }
  static GameCommandResult Fail(std::string reason) { return {.FailureReason = std::move(reason)}; }
};

// Something that a player does at the table and that can be taken back. What may go wrong comes back as a
// result; only a cancellation or a fault is thrown.
class GameCommandBase {
 public:
  virtual ~GameCommandBase() = default;

  virtual bool CanExecute() const { return true; }
  virtual bool CanUndo() const { return true; }

  // Without asking CanExecute.
  Task<GameCommandResult> ExecuteAsync(CancellationToken token) { return OnExecuteAsync(std::move(token)); }
  Task<GameCommandResult> UndoAsync(CancellationToken token);

 protected:
  virtual Task<GameCommandResult> OnExecuteAsync(CancellationToken token) = 0;
  virtual Task<GameCommandResult> OnUndoAsync(CancellationToken token) = 0;
};

}  // namespace gems
