/*
 * Turns a time into a state. MoveTo finds the pass and the moment within it, lets the subclass
 * show that through Show, and tells the listeners on the way. The subclass hooks run inside Try,
 * which stops calling them after a failure. Listeners may move or end the play themselves, so
 * MoveTo compares _moves after calling out and gives up once it has been overtaken.
 */
#include "platform/tween/Play.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "platform/base/Guard.h"
#include "platform/tween/Tweens.h"

namespace gems::detail {
namespace {

// Repeating something shorter would only keep the processor busy.
constexpr double kShortestPass = 1e-4;

}  // namespace

Play::~Play() {
  if (_slot && Tweens::Exists()) Tweens::Get().Release(*this);
}

double Play::TotalTime() const {
  return passes < 0 ? std::numeric_limits<double>::infinity() : delay + length * passes;
}

double Play::Elapsed() const { return std::max(0.0, std::min(_time, TotalTime()) - delay); }

bool Play::BelongsTo(const Object& object) const {
  return _owner == &object || (_rare && _rare->id == &object);
}

void Play::FindRunning(const Object& object, std::vector<Play*>& found) {
  if (BelongsTo(object)) found.push_back(this);
}

template <typename F>
void Play::Try(F run) {
  if (!_broken && !Guarded("Tween", run)) _broken = true;
}

bool Play::MoveTo(double time, bool quiet) {
  if (IsOver()) return false;
  const uint32_t move = ++_moves;
  const double at = time - delay;
  if (at < 0) PutBack();
  _time = time;
  if (at < 0) return false;

  _moved = true;
  if (!std::exchange(_started, true)) Tell(TweenEvent::Start);
  if (MovedSince(move)) return false;
  // PutBack leaves _begun set, so a rewound play keeps its first start values; Renew clears it to
  // have them taken anew.
  if (!std::exchange(_begun, true)) Try([this] { TakeStart(); });

  // At its end, or when too short to divide, it goes straight to the last pass; an endless one
  // that short takes one pass per move.
  int pass = passes < 0 ? _pass + 1 : passes - 1;
  double within = length;
  if (length > kShortestPass && time < TotalTime()) {
    // With length 2 and delay 1, time 6 gives at = 5: pass 2, and 1 within it. Rounding could lift
    // the quotient to `passes` just before the end, hence the limit.
    pass = static_cast<int>(at / length);
    if (passes > 0) pass = std::min(pass, passes - 1);
    within = pass == 0 ? at : at - pass * length;
  }
  // Passes that a long frame skips are still shown at their ends, because Onward builds on the
  // values reached there.
  while (_pass < pass) {
    ShowPass(length, quiet);
    if (MovedSince(move)) return false;
    ++_pass;
    if (!quiet) Tell(TweenEvent::Pass);
    if (MovedSince(move)) return false;
    if (loop == Loop::Restart) Try([this] { Restore(); });
    if (loop == Loop::Onward) Try([this] { GoOnward(); });
  }
  for (; _pass > pass; --_pass) ShowPass(0, true);  // the sequence around it is on its way back

  ShowPass(within, quiet);
  if (MovedSince(move)) return false;
  Tell(TweenEvent::Update);
  if (MovedSince(move)) return false;

  const bool wasDone = std::exchange(_done, time >= TotalTime());
  if (!_done || wasDone || quiet) return false;
  Tell(TweenEvent::Pass);
  if (MovedSince(move)) return false;
  Tell(TweenEvent::Complete);
  return true;
}

void Play::ShowPass(double at, bool quiet) {
  const bool back = loop == Loop::BackAndForth && _pass % 2 == 1;
  Try([&] { Show(back ? length - at : at, quiet || back); });
}

void Play::PutBack() {
  if (!_moved) return;
  ++_moves;
  _time = kHair;
  _pass = 0;
  _moved = _done = false;
  if (_begun && !IsOver()) Try([this] { Restore(); });
}

void Play::Renew() {
  if (_begun) KeepChange();
  _pass = 0;
  _begun = _moved = _done = false;
}

void Play::MakeFinite() {
  if (passes >= 0) return;
  passes = _pass + 1;
  // In pass 0 this makes 1 + 1 = 2 passes, in pass 1 it stays at 2, so it ends where it began.
  if (loop == Loop::BackAndForth) passes += passes % 2;
}

void Play::Kill() {
  if (IsDone()) return;
  // Over before anybody hears of it: a listener that kills it again gets no second round of calls.
  End();
  Tell(TweenEvent::Kill);
}

void Play::Complete() {
  if (IsDone()) return;
  MakeFinite();
  MoveTo(TotalTime());
  End();
}

Play::Rare& Play::rare() {
  if (!_rare) _rare = std::make_unique<Rare>();
  return *_rare;
}

void Play::Listen(TweenEvent event, OwnedCall call) {
  _heard |= 1 << static_cast<int>(event);
  auto* last = &rare().listeners;
  while (*last) last = &(*last)->next;
  *last = std::make_unique<Listener>(Listener{event, std::move(call), nullptr});
}

void Play::Tell(TweenEvent event) {
  // A set bit also means that _rare exists, since Listen makes both.
  if (!(_heard & 1 << static_cast<int>(event))) return;
  for (const Listener* listener = _rare->listeners.get(); listener; listener = listener->next.get()) {
    if (listener->event != event) continue;
    if (_over && event < TweenEvent::Complete) return;
    listener->call(" (tween)");
  }
}

}  // namespace gems::detail
