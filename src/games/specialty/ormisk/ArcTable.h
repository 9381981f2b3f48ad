#pragma once

#include <vector>

#include "platform/base/Math.h"
#include "platform/tween/Curve.h"

namespace gems {

// A price line as it is drawn, and how long it is up to each of its points: whoever follows it at one speed
// needs more time where it is steep.
class ArcTable {
 public:
  ArcTable() = default;
  explicit ArcTable(std::vector<Vec2> line);

  // Both stay at their first and last value beyond the ends.
  float ArcFromX(float x) const;
  float InterpolateY(float x) const;  // 0 without a line

  // Turns the share of the time into the share of the way from one x to the other. Only every so many points
  // become a key.
  Curve AtOneSpeed(float startX, float endX, int sampleInterval) const;

 private:
  // The piece of the line that holds the x, and how far along it is.
  struct Spot {
    size_t piece;
    float share;
  };
  Spot Find(float x) const;

  std::vector<Vec2> _line;
  std::vector<float> _arcs;
};

}  // namespace gems
