/*
 * Finds places for words so that they don't overlap those still being read. Take remembers each
 * place with the time until which it is held, and OnUpdate drops the ones that have run out.
 */
#include "ui/effects/RoomForWords.h"

#include <algorithm>
#include <cmath>

#include "platform/app/Clock.h"

namespace gems {

Vec2 RoomForWords::Take(Vec2 wanted, Vec2 size, Seconds time) {
  constexpr float kStep = 8;
  // Inset by half the size: a middle inside it keeps the whole of the words inside the node.
  const Rect room = node().LocalRect().Inset(size.x / 2, size.y / 2, size.x / 2, size.y / 2);
  const auto isFree = [&](Vec2 middle) {
    const Rect rect = Rect::FromCenter(middle, size);
    return room.Contains(middle) &&
           std::ranges::none_of(_taken, [&](const Spot& other) { return other.rect.Overlaps(rect); });
  };

  const Vec2 at = node().PointFromWorld(wanted);
  // If the words are larger than the node, min exceeds max; this order then settles on min, where
  // std::clamp would be undefined.
  Vec2 middle{std::max(room.min.x, std::min(at.x, room.max.x)),
              std::max(room.min.y, std::min(at.y, room.max.y))};
  float away = 0;
  while (!_taken.empty() && !isFree(middle + Vec2{0, away})) {
    // Tries 0, 8, -8, 16, -16 and so on, so the first free place is the nearest.
    away = away > 0 ? -away : kStep - away;
    if (std::abs(away) <= room.height()) continue;
    // The front is the oldest. Once the list is empty the loop ends, even for words that can never
    // fit.
    _taken.erase(_taken.begin());
    away = 0;
  }
  middle.y += away;
  _taken.push_back({Rect::FromCenter(middle, size), Clock::Get().ExactTime() + time.count()});
  return node().PointToWorld(middle);
}

SlotVFX::Win RoomForWords::PlaceAmount(SlotVFX::Win win) {
  const bool isLarge = win.type == EffectType::SlotBigWin;
  win.rise = isLarge ? 1.2f : 0.4f;  // a large one always rises so far
  // Starts lower by the rise: to be read at y 3 after rising 0.4, it sets out from 2.6.
  win.at = Take(win.at, isLarge ? Vec2{400, 260} : Vec2{280, 96}, isLarge ? 1.9s : 0.9s) - Vec2{0, win.rise};
  return win;
}

void RoomForWords::OnUpdate() {
  std::erase_if(_taken, [](const Spot& spot) { return spot.until <= Clock::Get().ExactTime(); });
}

}  // namespace gems
