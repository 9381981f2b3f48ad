#pragma once

#include "platform/base/Math.h"
#include "platform/objects/Object.h"

namespace gems {

class Node;

// One finger, or the mouse, from its press to its release.
struct Touch {
  int finger = 0;
  Vec2 position;  // canvas units around the screen's centre
  Vec2 delta;     // since the last event
  Vec2 pressPosition;
  bool isDrag = false;  // it has moved far enough that some component took it as a drag
  Ref<Node> pressed;    // what it went down on
};

// What a component implements to be touched. The nearest one up the tree from the graphic that was hit gets
// the touch.
class ITouchPress {
 public:
  virtual ~ITouchPress() = default;
  virtual void OnTouchDown(const Touch& touch) = 0;
  // Also when the finger has left it meanwhile, or when the node was switched off under the finger.
  virtual void OnTouchUp(const Touch& touch) = 0;
};

// Pressed and released on the same node, and no drag in between.
class ITouchClick {
 public:
  virtual ~ITouchClick() = default;
  virtual void OnTouchClick(const Touch& touch) = 0;
};

// All components with this interface on the node that takes the drag hear of it.
class ITouchDrag {
 public:
  virtual ~ITouchDrag() = default;
  virtual void OnDragBegin(const Touch& touch) = 0;
  virtual void OnDrag(const Touch& touch) = 0;
  virtual void OnDragEnd(const Touch& touch) = 0;
};

class IScrollWheel {
 public:
  virtual ~IScrollWheel() = default;
  virtual void OnWheel(const Touch& touch, Vec2 steps) = 0;
};

}  // namespace gems
