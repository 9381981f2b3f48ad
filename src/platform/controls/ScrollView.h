#pragma once

#include "platform/base/Time.h"
#include "platform/canvas/touch/TouchInput.h"
#include "platform/objects/Component.h"

namespace gems {

// Moves its content behind a window, which is the content's parent: with the finger, on by itself when it is
// let go, and back from beyond the edges. Positions from 0 to 1 run from left to right and from the bottom to
// the top.
class ScrollView : public Component, public ITouchDrag, public IDragTaker, public IScrollWheel {
 public:
  Ref<Node> content;
  bool horizontal = false;  // which ways it can be dragged; code can always move it
  bool vertical = true;
  bool elastic = true;  // gives way beyond its edges, and comes back
  bool inertia = true;
  float wheelStep = 160;
  // Canvas units a second; goes down by itself.
  Vec2 velocity;
  // Once a frame when the content has moved, whoever moved it, with the normalized position.
  Delegate<Vec2> onScrolled;

  Node& viewport() const { return *content->parent(); }
  bool dragging() const { return _finger != kNone; }

  Vec2 NormalizedPosition() const;
  void SetNormalizedPosition(Vec2 position);
  void SetNormalizedX(float x);
  void SetNormalizedY(float y);
  // Slides there, unless a finger takes it.
  void GlideTo(Vec2 normalizedPosition, Seconds duration);
  void Stop();
  // Stops where it is, and nobody is told that the content has moved.
  void RestHere();

  bool CatchMotion(const Touch& touch) override;
  DragWish WishFor(const Touch& touch) const override;
  void OnDragBegin(const Touch& touch) override;
  void OnDrag(const Touch& touch) override;
  void OnDragEnd(const Touch& touch) override;
  void OnWheel(const Touch& touch, Vec2 steps) override;
  void OnLateUpdate() override;
  void OnDisable() override;

 private:
  static constexpr int kNone = -1;

  int _finger = kNone;
};

}  // namespace gems
