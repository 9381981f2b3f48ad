/*
 * Runs commands through a GameCommandInvoker and reads their effect from a string that stands for
 * the table. Each Deal adds its letter when executed and removes it when undone, and its fields
 * choose whether it waits, fails, throws or refuses to be undone. The invoker handles one command
 * at a time and keeps the successful ones for undo. Commands that wait need engine frames before
 * their result can be read.
 */
#include <gtest/gtest.h>

#include "foundation/commands/CompositeGameCommand.h"
#include "foundation/commands/GameCommandInvoker.h"
#include "platform/app/Engine.h"
#include "platform/tasks/Waits.h"

namespace gems {
namespace {

// Deals a card named by a letter; the table shows the letters.
struct Deal : GameCommandBase {
  // Refers to the fixture's string, which has to outlive the command.
  std::string& table;
  char card;
  // Empty means success, "throw" raises an exception, and any other text is returned as the reason
  // for failing.
  std::string failure;
  bool canUndo = true;
  Seconds time{0};

  Deal(std::string& table, char card, std::string failure = {})
      : table(table), card(card), failure(failure) {}

  bool CanExecute() const override { return card != '-'; }
  bool CanUndo() const override { return canUndo; }
  Task<GameCommandResult> OnExecuteAsync(CancellationToken token) override {
    // The wait comes before the letter is added, so the table does not change while a slow command
    // is pending.
    co_await Delay(time, token);
    if (failure == "throw") throw std::runtime_error(failure);
    if (!failure.empty()) co_return GameCommandResult::Fail(failure);
    table += card;
    co_return GameCommandResult::Ok();
  }
  Task<GameCommandResult> OnUndoAsync(CancellationToken) override {
    // The letter must be on the table: undoing twice would make erase throw std::out_of_range.
    table.erase(table.find(card), 1);
    co_return GameCommandResult::Ok();
  }
};

struct GameCommandTest : testing::Test {
  Engine engine{{}};
  std::string table;
  GameCommandInvoker invoker;

  std::shared_ptr<Deal> Card(char card, std::string failure = {}) {
    return std::make_shared<Deal>(table, card, std::move(failure));
  }
  // "" is success.
  std::string Run(std::shared_ptr<GameCommandBase> command) {
    // Reads the result without a frame in between, so it suits commands that finish at once.
    return invoker.ExecuteAsync(std::move(command)).Result().FailureReason;
  }
  std::string Undo() { return invoker.UndoAsync().Result().FailureReason; }
};

TEST_F(GameCommandTest, RunsOneAtATimeAndTakesBackTheLast) {
  EXPECT_EQ(Undo(), "No commands to undo.");
  EXPECT_EQ(Run(nullptr), "Command is null.");
  EXPECT_EQ(Run(Card('-')), "Command cannot be executed.");
  EXPECT_EQ(Run(Card('x', "R")), "R");
  EXPECT_EQ(Run(Card('a')), "");

  auto slow = Card('b');
  slow->time = 1s;
  auto running = invoker.ExecuteAsync(slow);
  EXPECT_EQ(Run(Card('c')), "Another command is being processed.");
  EXPECT_EQ(Undo(), "Another command is being processed.");
  // Five frames of 0.3 seconds make 1.5, enough for the one-second wait.
  for (int i = 0; i < 5; ++i) engine.Frame(0.3);
  EXPECT_TRUE(running.Result().Success);
  EXPECT_EQ(table, "ab");

  EXPECT_EQ(Undo(), "");
  EXPECT_EQ(table, "a");
  // Just "a" is left: the refused and failed commands were not recorded, and "b" was undone.
  EXPECT_EQ(invoker.HistoryCount(), 1);
}

TEST_F(GameCommandTest, GoesOnAfterAnError) {
  EXPECT_THROW(Run(Card('a', "throw")), std::runtime_error);
  // The exception must leave the invoker free, or this card would be turned away as a second
  // command.
  EXPECT_EQ(Run(Card('b')), "");
  EXPECT_EQ(invoker.HistoryCount(), 1);
}

TEST_F(GameCommandTest, AGroupThatFailsLeavesTheTableAsItWas) {
  const CompositeGameCommand::Commands cards{Card('a'), Card('b', "R"), Card('c')};
  EXPECT_EQ(Run(std::make_shared<CompositeGameCommand>(cards)), "Composite command failed: R");
  // "a" was dealt before "b" failed, so the empty table means it was taken back.
  EXPECT_EQ(table, "");
  EXPECT_FALSE(invoker.CanUndo());
}

TEST_F(GameCommandTest, AGroupIsTakenBackUpToWhatCannotBe) {
  auto stuck = Card('b');
  Run(std::make_shared<CompositeGameCommand>(CompositeGameCommand::Commands{Card('a'), stuck, Card('c')}));
  EXPECT_EQ(table, "abc");
  stuck->canUndo = false;
  // Undo runs from the last card: "c" goes, "b" refuses and "a" stays. The second attempt must not
  // undo "c" again.
  for (int i = 0; i < 2; ++i) {
    EXPECT_EQ(Undo(), "Composite undo failed.");
    EXPECT_EQ(table, "ab");
  }
  stuck->canUndo = true;
  // The group stayed in the history, so undo goes on with "b" and "a".
  EXPECT_EQ(Undo(), "");
  EXPECT_EQ(table, "");
}

TEST_F(GameCommandTest, TheTableMayGoWhileACommandRuns) {
  auto gone = std::make_unique<GameCommandInvoker>();
  auto slow = Card('a');
  slow->time = 1s;
  auto running = gone->ExecuteAsync(slow);
  // The running task must not depend on the invoker still being there.
  gone.reset();
  for (int i = 0; i < 5; ++i) engine.Frame(0.3);
  EXPECT_TRUE(running.Result().Success);
}

}  // namespace
}  // namespace gems
