#include "ui/widgets/PinnedRowListView.h"

namespace gems {

void PinnedRowListView::OnLateUpdate() {
  const Pin pin = FindPin();
  if (std::exchange(_pin, pin) == pin) return;
  if (pinnedTopRow) pinnedTopRow->SetActive(pin == Pin::Top);
  if (pinnedBottomRow) pinnedBottomRow->SetActive(pin == Pin::Bottom);
}

PinnedRowListView::Pin PinnedRowListView::FindPin() const {
  if (itemCount() == 0) return Pin::None;
  if (firstShown() == endShown()) return _pin;  // it has no size yet
  const ListRow* row = Row(userDataIndex);
  // A row that isn't built lies outside the shown range, so its index tells the side: from the
  // top, -1 comes before the first shown row and gives Top; in the other order it gives Bottom.
  if (!row) return (userDataIndex < firstShown()) == (order == Order::FromTop) ? Pin::Top : Pin::Bottom;

  const Node& viewport = scroll->viewport();
  const Rect seen = row->node().RectIn(viewport), window = viewport.LocalRect();
  const float top = topOffset.value_or(RowHeight()), bottom = bottomOffset.value_or(top);
  if (seen.min.y > window.max.y - top) return Pin::Top;
  if (seen.max.y < window.min.y + bottom) return Pin::Bottom;
  return Pin::None;
}

}  // namespace gems
