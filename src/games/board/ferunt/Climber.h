#pragma once

#include "platform/canvas/Image.h"
#include "platform/tween/Tween.h"

namespace gems {

// Climbs the tower from window to window with a lamp on its head, and sits in the last one with its gem.
class Climber : public Component {
 public:
  static constexpr Seconds kJump = 0.36s;  // until it sits in the next window

  Ref<Node> tail, gem, leftArm, rightArm;
  Ref<Image> head;

  // Beside the foot of the tower, looking up over the edge of the panel.
  void WaitBelow(const Node& window);
  void JumpInto(const Node& window);
  // Out of its window, and holds on with one arm.
  void Slip();
  // After that, back to where it sat.
  void ClimbBack();
  void Cheer();

  void OnEnable() override;

 private:
  enum class Feeling { Calm, Hurt, Happy };

  void Show(Feeling feeling);
  void Rest();
  Vec2 SeatIn(const Node& window) const;

  Vec2 _seat;
  float _lowest = 0;  // where its face is still seen
  bool _hasGem = false;
  Tween _motion;
};

Climber& AddClimber(Node& tower);

}  // namespace gems
