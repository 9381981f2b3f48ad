#pragma once

#include "platform/canvas/Graphic.h"

namespace gems {

// The light that a flight draws behind itself: a line that rises ever more steeply from its foot to its head,
// and a glow below it. Both positions are in the node's own units, around its pivot.
class FlightTrail : public Graphic {
 public:
  FlightTrail() { touchable = false; }

  Vec2 foot, head;
  bool onBothSides = false;

  void Draw(Painter& painter, const Rect& rect) override;
  float Reach() const override { return kAnywhere; }
};

}  // namespace gems
