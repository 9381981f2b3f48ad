#pragma once

#include "platform/controls/ScrollView.h"

namespace gems {

// The player may look around in a scroll view; when the finger lets go, its content returns to where it was.
// Whoever switches the view off moves the content himself: a drag that begins meanwhile does nothing.
class ScrollController : public Component, public ITouchDrag {
 public:
  Ref<ScrollView> scrollRect = Get<ScrollView>();  // on the same node, to hear of its drags
  Seconds resetDuration = 0.5s;
  Seconds interval{};  // before it returns; without one it can't be dragged again until it is back

  // From the first touch until it is back.
  bool IsScrolling() const { return _isScrolling; }
  // Without the interval, also from under a finger.
  Tween ResetToStart();

  void OnDragBegin(const Touch& touch) override;
  void OnDrag(const Touch& /*touch*/) override {}
  void OnDragEnd(const Touch& touch) override;

 private:
  static constexpr int kNone = -1;

  Tween ReturnAfter(Seconds wait);
  void Arrive();

  Vec2 _startPos;
  Tween _return;
  bool _isScrolling = false;
  int _finger = kNone;  // that drags it
};

}  // namespace gems
