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

 private:
  DrawOrder _order;
};

}  // namespace gems
