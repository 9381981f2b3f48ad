#pragma once

#include <vector>

#include "platform/canvas/Image.h"
#include "platform/tween/Sequence.h"
#include "tutorial/core/SwipeDetector.h"

namespace gems {

enum class TutorialPointerType { Arrow, Hand, Swipe, MoveAndClick };

// How something is pointed at.
struct PointerArgs {
  TutorialPointerType type = TutorialPointerType::Hand;
  // The tip's place around the target's middle: clockwise from above, and so far outside the circle that
  // holds the target.
  float angle = 90;
  float radiusOffset = 0;
  Vec2 offset;
  bool faceCenter = false;  // turned towards the middle, not upright
  Color color;              // of an arrow

  // MoveAndClick: where the hand comes from, and for how long it rests after its tap.
  Vec2 moveFrom{100, -100};
  Seconds moveDuration = 1s, stayDuration = 1s;

  // Swipe: the way of the finger, seen from the tip's place.
  std::vector<Vec2> path;

  // A finger on the target itself: beside what is written in its middle or, where there is no room, below it.
  static PointerArgs On(const Node& target);
  // Upside down, where it would cover what is below.
  static PointerArgs FromAbove(const Node& target);
  // A finger that goes that way over it; `from` is seen from its middle.
  static PointerArgs Along(Vec2 from, Vec2 way, const Node& target);
  static PointerArgs Along(const SwipePath& path, const Node& target);
};

// Points at something until it is destroyed, and stays with it when that moves. It is never in the way of a
// finger.
class TutorialPointer : public Component {
 public:
  void Show(const Ref<Node>& target, const PointerArgs& args);
  const Ref<Node>& target() const { return _target; }

  void OnLateUpdate() override { Follow(); }

 private:
  void Follow();
  bool ComesFromLeft() const;
  Sequence Motion();
  Sequence Press();
  Sequence Tap();
  Sequence MoveAndTap();
  Sequence Swipe();

  Ref<Node> _target;
  PointerArgs _args;
  Ref<Image> _picture;  // held at its tip
  Ref<Node> _light;
  Vec2 _toTarget;  // the way in which it presses
};

// A new one, on the target.
TutorialPointer& AddPointer(Node& parent, const Ref<Node>& target, const PointerArgs& args);

}  // namespace gems
