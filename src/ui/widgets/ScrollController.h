#pragma once

#include "platform/controls/ScrollView.h"

namespace gems {

// The player may look around in a scroll view; when the finger lets go, its content returns to where it was.
class ScrollController : public Component, public ITouchDrag {
 public:
  Ref<ScrollView> scrollRect = Get<ScrollView>();  // on the same node, to hear of its drags
  Seconds resetDuration = 0.5s;
  Seconds interval{};  // before it returns; without one it can't be dragged again until it is back

  // From the first touch until it is back.
  bool IsScrolling() const { return _isScrolling; }
  // Without the interval.
  Tween ResetToStart() { return ReturnAfter({}); }

  void OnDragBegin(const Touch& touch) override;
  void OnDrag(const Touch& /*touch*/) override {}
  void OnDragEnd(const Touch& touch) override;

 private:
  Tween ReturnAfter(Seconds wait);
  void Arrive();

  Vec2 _startPos;
  Tween _return;
  bool _isScrolling = false;
};

}  // namespace gems
