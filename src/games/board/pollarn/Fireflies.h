#pragma once

#include <deque>

#include "platform/canvas/Graphic.h"

namespace gems {

// Small lights that drift over the road, alone or several together.
class Fireflies : public Graphic {
 public:
  Fireflies() { touchable = false; }

  void Spawn(Vec2 from, Vec2 to);

  void OnDisable() override { _flying.clear(); }
  void Draw(Painter& painter, const Rect& rect) override;
  float Reach() const override { return kAnywhere; }

 private:
  struct Firefly {
    Vec2 from, to;
    double start;
    float duration, size, amplitude, frequency, phase;
  };
  std::deque<Firefly> _flying;
};

}  // namespace gems
