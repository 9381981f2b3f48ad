#pragma once

#include "platform/tween/Tween.h"

namespace gems {

namespace detail {
class Timeline;
}

// Several tweens on one timeline, started, stopped and repeated as one. It may hold other sequences. Set a
// tween up before it goes in: from then on its time is the sequence's. Steps run in the order in which they
// are listed, so a step can set what a later one at the same time begins with.
//
//   Sequence pop;
//   pop.Append(Tween::Scale(badge, 1.2f, 0.1s, Ease::OutBack));
//   pop.Call({*this, &Badge::ShowNumber});
//   pop.Append(Tween::Scale(badge, 1, 0.1s)).Join(Tween::Fade(glow, 0, 0.1s));
//   pop.OnComplete(...);
//
// An empty one completes as well. To remember a running one, keep it as a Tween.
class Sequence : public Tween {
 public:
  Sequence();

  // After everything that is in it.
  Sequence& Append(const Tween& step);
  // Together with what was put in last.
  Sequence& Join(const Tween& step);
  Sequence& Insert(Seconds at, const Tween& step);

  Sequence& Wait(Seconds time);
  Sequence& Call(OwnedCall call);
  Sequence& CallAt(Seconds at, OwnedCall call);

  Seconds length() const;

 private:
  detail::Timeline* Find() const;
  Sequence& Add(double at, const Tween& step);
};

}  // namespace gems
