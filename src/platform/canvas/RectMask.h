#pragma once

#include "platform/objects/Component.h"

namespace gems {

// Shows what is below its node, though not the node itself, only inside the node's rectangle, and lets it be
// touched only there. The window is upright: on a turned node it is the rectangle around it.
class RectMask : public Component {
 public:
  explicit RectMask(Stretch insets = {}) : insets(insets) {}

  Stretch insets;  // negative ones make the window larger, for example for shadows
};

}  // namespace gems
