#pragma once

#include <vector>

#include "platform/canvas/Graphic.h"
#include "platform/draw/Painter.h"

namespace gems {

// Triangles in the node's own units, around its pivot. Without a sprite they show their corners' colours.
class MeshGraphic : public Graphic {
 public:
  Sprite sprite;
  std::vector<MeshPoint> points;
  std::vector<uint16_t> indices;  // three for each triangle

  void Draw(Painter& painter, const Rect& rect) override;
  float Reach() const override { return kAnywhere; }
};

}  // namespace gems
