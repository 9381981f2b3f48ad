/*
 * Runs a list of plays as if it were one. Sequence is the handle: it takes each step out of Tweens
 * and gives it to a Timeline, which owns it from then on and drives it with its own time. The
 * Timeline sorts the steps by start and by end when it first runs, so they have to be in before
 * that. Show then goes forwards through GoTo or back through GoBackTo, and _at and _ended remember
 * how far it has come.
 */
#include "platform/tween/Sequence.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>

#include "platform/tween/Tweens.h"

namespace gems {
namespace detail {

class Timeline final : public Play {
 public:
  Timeline() : Play(nullptr, 0s) {}

  void Add(double at, std::unique_ptr<Play> play) {
    // Order fills _byEnd, so entries in it mean that the steps have been sorted; one more would be
    // missing from both orders.
    if (!_byEnd.empty()) throw std::logic_error("A sequence that runs takes no more steps");
    _lastStart = at;
    _steps.push_back({at, std::move(play)});
    length = std::max(length, _steps.back().End());
  }
  double lastStart() const { return _lastStart; }

  void FindRunning(const Object& object, std::vector<Play*>& found) override {
    // A match on the sequence itself stands for all its steps, so they are not listed as well.
    if (BelongsTo(object)) return found.push_back(this);
    for (const Step& step : _steps) {
      if (step.play->IsRunning()) step.play->FindRunning(object, found);
    }
  }
  void MakeFinite() override {
    Play::MakeFinite();
    length = 0;
    for (const Step& step : _steps) {
      step.play->MakeFinite();
      // What was appended after an endless step starts at infinity. It is left out here, or the
      // length would stay infinite.
      if (std::isfinite(step.start)) length = std::max(length, step.End());
    }
    Order();
  }
  void End() override {
    Play::End();
    // A step in the middle of its own MoveTo notices this through MovedSince and stops too.
    for (const Step& step : _steps) step.play->End();
  }

 protected:
  void TakeStart() override { Order(); }

  // An equal time counts as forwards, so a step of no length at 0 runs on the very first move.
  void Show(double at, bool quiet) override { at >= _at ? GoTo(at, quiet) : GoBackTo(at); }

  void Restore() override {
    // Last start first: when two steps change one value, the earlier one has the last word and
    // puts back the original.
    for (size_t i = _byStart.size(); i-- > 0;) _steps[_byStart[i]].play->PutBack();
    _at = 0;
    _ended = 0;
  }
  void GoOnward() override {
    for (const Step& step : _steps) step.play->Renew();
    _at = 0;
    _ended = 0;
  }
  void KeepChange() override { GoOnward(); }

 private:
  struct Step {
    double start;
    std::unique_ptr<Play> play;
    double End() const { return start + play->TotalTime(); }
  };

  // For steps from 0 to 3 and from 1 to 2, _byStart is 0, 1 and _byEnd is 1, 0. The sorts are
  // stable, so that equal times keep the order of the list.
  void Order() {
    _byEnd.resize(_steps.size());
    for (size_t i = 0; i < _steps.size(); ++i) _byEnd[i] = i;
    _byStart = _byEnd;
    std::stable_sort(_byStart.begin(), _byStart.end(),
                     [this](size_t a, size_t b) { return _steps[a].start < _steps[b].start; });
    std::stable_sort(_byEnd.begin(), _byEnd.end(),
                     [this](size_t a, size_t b) { return _steps[a].End() < _steps[b].End(); });
  }

  // What ends on the way does so in the order of time, however long the frame; then what goes on has its say,
  // in the order of the list.
  void GoTo(double at, bool quiet) {
    const uint32_t move = moves();
    _at = at;
    for (; _ended < _steps.size(); ++_ended) {
      const Step& step = _steps[_byEnd[_ended]];
      if (step.End() > at) break;
      step.play->MoveTo(step.play->TotalTime(), quiet);
      // Leaves before ++_ended. A callback that rewound the sequence has set _ended to 0, and
      // counting on would skip a step.
      if (MovedSince(move)) return;
    }
    for (const Step& step : _steps) {
      if (step.start > at || step.End() <= at) continue;
      step.play->MoveTo(at - step.start, quiet);
      if (MovedSince(move)) return;
    }
  }

  // With steps 0 to 1, 1 to 2 and 2 to 3, going from 3 back to 1.5 lowers _ended to 1, puts the
  // third back and shows the second at 0.5. The first stays at its end.
  void GoBackTo(double at) {
    const uint32_t move = moves();
    _at = at;
    while (_ended > 0 && _steps[_byEnd[_ended - 1]].End() > at) --_ended;
    for (size_t i = _byStart.size(); i-- > 0 && _steps[_byStart[i]].start >= at;)
      _steps[_byStart[i]].play->PutBack();
    for (const Step& step : _steps) {
      if (step.start >= at || step.End() <= at) continue;
      step.play->MoveTo(at - step.start, true);
      if (MovedSince(move)) return;
    }
  }

  std::vector<Step> _steps;
  std::vector<size_t> _byStart, _byEnd;
  size_t _ended = 0;  // so many of _byEnd are behind us
  double _at = 0;
  double _lastStart = 0;
};

}  // namespace detail

Sequence::Sequence() : Tween(std::make_unique<detail::Timeline>()) {}

detail::Timeline* Sequence::Find() const { return static_cast<detail::Timeline*>(Tween::Find()); }

Sequence& Sequence::Add(double at, const Tween& step) {
  detail::Timeline* timeline = Find();
  const detail::Play* play = step.Find();
  if (!timeline || !play) return *this;
  if (play == timeline) throw std::logic_error("A sequence can't be a step of itself");
  // From here on the sequence owns the step. The test for itself has to come first, or the
  // timeline would end up owning itself.
  auto taken = Tweens::Get().Take(*play);
  if (!taken) throw std::logic_error("A tween can be a step of one sequence only");
  timeline->Add(at, std::move(taken));
  return *this;
}

Sequence& Sequence::Append(const Tween& step) {
  const auto* timeline = Find();
  // The length reaches to the latest end, not that of the last step: after a step of 1 s joined by
  // one of 3 s, the next starts at 3.
  return Add(timeline ? timeline->length : 0, step);
}

Sequence& Sequence::Join(const Tween& step) {
  const auto* timeline = Find();
  return Add(timeline ? timeline->lastStart() : 0, step);
}

Sequence& Sequence::Insert(Seconds at, const Tween& step) { return Add(ExactSeconds(at), step); }

Sequence& Sequence::Wait(Seconds time) { return Append(Tween::After(time, {})); }
// The call is the Complete event of a play without length, so a quiet move passes over it in
// silence.
Sequence& Sequence::Call(OwnedCall call) { return Append(Tween::After(0s, std::move(call))); }
Sequence& Sequence::CallAt(Seconds at, OwnedCall call) {
  return Insert(at, Tween::After(0s, std::move(call)));
}

Seconds Sequence::length() const {
  // One pass only, without the sequence's own delay and repeats.
  const auto* timeline = Find();
  return Seconds(timeline ? static_cast<float>(timeline->length) : 0);
}

}  // namespace gems
