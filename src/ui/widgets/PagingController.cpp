/*
 * Keeps the index of a page and tells it to onPageChanged; steps go round or stop at the ends, as
 * the transition type says.
 */
#include "ui/widgets/PagingController.h"

#include <algorithm>

namespace gems {

void PagingController::Setup(int pageCount, TransitionType transitionType, int currentIndex) {
  SetupQuietly(pageCount, transitionType, currentIndex);
  Notify();
}

void PagingController::SetupQuietly(int pageCount, TransitionType transitionType, int currentIndex) {
  _transitionType = transitionType;
  _pageCount = pageCount;
  _currentIndex = std::min(currentIndex, pageCount - 1);
}

void PagingController::Step(int by) {
  int next = _currentIndex + by;
  // Adding the count keeps % away from a negative number: with 5 pages, -1 becomes 4 and 5 becomes
  // 0.
  if (_transitionType == TransitionType::Looped && _pageCount > 0) next = (next + _pageCount) % _pageCount;
  if (next < 0 || next >= _pageCount) return;
  _currentIndex = next;
  Notify();
}

void PagingController::SetIndex(int index) {
  // With no pages the range is 0 to 0; clamp must not get a high end below the low one.
  _currentIndex = std::clamp(index, 0, std::max(0, _pageCount - 1));
  Notify();
}

}  // namespace gems
