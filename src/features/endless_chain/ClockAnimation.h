#pragma once

#include "foundation/components/TarvoBehaviour.h"
#include "platform/tween/Sequence.h"

namespace gems {

// A hand that ticks a quarter turn on with every second.
class ClockAnimation : public TarvoBehaviour {
 public:
  Ref<Node> clockHand;

  void OnEnable() override { StartRoutine(Tick()); }

 private:
  Routine Tick() {
    for (float angle = -90;; angle -= 90) {
      Tween::Turn(clockHand, angle, 0.5s, {Ease::OutElastic, 0.7f});
      co_yield 1s;
    }
  }
};

}  // namespace gems
