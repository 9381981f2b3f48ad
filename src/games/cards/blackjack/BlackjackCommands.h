#pragma once

#include <functional>

#include "foundation/commands/CompositeGameCommand.h"
#include "games/cards/blackjack/BlackjackSeat.h"

namespace gems {

// Pays for what a player stakes in the middle of a round.
struct BlackjackPurse {
  std::function<bool(int64_t)> trySpend;  // false: he doesn't have it, and nothing is spent
  std::function<void(int64_t)> refund;
};

// Base of what happens to one hand. Hands change at once, cards follow.
class BlackjackCommand : public GameCommandBase {
 public:
  BlackjackCommand(BlackjackTable& table, BlackjackSeat& seat, int hand)
      : _table(table), _seat(seat), _index(hand) {}

 protected:
  BlackjackTable& Table() const { return *_table; }
  BlackjackSeat& Seat() const { return *_seat; }
  int Index() const { return _index; }
  BlackjackHand& Hand() const { return _seat->Hand(_index); }

 private:
  Ref<BlackjackTable> _table;
  Ref<BlackjackSeat> _seat;
  int _index;
};

// A card from the shoe.
class BlackjackDealCommand : public BlackjackCommand {
 public:
  using BlackjackCommand::BlackjackCommand;
  // The next one may set out before this one has arrived.
  BlackjackDealCommand(BlackjackTable& table, BlackjackSeat& seat, int hand, bool isFaceUp, Seconds untilNext)
      : BlackjackCommand(table, seat, hand), _isFaceUp(isFaceUp), _untilNext(untilNext) {}

  // Ends when the card lies in its place.
  const Task<>& presentation() const { return _presentation; }

 protected:
  Task<GameCommandResult> OnExecuteAsync(CancellationToken token) override;
  Task<GameCommandResult> OnUndoAsync(CancellationToken token) override;

 private:
  bool _isFaceUp = true;
  Seconds _untilNext{};  // 0: when it has arrived
  Ref<PlayingCard> _card;
  Task<> _presentation;
};

// Two cards for everybody; the dealer's second one is hidden.
class BlackjackDealRoundCommand : public GameCommandBase {
 public:
  explicit BlackjackDealRoundCommand(BlackjackTable& table);

 protected:
  Task<GameCommandResult> OnExecuteAsync(CancellationToken token) override;
  Task<GameCommandResult> OnUndoAsync(CancellationToken token) override {
    return _all->UndoAsync(std::move(token));
  }

 private:
  std::vector<std::shared_ptr<BlackjackDealCommand>> _deals;
  std::shared_ptr<CompositeGameCommand> _all;
};

class BlackjackHitCommand : public BlackjackDealCommand {
 public:
  using BlackjackDealCommand::BlackjackDealCommand;
  bool CanExecute() const override { return Hand().CanHit(); }
};

class BlackjackStandCommand : public BlackjackCommand {
 public:
  using BlackjackCommand::BlackjackCommand;
  bool CanExecute() const override { return !Hand().IsResolved(); }

 protected:
  Task<GameCommandResult> OnExecuteAsync(CancellationToken token) override;
  Task<GameCommandResult> OnUndoAsync(CancellationToken token) override;
};

// Base of those that cost the stake of the hand once more.
class BlackjackRaiseCommand : public BlackjackCommand {
 public:
  BlackjackRaiseCommand(BlackjackTable& table, BlackjackSeat& seat, int hand, BlackjackPurse purse)
      : BlackjackCommand(table, seat, hand), _purse(std::move(purse)), _stake(Hand().stake()) {}

  bool CanUndo() const override { return _isRaised; }

 protected:
  bool TryRaise() { return _isRaised = _purse.trySpend(_stake); }
  void TakeBack();

 private:
  BlackjackPurse _purse;
  int64_t _stake;
  bool _isRaised = false;
};

// One more card, and no other.
class BlackjackDoubleDownCommand : public BlackjackRaiseCommand {
 public:
  BlackjackDoubleDownCommand(BlackjackTable& table, BlackjackSeat& seat, int hand, BlackjackPurse purse)
      : BlackjackRaiseCommand(table, seat, hand, std::move(purse)), _deal(table, seat, hand) {}

  bool CanExecute() const override { return Hand().CanDoubleDown(); }

 protected:
  Task<GameCommandResult> OnExecuteAsync(CancellationToken token) override;
  Task<GameCommandResult> OnUndoAsync(CancellationToken token) override;

 private:
  void SetDoubled(bool isDoubled);

  BlackjackDealCommand _deal;
};

// Two hands with one of the cards each, and a new one for both.
class BlackjackSplitCommand : public BlackjackRaiseCommand {
 public:
  BlackjackSplitCommand(BlackjackTable& table, BlackjackSeat& seat, int hand, BlackjackPurse purse);

  bool CanExecute() const override { return Seat().CanSplit(Index()); }

 protected:
  Task<GameCommandResult> OnExecuteAsync(CancellationToken token) override;
  Task<GameCommandResult> OnUndoAsync(CancellationToken token) override;

 private:
  Task<> Join(CancellationToken token);

  CompositeGameCommand _deals;
};

}  // namespace gems
