/*
 * Keeps a scroll view on whole pages by turning a page number into a normalized scroll position.
 * Setup just stores the count; the first late update that sees a new content size puts the page in
 * place. Swipes, buttons and code all end in one of the two change methods, which clamp the page
 * and announce it.
 */
#include "ui/widgets/ScrollPaging.h"

#include "platform/base/Log.h"
#include "platform/canvas/Screen.h"

namespace gems {

void ScrollPaging::Setup(int pageCount) {
  _pageCount = pageCount;
  onPageChanged(_currentPage, _pageCount);
}

// Of five pages, page 2 lies at 2 / 4 = 0.5. A single page stays at 0, which also avoids dividing
// by zero.
float ScrollPaging::PositionOf(int page) const {
  return _pageCount > 1 ? static_cast<float>(page) / static_cast<float>(_pageCount - 1) : 0;
}

void ScrollPaging::ChangeCurrentPage(int newPage) {
  if (!onAir()) return LogError("ScrollPaging is not enabled !");
  const int page = std::clamp(newPage, 0, std::max(_pageCount - 1, 0));
  if (_pageCount > 1) {
    const float position = PositionOf(page);
    vertical ? Tween::ScrollY(this, position, moveDuration) : Tween::ScrollX(this, position, moveDuration);
  }
  Announce(page);
}

void ScrollPaging::ChangeCurrentPageAtOnce(int newPage) {
  if (!onAir()) return LogError("ScrollPaging is not enabled !");
  const int page = std::clamp(newPage, 0, std::max(_pageCount - 1, 0));
  Stop();
  vertical ? SetNormalizedY(PositionOf(page)) : SetNormalizedX(PositionOf(page));
  Announce(page);
}

void ScrollPaging::Announce(int page) {
  // The new page is stored before the listeners run, so they can already read it from
  // currentPageIndex.
  if (std::exchange(_currentPage, page) != page) onPageChanged(page, _pageCount);
}

void ScrollPaging::Next(int direction) {
  const int page = _currentPage + direction;
  ChangeCurrentPage(page < 0 ? _pageCount - 1 : page >= _pageCount ? 0 : page);
}

void ScrollPaging::OnLateUpdate() {
  ScrollView::OnLateUpdate();
  if (content->Size() == _pagedSize) return;
  _pagedSize = content->Size();
  if (_currentPage >= _pageCount) {
    // The count has shrunk below the current page; the clamp turns this into the last page.
    ChangeCurrentPage(_pageCount);
  } else if (_pageCount > 0) {
    ChangeCurrentPageAtOnce(_currentPage);
  }
}

void ScrollPaging::OnDisable() {
  ScrollView::OnDisable();
  // Forgetting page and size makes the next late update place the content anew, and -1 is clamped
  // to the first page.
  _currentPage = -1;
  _pagedSize = {};
}

void ScrollPaging::OnDragEnd(const Touch& touch) {
  const bool wasDragging = dragging();
  ScrollView::OnDragEnd(touch);
  if (!wasDragging || dragging()) return;  // another finger
  const Vec2 way = (touch.position - touch.pressPosition) / Screen::Get().size();
  const float share = vertical ? way.y : way.x;
  // Dragging left over 0.3 of the screen gives -0.3 and turns one page on; up to a quarter either
  // way slides back to the current page.
  const int turned = std::abs(share) <= 0.25f ? 0 : share > 0 ? -1 : 1;
  ChangeCurrentPage(_currentPage + turned);
}

}  // namespace gems
