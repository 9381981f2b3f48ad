#include "platform/canvas/Canvas.h"

#include <algorithm>
#include <stdexcept>
#include <string>

namespace gems {

void Canvas::SetLayer(std::string_view name) {
  const auto found = std::ranges::find(kCanvasLayers, name);
  if (found == std::end(kCanvasLayers))
    throw std::invalid_argument("There is no canvas layer '" + std::string(name) + "'");
  _layer = static_cast<int>(found - std::begin(kCanvasLayers));
}

}  // namespace gems
