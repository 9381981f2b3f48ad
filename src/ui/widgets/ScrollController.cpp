/*
 * Remembers where the content stood when a drag began and sends it back there after the finger
 * lets go, following one finger at a time.
 */
#include "ui/widgets/ScrollController.h"

#include "platform/tween/Sequence.h"

namespace gems {

void ScrollController::OnDragBegin(const Touch& touch) {
  if (!scrollRect->enabled()) return;
  _finger = touch.finger;
  _return.Kill();
  // A drag that interrupts the return keeps the old start; otherwise the place to return to would
  // drift with each grab.
  if (!_isScrolling) _startPos = scrollRect->content->anchoredPosition();
  _isScrolling = true;
}

void ScrollController::OnDragEnd(const Touch& touch) {
  if (touch.finger != _finger) return;
  _finger = kNone;
  ReturnAfter(interval);
  // With an interval the view stays on, so a new drag can cancel the return; without one it is off
  // until Arrive.
  scrollRect->SetEnabled(interval.count() > 0);
}

Tween ScrollController::ResetToStart() {
  _finger = kNone;
  return ReturnAfter({});
}

Tween ScrollController::ReturnAfter(Seconds wait) {
  _return.Kill();
  Sequence way;
  way.Wait(wait);
  way.Call({scrollRect, &ScrollView::Stop});
  way.Append(Tween::Move(scrollRect->content, _startPos, resetDuration, Ease::OutCubic));
  way.Call({*this, &ScrollController::Arrive});
  return _return = way;
}

void ScrollController::Arrive() {
  scrollRect->SetEnabled(true);
  _isScrolling = false;
}

}  // namespace gems
