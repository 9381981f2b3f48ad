#pragma once

#include <functional>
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

// Gives the rectangle one place for betting and one for the round; without a function it is where it stands:
//
//   Moves(table, [](Node& betting) { betting.SetScale(0.8f); }, [](Node& round) { round.SetAnchoredY(8); });
RectStater& Moves(Node& rect, const std::function<void(Node&)>& placeForBetting,
                  const std::function<void(Node&)>& placeForRound = {});

}  // namespace gems
