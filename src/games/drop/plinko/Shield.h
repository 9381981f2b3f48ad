#pragma once

#include "foundation/components/TarvoBehaviour.h"
#include "frame/features/TimeLeft.h"
#include "frame/features/TimeRing.h"
#include "platform/canvas/Text.h"
#include "platform/tween/Sequence.h"

namespace gems {

// Covers a slot that pays little; as long as its time runs, the slot pays the shield's threshold.
class Shield : public TarvoBehaviour {
 public:
  Ref<Node> look;  // of one size, and made as large as the slot is wide
  Ref<Text> multiplierText;
  Ref<TimeRing> fillImage;

  // The way to the slot: out of the middle of the board to a place in the arc above it, and down.
  Tween Fly(Vec2 fromWorld, Vec2 arcWorld, Seconds delay);
  // The slot is known by its index. A time that runs already begins anew.
  void StartCountdown(int id, int64_t durationMs);
  void AnimateMultiplier(Seconds delay);
  bool IsActive() const { return _time.IsRunning(); }

  void OnUpdate() override;
  void OnRectChanged() override;
  void OnDisable() override;

 private:
  void Drop();
  void Reset();

  int _id = 0;
  TimeLeft _time;
  Tween _motion;
};

// Fills the slot that it is put into.
void BuildShield(Node& node);

}  // namespace gems
