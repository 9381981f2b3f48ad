/*
 * Lets one command run at a time and keeps the successful ones in a history, from whose end undo
 * takes them back. The running flag and the history live in a shared table, which Turn holds for
 * as long as the command runs.
 */
#include "foundation/commands/GameCommandInvoker.h"

namespace gems {

// The time in which a command runs; it also ends with an error.
class GameCommandInvoker::Turn {
 public:
  explicit Turn(std::shared_ptr<Table> table) : _table(std::move(table)) { _table->isProcessing = true; }
  // A copy would clear the flag when it ends, while the command still runs.
  Turn(const Turn&) = delete;
  ~Turn() { _table->isProcessing = false; }

  auto& history() const { return _table->history; }

 private:
  std::shared_ptr<Table> _table;
};

Task<GameCommandResult> GameCommandInvoker::ExecuteAsync(std::shared_ptr<GameCommandBase> command,
                                                         CancellationToken token) {
  if (IsProcessing()) co_return GameCommandResult::Fail("Another command is being processed.");
  if (!command) co_return GameCommandResult::Fail("Command is null.");
  if (!command->CanExecute()) co_return GameCommandResult::Fail("Command cannot be executed.");
  // Begins only after the checks, so a refused call leaves the flag of the running command alone.
  const Turn turn(_table);
  GameCommandResult result = co_await command->ExecuteAsync(std::move(token));
  // Goes through the turn, which keeps the table alive even if the invoker is gone after the wait.
  if (result.Success) turn.history().push_back(std::move(command));
  co_return result;
}

Task<GameCommandResult> GameCommandInvoker::UndoAsync(CancellationToken token) {
  if (IsProcessing()) co_return GameCommandResult::Fail("Another command is being processed.");
  if (HistoryCount() == 0) co_return GameCommandResult::Fail("No commands to undo.");
  // A copy of the pointer keeps the command alive if the history is cleared during its undo.
  const auto last = _table->history.back();
  const Turn turn(_table);
  GameCommandResult result = co_await last->UndoAsync(std::move(token));
  // The history may have been cleared meanwhile.
  if (result.Success && !turn.history().empty()) turn.history().pop_back();
  co_return result;
}

}  // namespace gems
