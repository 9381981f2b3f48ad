#pragma once

#include "foundation/components/TarvoBehaviour.h"
#include "foundation/timer/Timer.h"
#include "games/drop/plinko/TimeRing.h"
#include "platform/canvas/Text.h"
#include "platform/tween/Sequence.h"

namespace gems {

// Covers a slot that pays little; as long as it counts down, the slot pays the shield's threshold.
class Shield : public TarvoBehaviour {
 public:
  Ref<Text> multiplierText;
  Ref<TimeRing> fillImage;

  // The way to the slot: out of the middle of the board to a place in the arc above it, and down.
  Sequence Fly(Vec2 fromWorld, Vec2 arcWorld, Seconds delay);
  // The slot is known by its index. A running countdown begins anew.
  void StartCountdown(int id, int64_t durationMs);
  void AnimateMultiplier(Seconds delay);
  bool IsActive() const { return _timer && _timer->IsRunning(); }

  void OnDisable() override;

 private:
  void OnElapsed() { fillImage->share = 1 - _timer->Progress(); }
  void OnTimeOver();
  void Reset();

  int _id = 0;
  std::unique_ptr<Timer> _timer;
};

}  // namespace gems
