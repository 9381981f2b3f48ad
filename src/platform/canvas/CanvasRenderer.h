#pragma once

#include <vector>

#include "platform/base/Color.h"
#include "platform/canvas/DrawOrder.h"

namespace gems {

class Painter;

// Draws the scene's graphics, once a frame, after layout.
class CanvasRenderer {
 public:
  void Draw(Painter& painter, Color background = Color::Black());

  // What the last frame had to do.
  int graphicsDrawn() const { return _drawn; }

 private:
  DrawOrder _order;
  int _drawn = 0;
};

}  // namespace gems
