#pragma once

#include "platform/canvas/Graphic.h"

namespace gems {

// A solid die, seen a little from the front. Its node is as wide as the die.
class RollingDie : public Graphic {
 public:
  int number = 1;     // on top when it lies
  float aslant = 0;   // degrees, as it lies
  float heading = 0;  // to where it rolls; 0 is right, 90 up
  float left = 0;     // degrees that it has yet to roll

  RollingDie() { touchable = false; }
  void Draw(Painter& painter, const Rect& rect) override;
  float Reach() const override { return node().Width() / 2; }  // of its corners

 private:
  Vec3 Turned(Vec3 point) const;
};

}  // namespace gems
