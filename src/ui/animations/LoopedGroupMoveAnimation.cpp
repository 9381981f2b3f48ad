/*
 * Runs one endless task for each item: put it at the start, wait, move it to the end, and begin
 * again. All tasks share one token, so Stop ends them together, and Play stops the old ones first
 * lest two move the same item.
 */
#include "ui/animations/LoopedGroupMoveAnimation.h"

#include "platform/tasks/Waits.h"
#include "platform/tween/Tween.h"

namespace gems {

void LoopedGroupMoveAnimation::Play() {
  Stop();
  _playing = {};
  for (int i = 0; i < std::ssize(items); ++i) Drift(i, _playing.token()).Forget();
}

void LoopedGroupMoveAnimation::ResetToStart() {
  Stop();
  for (int i = 0; i < std::ssize(items); ++i) PutAtStart(i);
}

void LoopedGroupMoveAnimation::OnEnable() {
  if (playWhenEnabled) Play();
}

Task<> LoopedGroupMoveAnimation::Drift(int index, CancellationToken token) {
  const Ref<Node> item = items[index];
  Seconds delay = staggerPerIndex * index;
  while (true) {
    const Vec2 end = PutAtStart(index);
    co_await UnscaledDelay(delay + Seconds(delayRange.Any()), token);
    co_await Tween::Move(item, end, Seconds(moveDurationRange.Any()), Ease::InOutSine).Await(token);
    // The stagger only spreads the first departures; later rounds wait just the random delay.
    delay = 0s;
  }
}

Vec2 LoopedGroupMoveAnimation::PutAtStart(int index) {
  const bool isHorizontal = moveAxis == MoveAxis::Horizontal;
  const Range all = isHorizontal ? verticalRange : horizontalRange;
  // With a range from 0 to 150 and three items a band is 50 wide, and the item at index 1 starts
  // between 50 and 100.
  const float band = (all.max - all.min) / static_cast<float>(items.size());
  const float lowest = all.min + band * static_cast<float>(index);
  const float across = Range{lowest, lowest + band}.Any();

  const auto place = [&](const Ref<Node>& reference, float side) {
    const Vec2 at = reference->anchoredPosition();
    return isHorizontal ? Vec2{at.x, side} : Vec2{side, at.y};
  };
  items[index]->SetAnchoredPosition(place(startReference, across));
  // The jitter may carry the end a little outside the band.
  return place(endReference, across + Range{-endPerpendicularJitter, endPerpendicularJitter}.Any());
}

}  // namespace gems
