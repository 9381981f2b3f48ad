#pragma once

#include "platform/canvas/Graphic.h"

namespace gems {

// A ring that closes or opens with time, from the top on, clockwise.
class TimeRing : public Graphic {
 public:
  float share = 1;
  float width = 5;

  TimeRing() { touchable = false; }
  void Draw(Painter& painter, const Rect& rect) override;
};

}  // namespace gems
