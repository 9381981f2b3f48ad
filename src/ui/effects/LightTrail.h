#pragma once

#include <deque>

#include "platform/canvas/Graphic.h"
#include "ui/theme/Mood.h"

namespace gems {

// The light that something leaves behind where it flies: soft copies that shrink and fade.
class LightTrail : public Graphic {
 public:
  Seconds length = 0.16s;
  int copies = 20;

  void OnEnable() override { _way.clear(); }
  void OnLateUpdate() override;
  void Draw(Painter& painter, const Rect& rect) override;
  float Reach() const override { return kAnywhere; }

 private:
  struct Point {
    double time;
    Vec2 at;  // on the canvas
  };
  Vec2 At(double time) const;

  std::deque<Point> _way;
};

// Behind what is added to the parent after it; as wide as its light is at the head.
LightTrail& AddLightTrail(Node& parent, Vec2 size, Color color = Warm::Ember);

}  // namespace gems
