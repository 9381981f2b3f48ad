/*
 * Runs its commands in order and records those that succeeded, which is the list that both the
 * rollback and a later undo take back from the end. If the third fails, the second is undone first
 * and then the first.
 */
#include "foundation/commands/CompositeGameCommand.h"

#include <algorithm>

namespace gems {

bool CompositeGameCommand::CanExecute() const {
  // Asked of all before the first one runs, so a command can't count on what an earlier one will
  // bring about. An empty list passes.
  return std::ranges::all_of(_commands, [](const auto& command) { return command->CanExecute(); });
}

Task<GameCommandResult> CompositeGameCommand::OnExecuteAsync(CancellationToken token) {
  // A repeated execution must not undo commands of the last one.
  _executedCommands.clear();
  for (const auto& command : _commands) {
    const GameCommandResult result = co_await command->ExecuteAsync(token);
    if (!result.Success) {
      // The failed command isn't in the list, so it has to clean up after itself.
      co_await RollbackExecutedAsync(token);
      co_return GameCommandResult::Fail("Composite command failed: " + result.FailureReason);
    }
    _executedCommands.push_back(command);
  }
  co_return GameCommandResult::Ok();
}

// As far as it goes: what can't be undone stays done.
Task<> CompositeGameCommand::RollbackExecutedAsync(CancellationToken token) {
  for (; !_executedCommands.empty(); _executedCommands.pop_back()) {
    co_await _executedCommands.back()->UndoAsync(token);
  }
}

Task<GameCommandResult> CompositeGameCommand::OnUndoAsync(CancellationToken token) {
  // Removed only after its undo succeeded, which keeps a failed one at the end for the next try.
  for (; !_executedCommands.empty(); _executedCommands.pop_back()) {
    GameCommandBase& last = *_executedCommands.back();
    if (!last.CanUndo()) co_return GameCommandResult::Fail("Composite undo failed.");
    const GameCommandResult result = co_await last.UndoAsync(token);
    if (!result.Success) {
      co_return GameCommandResult::Fail("Composite undo failed: " + result.FailureReason);
    }
  }
  co_return GameCommandResult::Ok();
}

}  // namespace gems
