/*
 * Implements the handle to a running play. A Tween holds only a slot and a version; its methods
 * look the play up in Tweens through Find and do nothing when it is gone, which is why old handles
 * can be kept and copied. The settings change the play directly and return the handle for
 * chaining. EndsTweens ties tweens to a node, and Await turns the end of one into a task.
 */
#include "platform/tween/Tween.h"

#include "platform/objects/Component.h"
#include "platform/tasks/Waits.h"
#include "platform/tween/Tweens.h"

namespace gems {

using detail::Play;

Tween::Tween(std::unique_ptr<Play> play) : Tween(Tweens::Get().Add(std::move(play))) {}

Tween Tween::After(Seconds time, OwnedCall call) {
  // The call's owner becomes the play's, so the delayed call lapses with it. It is read before the
  // call is moved away, as the object of a member call is evaluated before the arguments.
  return Tween(std::make_unique<Play>(call.owner(), time)).OnComplete(std::move(call));
}

Play* Tween::Find() const { return _version != 0 && Tweens::Exists() ? Tweens::Get().Find(*this) : nullptr; }

Tween Tween::Delay(Seconds delay) const {
  if (Play* play = Find()) play->delay = ExactSeconds(delay);
  return *this;
}

Tween Tween::Unscaled() const {
  if (Play* play = Find()) play->unscaled = true;
  return *this;
}

Tween Tween::Loops(int passes, Loop loop) const {
  if (Play* play = Find()) {
    // No passes at all would make the last pass number -1. Any negative count is endless.
    play->passes = passes == 0 ? 1 : passes;
    play->loop = loop;
  }
  return *this;
}

Tween Tween::Id(const Object& id) const {
  if (Play* play = Find()) play->rare().id = &id;
  return *this;
}

Tween Tween::On(detail::TweenEvent event, OwnedCall call) const {
  if (Play* play = Find()) play->Listen(event, std::move(call));
  return *this;
}

namespace {

// Hears when its node is switched off, even if it is on again before the next frame, as things from pools
// are.
class EndsTweens final : public Component {
 public:
  ~EndsTweens() override { KillAll(); }

  void Add(const Tween& tween) {
    // Drops the finished ones on each addition, or the list of a long-lived node would keep
    // growing.
    std::erase_if(_tweens, [](const Tween& known) { return !known.active(); });
    _tweens.push_back(tween);
  }
  void OnDisable() override { KillAll(); }

 private:
  void KillAll() {
    // The list is emptied before the first Kill, because an OnKill listener may add to it or
    // switch the node off again while this loop runs.
    for (const Tween& tween : std::exchange(_tweens, {})) tween.Kill();
  }

  std::vector<Tween> _tweens;
};

}  // namespace

Tween Tween::EndWith(const Ref<Node>& node) const {
  node->GetOrAdd<EndsTweens>().Add(*this);
  return *this;
}

bool Tween::active() const {
  const Play* play = Find();
  return play && !play->IsDone();
}

Seconds Tween::elapsed() const {
  const Play* play = Find();
  return Seconds(play ? static_cast<float>(play->Elapsed()) : 0);
}

void Tween::Rewind() const {
  if (Play* play = Find()) play->PutBack();
}

void Tween::Kill() const {
  if (Play* play = Find()) play->Kill();
}

void Tween::Complete() const {
  if (Play* play = Find()) play->Complete();
}

namespace {

// Both parameters are copies: the coroutine goes on after the call, when a temporary handle would
// be gone. A killed tween ends the wait normally, while a cancelled token kills the tween and
// passes the exception on.
Task<> WaitForEnd(Tween tween, CancellationToken token) {
  try {
    co_await Until([tween] { return !tween.active(); }, token);
  } catch (const OperationCancelled&) {
    tween.Kill();
    throw;
  }
}

}  // namespace

Task<> Tween::Await(CancellationToken token) const {
  // Known to the tween too: it must not take another step when it is cancelled by a tween before it.
  if (Play* play = Find(); play && token.canBeCancelled()) play->rare().token = token;
  return WaitForEnd(*this, std::move(token));
}

void KillTweens(const Object& object) { Tweens::Get().Kill(object); }
void CompleteTweens(const Object& object) { Tweens::Get().Complete(object); }

}  // namespace gems
