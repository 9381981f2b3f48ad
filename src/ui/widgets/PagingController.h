#pragma once

#include "platform/objects/Component.h"
#include "platform/objects/Delegate.h"

namespace gems {

// Steps through the pages of something, such as the bets of a picker. Buttons are bound to Next and Previous.
class PagingController : public Component {
 public:
  enum class TransitionType { Looped, Limited };

  // Also told when a page was chosen again.
  Delegate<int> onPageChanged;

  void Setup(int pageCount, TransitionType transitionType, int currentIndex);
  // Without telling anybody.
  void SetupQuietly(int pageCount, TransitionType transitionType, int currentIndex);

  void Next() { Step(1); }
  void Previous() { Step(-1); }
  void SetIndex(int index);
  void Notify() { onPageChanged(_currentIndex); }

  int currentIndex() const { return _currentIndex; }

 private:
  void Step(int by);

  TransitionType _transitionType = TransitionType::Looped;
  int _pageCount = 0;
  int _currentIndex = 0;
};

}  // namespace gems
