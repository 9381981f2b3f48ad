/*
 * Moves a rectangle by copying the layout values of a marker node onto it, either as a tween or at
 * once. Both ways look the marker up through Find, so an unknown index is logged, nothing moves
 * and the callback isn't called. Moves sets up such a mover with two markers: state 0 for betting,
 * state 1 for the round.
 */
#include "ui/widgets/RectStater.h"

#include "foundation/layout/RectTransformUtils.h"
#include "platform/base/Log.h"

namespace gems {

const Node* RectStater::Find(int index) const {
  if (index >= 0 && index < std::ssize(states)) return &*states[index];
  LogError("Invalid state index: {}", index);
  return nullptr;
}

void RectStater::SetState(int index, OwnedCall onComplete) {
  SetState(index, animationDuration, animationEase, std::move(onComplete));
}

void RectStater::SetState(int index, Seconds duration, Ease ease, OwnedCall onComplete) {
  if (const Node* state = Find(index))
    RectTransformUtils::PasteValuesFrom(*targetRect, *state, duration, ease)
        .OnComplete(std::move(onComplete));
}

void RectStater::SetStateAtOnce(int index, OwnedCall onComplete) {
  const Node* state = Find(index);
  if (!state) return;
  // A tween still running would go on writing its own values over the ones pasted here.
  KillTweens(targetRect);
  RectTransformUtils::PasteValuesFrom(*targetRect, *state);
  onComplete("RectStater::SetStateAtOnce");
}

RectStater& Moves(Node& rect, const std::function<void(Node&)>& placeForBetting,
                  const std::function<void(Node&)>& placeForRound) {
  auto& mover = rect.Add<RectStater>();
  mover.animationDuration = 0.3s;
  for (const auto& place : {placeForBetting, placeForRound}) {
    Node& mark = rect.parent()->AddChild("Mark");
    // Each mark starts as a copy of the rectangle under the same parent, so the function has to
    // change just what differs, and a missing one leaves the place as it is.
    RectTransformUtils::PasteValuesFrom(mark, rect);
    if (place) place(mark);
    mover.states.emplace_back(mark);
  }
  mover.SetStateAtOnce(0);
  return mover;
}

}  // namespace gems
