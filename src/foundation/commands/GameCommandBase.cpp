/*
 * Asks CanUndo() before each undo, so OnUndoAsync() isn't reached when it says no.
 */
#include "foundation/commands/GameCommandBase.h"

namespace gems {

Task<GameCommandResult> GameCommandBase::UndoAsync(CancellationToken token) {
  if (!CanUndo()) co_return GameCommandResult::Fail("Command cannot be undone.");
  co_return co_await OnUndoAsync(std::move(token));
}

}  // namespace gems
