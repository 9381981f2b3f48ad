#pragma once

#include <vector>

#include "platform/canvas/Graphic.h"

namespace gems {

// A line of light around something, as long as the time that it still lasts. It runs from the top on,
// clockwise.
class TimeRing : public Graphic {
 public:
  float share = 1;
  float width = 5;
  // The corners that it passes, as shares of the rectangle; without any it has the shape of a pill.
  std::vector<Vec2> corners;

  TimeRing() { touchable = false; }
  void Draw(Painter& painter, const Rect& rect) override;
  float Reach() const override { return width * 2; }

 private:
  std::vector<Vec2> WayAround(const Rect& rect) const;
};

}  // namespace gems
