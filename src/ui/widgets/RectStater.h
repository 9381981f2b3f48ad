#pragma once

#include <vector>

#include "platform/tween/Tween.h"

namespace gems {

// Moves a rectangle between places that the template marks with invisible rectangles beside it, for example
// where a board lies while the player bets and while a round runs.
class RectStater : public Component {
 public:
  Ref<Node> targetRect = node();
  std::vector<Ref<Node>> states;
  Ease animationEase = Ease::OutCubic;
  Seconds animationDuration = 0.2s;

  // `onComplete` hears of the arrival, unless the rectangle is sent somewhere else before.
  void SetState(int index, OwnedCall onComplete = {});
  void SetState(int index, Seconds duration, Ease ease, OwnedCall onComplete = {});
  void SetStateAtOnce(int index, OwnedCall onComplete = {});

 private:
  // None, with an error in the log, when there is no such state.
  const Node* Find(int index) const;
};

}  // namespace gems
