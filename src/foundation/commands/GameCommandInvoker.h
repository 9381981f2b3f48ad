#pragma once

#include <memory>
#include <vector>

#include "foundation/commands/GameCommandBase.h"

namespace gems {

// Runs the commands of one table, one at a time, and remembers those that succeeded so that the last can be
// taken back. A request that comes while one is running is refused, not queued.
class GameCommandInvoker {
 public:
  Task<GameCommandResult> ExecuteAsync(std::shared_ptr<GameCommandBase> command,
                                       CancellationToken token = {});
  Task<GameCommandResult> UndoAsync(CancellationToken token = {});

  bool IsProcessing() const { return _table->isProcessing; }
  // The command itself may still refuse.
  bool CanUndo() const { return !IsProcessing() && HistoryCount() > 0; }
  int HistoryCount() const { return static_cast<int>(_table->history.size()); }
  void ClearHistory() { _table->history.clear(); }

 private:
  // Outlives the invoker while a command is running.
  struct Table {
    std::vector<std::shared_ptr<GameCommandBase>> history;
    bool isProcessing = false;
  };
  class Turn;

  std::shared_ptr<Table> _table = std::make_shared<Table>();
};

}  // namespace gems
