#pragma once

#include <string_view>

#include "platform/objects/Component.h"

namespace gems {

// From the back to the front. Popups lie in front of a tutorial's dark. In Front is what passes over popups and
// is never touched: gems on their way, and the hand that points at something.
inline constexpr std::string_view kCanvasLayers[] = {"Default", "Popover", "Tutorial",
                                                     "Popup",   "Front",   "Toast"};

// Takes its node, with everything below it, out of the tree's drawing order. What has the same layer and order is
// drawn in the order of the tree. Of several on one node the last one counts. Switched off, it shows nothing.
class Canvas : public Component {
 public:
  explicit Canvas(std::string_view layer = kCanvasLayers[0], int order = 0) : order(order) {
    SetLayer(layer);
  }

  int order;
  // Off: it is drawn together with what is around it, and only decides about touches.
  bool ownOrder = true;
  // Off: what is below it, up to the next canvas, can't be touched; touches go to what is behind.
  bool touchable = true;

  std::string_view layer() const { return kCanvasLayers[_layer]; }
  int layerIndex() const { return _layer; }
  // One of kCanvasLayers.
  void SetLayer(std::string_view name);

 private:
  int _layer;
};

// Holds a part of a screen above the rest, for example above a dimming, for as long as it exists. Of several that hold
// the same part the latest decides, and each that goes leaves it to the others.
class Lift {
 public:
  Lift(Node& node, std::string_view layer, int order, bool touchable = true);
  // Takes it away instead, for the eye and the finger; for itself it is still there.
  static Lift OutOfSight(Node& node);
  Lift(Lift&&) = default;
  Lift& operator=(Lift other) {
    std::swap(_canvas, other._canvas);
    return *this;
  }
  ~Lift();

  bool Holds(const Node& node) const { return _canvas && &_canvas->node() == &node; }

 private:
  Ref<Canvas> _canvas;
};

}  // namespace gems
