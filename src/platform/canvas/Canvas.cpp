/*
 * Puts a node into another drawing layer, either through a canvas that stays or through a lift
 * that adds one and removes it when destroyed.
 */
#include "platform/canvas/Canvas.h"

#include <algorithm>
#include <stdexcept>
#include <string>

#include "platform/objects/Node.h"

namespace gems {

void Canvas::SetLayer(std::string_view name) {
  const auto found = std::ranges::find(kCanvasLayers, name);
  // An unknown name throws before the layer is changed.
  if (found == std::end(kCanvasLayers))
    throw std::invalid_argument("There is no canvas layer '" + std::string(name) + "'");
  _layer = static_cast<int>(found - std::begin(kCanvasLayers));
}

Lift::Lift(Node& node, std::string_view layer, int order, bool touchable)
    : _canvas(node.Add<Canvas>(layer, order)) {
  _canvas->touchable = touchable;
}

Lift Lift::OutOfSight(Node& node) {
  Lift lift(node, kCanvasLayers[0], 0);
  // A canvas that is switched off hides its whole branch, while the nodes stay active.
  lift._canvas->SetEnabled(false);
  return lift;
}

Lift::~Lift() {
  if (_canvas) _canvas->node().Remove(*_canvas);
}

}  // namespace gems
