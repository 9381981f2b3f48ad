/*
 * A source and its tokens share one State: the flag, the callbacks and weak links to the states
 * that follow it. Cancel sets the flag, cancels the linked states and then runs the callbacks.
 * OnCancelled stores a callback or, when the flag is set, calls it directly.
 */
#include "platform/tasks/Cancellation.h"

#include <utility>

#include "platform/base/Guard.h"

namespace gems {

struct CancellationToken::State {
  bool cancelled = false;
  std::vector<std::function<void()>> callbacks;
  std::vector<std::weak_ptr<State>> linked;

  void Cancel() {
    // The flag is set before anything else runs, so a callback that cancels again returns here,
    // and one that registers another has that called at once instead of stored.
    if (std::exchange(cancelled, true)) return;
    for (auto& other : std::exchange(linked, {})) {
      if (auto state = other.lock()) state->Cancel();
    }
    for (auto& callback : std::exchange(callbacks, {})) Guarded("Cancellation", callback);
  }
};

bool CancellationToken::cancelled() const { return _state && _state->cancelled; }

void CancellationToken::OnCancelled(std::function<void()> callback) const {
  if (!_state) return;
  if (_state->cancelled) {
    callback();
  } else {
    _state->callbacks.push_back(std::move(callback));
  }
}

CancellationSource::CancellationSource() : _state(std::make_shared<CancellationToken::State>()) {}

CancellationSource CancellationSource::Linked(const CancellationToken& a, const CancellationToken& b) {
  CancellationSource source;
  for (const CancellationToken& token : {a, b}) {
    if (!token._state) continue;
    if (token.cancelled()) source.Cancel();
    // A token can live as long as the app and be linked in every round.
    std::erase_if(token._state->linked, [](const auto& other) { return other.expired(); });
    token._state->linked.push_back(source._state);
  }
  return source;
}

void CancellationSource::Cancel() {
  const auto state = _state;  // a callback may destroy the source
  state->Cancel();
}

}  // namespace gems
