/*
 * Moves its node to random points one after the other, each move with a duration of its own, until
 * the token is cancelled on disabling or by a new start.
 */
#include "ui/animations/HoverInsideRectAnimation.h"

#include "platform/base/Random.h"

namespace gems {

void HoverInsideRectAnimation::StartHover() {
  _hovering.Cancel();
  _hovering = {};
  Hover(_hovering.token()).Forget();
}

Task<> HoverInsideRectAnimation::Hover(CancellationToken token) {
  while (true) {
    const Seconds time(Random::Default().Between(minMoveDuration.count(), maxMoveDuration.count()));
    co_await Tween::Move(node(), AnyPoint(), time, ease).Await(token);
  }
}

Vec2 HoverInsideRectAnimation::AnyPoint() const {
  const Rect room = Rect::FromCenter({}, bounds->Size()).Inset(edgePadding);
  Random& random = Random::Default();
  const float x = random.Between(room.min.x, room.max.x);
  // Shifts the points from the pivot to the middle: with the pivot at (0, 0) and a size of 200 by
  // 100, that is (100, 50).
  const Vec2 middle = (Vec2{0.5f, 0.5f} - bounds->pivot()) * bounds->Size();
  return middle + Vec2{x, random.Between(room.min.y, room.max.y)};
}

}  // namespace gems
