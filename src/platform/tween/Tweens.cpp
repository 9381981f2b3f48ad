/*
 * Owns the running tweens, steps them in Update and resolves the handles to them. A handle is a
 * slot number with a version: Add fills the slot, Find compares the version, Release clears it.
 * Tweens that are over stay in _running until the sweep at the end of Update, so code that walks
 * the list must expect null and finished entries.
 */
#include "platform/tween/Tweens.h"

#include <algorithm>

#include "platform/app/Clock.h"

namespace gems {
namespace {

// Never used twice, so that a handle of one app means nothing to the next.
uint32_t latestVersion = 0;

}  // namespace

Tweens::Tweens() = default;

Tweens::~Tweens() {
  // What callbacks hold may start or kill tweens when it is released.
  while (!_running.empty()) {
    // Taken off the list before it is destroyed at the end of the round, so whatever its release
    // calls finds the list whole. Tweens added by that are destroyed in a later round.
    const auto last = std::move(_running.back());
    _running.pop_back();
  }
}

void Tweens::Update() {
  const Clock& clock = Clock::Get();
  // Deltas are floats, which add up to a visible error; times are exact.
  const bool isNextFrame = clock.frame() == std::exchange(_frame, clock.frame()) + 1;
  const double gameBefore = std::exchange(_gameTime, clock.ExactTime());
  const double unscaledBefore = std::exchange(_unscaledTime, clock.ExactUnscaledTime());
  // After skipped frames the difference would span the whole gap: if frame 50 follows 41 here, the
  // clock's own delta is used instead.
  const double game = isNextFrame ? _gameTime - gameBefore : clock.DeltaTime().count();
  const double unscaled = isNextFrame ? _unscaledTime - unscaledBefore : clock.UnscaledDeltaTime().count();

  bool someEnded = false;
  // Fixed before the loop, as callbacks may append tweens. An index, unlike an iterator, outlasts
  // the reallocation this can bring.
  const size_t count = _running.size();
  for (size_t i = 0; i < count; ++i) {
    detail::Play* play = _running[i].get();
    if (play) Step(*play, play->unscaled ? unscaled : game);
    someEnded |= !play || play->IsOver();
  }
  if (!someEnded) return;

  const auto hasEnded = [](const auto& play) { return !play || play->IsOver(); };
  const auto end = std::stable_partition(_running.begin(), _running.end(), std::not_fn(hasEnded));
  // Ended tweens leave _running first and are destroyed last, when the list is whole again, as
  // their release may start or kill others. The stable partition keeps the rest in starting order.
  std::move(end, _running.end(), std::back_inserter(_ended));
  _running.erase(end, _running.end());
  _ended.clear();
}

void Tweens::Step(detail::Play& play, double time) {
  if (play._rare && play._rare->token.cancelled()) play.Kill();
  if (play.IsOver()) return;
  if (play.MoveTo(play._time + time)) play.End();
}

int Tweens::count() const {
  return static_cast<int>(std::count_if(_running.begin(), _running.end(),
                                        [](const auto& play) { return play && !play->IsDone(); }));
}

void Tweens::Kill(const Object& object) {
  // Gathered before the first Kill, so _running may grow meanwhile without upsetting the walk.
  for (detail::Play* play : FindRunning(object)) play->Kill();
}

void Tweens::Complete(const Object& object) {
  for (detail::Play* play : FindRunning(object)) play->Complete();
}

std::vector<detail::Play*> Tweens::FindRunning(const Object& object) const {
  std::vector<detail::Play*> found;
  for (const auto& play : _running) {
    if (play && !play->IsDone()) play->FindRunning(object, found);
  }
  return found;
}

// --- Handles

Tween Tweens::Add(std::unique_ptr<detail::Play> play) {
  if (_freeSlots.empty()) {
    _freeSlots.push_back(static_cast<uint32_t>(_slots.size()));
    _slots.emplace_back();
  }
  Tween tween;
  tween._slot = play->_slot = _freeSlots.back();
  tween._version = ++latestVersion;
  _freeSlots.pop_back();
  // The fresh version makes handles of the slot's former tween miss in Find. Slot 0 is never
  // handed out, so it stays empty.
  _slots[tween._slot] = {play.get(), tween._version};
  _running.push_back(std::move(play));
  return tween;
}

detail::Play* Tweens::Find(const Tween& tween) const {
  if (tween._slot >= _slots.size()) return nullptr;
  const Slot& slot = _slots[tween._slot];
  return slot.version == tween._version ? slot.play : nullptr;
}

void Tweens::Release(const detail::Play& play) {
  _slots[play._slot] = {};
  _freeSlots.push_back(play._slot);
}

std::unique_ptr<detail::Play> Tweens::Take(const detail::Play& play) {
  const auto found = std::find_if(_running.rbegin(), _running.rend(),
                                  [&](const auto& running) { return running.get() == &play; });
  // Leaves a null in its place, so the positions that a running Update counts by do not shift. Its
  // sweep removes the null.
  return found == _running.rend() ? nullptr : std::move(*found);
}

}  // namespace gems
