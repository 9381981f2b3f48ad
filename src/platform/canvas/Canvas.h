#pragma once

#include <string>
#include <string_view>

#include "platform/objects/Component.h"

namespace gems {

// From the back to the front. A canvas names the layer that it draws on.
inline constexpr std::string_view kCanvasLayers[] = {"Default", "Popover", "Popup", "Tutorial", "Toast"};

// Takes its node, with everything below, out of the tree's drawing order. Added at run time it lifts a part
// of a screen above the others, for example above a dimming. What lies in the same layer and order is drawn
// in the tree's order. Switched off, it shows nothing.
class Canvas : public Component {
 public:
  explicit Canvas(std::string_view layer = "Default", int order = 0) : layer(layer), order(order) {}

  // Off: it is drawn where its parent is, and only decides about touches.
  bool ownOrder = true;
  std::string layer;
  int order;
  // Off: nothing below it can be touched; touches go to what is behind.
  bool touchable = true;
};

}  // namespace gems
