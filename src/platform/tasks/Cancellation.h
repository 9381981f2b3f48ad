#pragma once

#include <exception>
#include <functional>
#include <memory>
#include <vector>

namespace gems {

// Leaves an await whose token was cancelled. Silent when nobody awaits the task that it ends.
class OperationCancelled : public std::exception {
 public:
  const char* what() const noexcept override { return "The operation was cancelled."; }
};

// Says whether somebody called it off. A default token is never cancelled.
class CancellationToken {
 public:
  CancellationToken() = default;

  bool cancelled() const;
  bool canBeCancelled() const { return _state != nullptr; }
  void ThrowIfCancelled() const {
    if (cancelled()) throw OperationCancelled();
  }
  // Called once, inside Cancel, or at once when it is too late.
  void OnCancelled(std::function<void()> callback) const;

 private:
  friend class CancellationSource;
  struct State;
  explicit CancellationToken(std::shared_ptr<State> state) : _state(std::move(state)) {}

  std::shared_ptr<State> _state;
};

class CancellationSource {
 public:
  CancellationSource();
  // Cancelled with either of the two, or by itself.
  static CancellationSource Linked(const CancellationToken& a, const CancellationToken& b = {});

  CancellationToken token() const { return CancellationToken(_state); }
  bool cancelled() const { return token().cancelled(); }
  void Cancel();

 private:
  std::shared_ptr<CancellationToken::State> _state;
};

}  // namespace gems
