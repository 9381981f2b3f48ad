#pragma once

#include <memory>
#include <vector>

#include "foundation/commands/GameCommandBase.h"

namespace gems {

// Several commands in a row. When one fails, those before it are taken back.
class CompositeGameCommand final : public GameCommandBase {
 public:
  using Commands = std::vector<std::shared_ptr<GameCommandBase>>;
  explicit CompositeGameCommand(Commands commands) : _commands(std::move(commands)) {}

  // All of them can.
  bool CanExecute() const override;

 protected:
  Task<GameCommandResult> OnExecuteAsync(CancellationToken token) override;
  // Stops at the first that can't be undone; the next undo goes on there.
  Task<GameCommandResult> OnUndoAsync(CancellationToken token) override;

 private:
  Task<> RollbackExecutedAsync(CancellationToken token);

  Commands _commands, _executedCommands;
};

}  // namespace gems
