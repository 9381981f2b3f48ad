#pragma once

#include "platform/canvas/Graphic.h"
#include "platform/canvas/touch/TouchInput.h"
#include "platform/tasks/Task.h"

namespace gems {

// A card that comes in with a pop and leaves to the side: when its owner discards it, or when the player
// drags it far enough.
class SwipeCard : public Component, public ITouchDrag, public IDragTaker {
 public:
  Ref<Node> targetRect = node();
  Ref<Node> grip = node();  // by which it is dragged; what else lies on it has other uses for a finger
  Ref<CanvasGroup> canvasGroup;
  bool enableInput = true;
  float rotationMultiplier = 6;  // degrees for each width of the canvas
  float swipeThreshold = 0.35f;  // of that width: further away, it leaves when it is let go
  Seconds dismissDuration = 0.25s;
  int wayToParent = 1;  // from the card up to the canvas

  Delegate<> onLeaving;

  Task<> Bring();
  // It can't be caught again.
  Task<> DiscardAsync(bool toRight);
  void Discard(bool toRight) { DiscardAsync(toRight).Forget(); }
  bool IsLeaving() const { return _isLeaving; }
  // A finger that drags it loses it.
  void Return();

  bool CatchMotion(const Touch&) override { return false; }
  DragWish WishFor(const Touch& touch) const override;
  void OnDragBegin(const Touch& touch) override;
  void OnDrag(const Touch& touch) override;
  void OnDragEnd(const Touch& touch) override;

 private:
  float CanvasWidth() const;

  bool _isDragged = false, _isLeaving = false;
};

}  // namespace gems
