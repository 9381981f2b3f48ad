#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "platform/base/Time.h"
#include "platform/tasks/Cancellation.h"
#include "platform/tween/Ease.h"
#include "platform/tween/OwnedCall.h"

namespace gems {

class Tweens;

constexpr int kEndless = -1;

// How the next pass of a repeated tween begins: from the start again, back the way it came, or where the last
// one ended.
enum class Loop : uint8_t { Restart, BackAndForth, Onward };

namespace detail {

enum class TweenEvent : uint8_t { Start, Update, Pass, Complete, Kill };

struct Listener {
  TweenEvent event;
  OwnedCall call;
  std::unique_ptr<Listener> next;
};

// What runs behind a Tween: a stretch of time, passed once or several times, forwards or backwards. The base
// shows nothing; it serves as a delayed call and as a gap in a sequence.
class Play {
 public:
  // It ends quietly with its owner, if it has one.
  Play(const Object* owner, Seconds length, Ease ease = Ease::Linear)
      : ease(std::move(ease)), length(ExactSeconds(length)), _owner(owner), _owned(owner != nullptr) {}
  Play(const Play&) = delete;
  Play& operator=(const Play&) = delete;
  virtual ~Play();

  // --- Set before it runs
  Ease ease;
  double delay = 0;
  double length;  // of one pass
  int passes = 1;
  Loop loop = Loop::Restart;
  bool unscaled = false;

  double TotalTime() const;
  // Since the end of its delay.
  double Elapsed() const;

  bool IsOver() const { return _over || (_owned && !_owner); }
  bool IsDone() const { return _done || IsOver(); }
  bool IsRunning() const { return _moved && !IsDone(); }
  bool BelongsTo(const Object& object) const;
  virtual void FindRunning(const Object& object, std::vector<Play*>& found);

  // To a moment after its beginning, its delay included. True when that completed it. On the way back and in
  // jumps (`quiet`) only updates are told.
  bool MoveTo(double time, bool quiet = false);
  // To where everything was, without telling anybody.
  void PutBack();
  // Its next run begins at the values it then finds, and changes them as much as the last one.
  void Renew();
  // Gives something endless an end: that of its present round.
  virtual void MakeFinite();
  void Kill();
  void Complete();
  // No more steps and no more calls, from this moment on.
  virtual void End() { _over = true; }

  // Few tweens have any of these.
  struct Rare {
    Ref<const Object> id;
    CancellationToken token;
    std::unique_ptr<Listener> listeners;
  };
  Rare& rare();
  void Listen(TweenEvent event, OwnedCall call);
  void Tell(TweenEvent event);

 protected:
  virtual void TakeStart() {}
  // A moment of one pass.
  virtual void Show(double /*at*/, bool /*quiet*/) {}
  virtual void Restore() {}
  virtual void GoOnward() {}
  virtual void KeepChange() {}

  // Callbacks may move the play or end it: whoever called them compares before going on.
  uint32_t moves() const { return _moves; }
  bool MovedSince(uint32_t moves) const { return _moves != moves || IsOver(); }
  float Share(double at) const { return length > 0 ? static_cast<float>(at / length) : 1.0f; }

 private:
  friend class gems::Tweens;

  template <typename F>
  void Try(F run);
  void ShowPass(double at, bool quiet);

  Ref<const Object> _owner;
  std::unique_ptr<Rare> _rare;
  double _time = kHair;
  int _pass = 0;
  uint32_t _moves = 0;
  uint32_t _slot = 0;
  uint8_t _heard = 0;  // the events that have listeners
  bool _owned;
  bool _begun = false;  // the start values are known
  bool _started = false;
  bool _moved = false;  // it has changed something since it was put back
  bool _done = false;
  bool _over = false;
  bool _broken = false;  // it threw; its time goes on, so that whoever waits for it does too
};

}  // namespace detail
}  // namespace gems
