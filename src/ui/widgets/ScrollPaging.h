#pragma once

#include "platform/controls/ScrollView.h"

namespace gems {

// A scroll view that comes to rest only on whole pages. A swipe turns one page, however fast it was.
//
// Set `inertia` off, and let each page fill the window.
class ScrollPaging : public ScrollView {
 public:
  Seconds moveDuration = 0.5s;
  // With the page and the number of pages.
  Delegate<int, int> onPageChanged;

  // The first page is shown as soon as the content has its size, and again whenever the view comes back.
  void Setup(int pageCount);

  // -1 until a page is shown.
  int currentPageIndex() const { return _currentPage; }
  int pageCount() const { return _pageCount; }

  // To the nearest page that there is. The view must be active.
  void ChangeCurrentPage(int newPage);
  void ChangeCurrentPageAtOnce(int newPage);
  // From the last page on to the first one, and back.
  void Next(int direction);

  void OnLateUpdate() override;
  void OnDisable() override;
  void OnDragEnd(const Touch& touch) override;

 private:
  float PositionOf(int page) const;
  void Announce(int page);

  int _currentPage = -1;
  int _pageCount = 0;
  Vec2 _pagedSize;  // of the content, when a page was last put in its place
};

}  // namespace gems
