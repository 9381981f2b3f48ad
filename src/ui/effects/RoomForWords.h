#pragma once

#include <vector>

#include "ui/effects/SlotVFX.h"

namespace gems {

// Words that are said shortly after one another stand apart in it, so that each can be read.
class RoomForWords : public Component {
 public:
  struct Spot {
    Rect rect;  // in the node's units
    double until;
  };

  // The middle of the nearest free place above or below the wanted one, in world units. With none left, it is
  // that of the words that have been read longest.
  Vec2 Take(Vec2 wanted, Vec2 size, Seconds time);
  // The same for an amount that is to be read at `win.at`.
  SlotVFX::Win PlaceAmount(SlotVFX::Win win);
  const std::vector<Spot>& taken() const { return _taken; }

  void OnUpdate() override;

 private:
  std::vector<Spot> _taken;
};

}  // namespace gems
