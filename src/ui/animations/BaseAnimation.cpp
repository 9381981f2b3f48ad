/*
 * Builds one sequence from an animation and, recursively, its flow items, then awaits it between
 * onPlay and onComplete. An animation must therefore not contain itself.
 */
#include "ui/animations/BaseAnimation.h"

namespace gems {

Task<> BaseAnimation::Play(CancellationToken token) {
  onPlay();
  co_await CombineAnimations().Await(token);
  if (!destroyed()) onComplete();
}

Sequence BaseAnimation::CombineAnimations() {
  Sequence sequence;
  sequence.Append(CreateTween().Delay(delay));
  sequence.Loops(loop, loopType);
  for (const auto& [additionType, animation] : flowItems) {
    // Only built, not played, so the item's own onPlay and onComplete stay silent here.
    const Sequence item = animation->CombineAnimations();
    additionType == AnimationFlowItem::Append ? sequence.Append(item) : sequence.Join(item);
  }
  return sequence;
}

}  // namespace gems
