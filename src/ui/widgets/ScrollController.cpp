#include "ui/widgets/ScrollController.h"

#include "platform/tween/Sequence.h"

namespace gems {

void ScrollController::OnDragBegin(const Touch& /*touch*/) {
  _return.Kill();
  if (!_isScrolling) _startPos = scrollRect->content->anchoredPosition();
  _isScrolling = true;
}

void ScrollController::OnDragEnd(const Touch& /*touch*/) {
  ReturnAfter(interval);
  scrollRect->SetEnabled(interval.count() > 0);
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
