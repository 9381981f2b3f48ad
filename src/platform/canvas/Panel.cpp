/*
 * Paints a stack of shapes from back to front, each placed by its own insets and shift, and tells
 * how far they stick out of the node's rectangle.
 */
#include "platform/canvas/Panel.h"

namespace gems {

Panel::Panel(float radius) : Panel(radius, {Layer{}}) {}

void Panel::Draw(Painter& painter, const Rect& rect) {
  for (const Layer& layer : layers) {
    const Stretch& in = layer.inset;
    const Rect inner = rect.Inset(in.left, in.bottom, in.right, in.top);
    const Rect area{inner.min + layer.shift, inner.max + layer.shift};
    // The largest inset counts: a radius of 40 with insets of 8 and 12 leaves 28.
    const float corner = std::max(0.0f, radius - std::max({in.left, in.bottom, in.right, in.top}));
    painter.additive = additive || layer.additive;
    switch (layer.kind) {
      case Box: painter.Box(area, corner, layer.fill); break;
      case Rim: painter.Rim(area, corner, layer.width, layer.fill); break;
      case Soft: painter.Soft(area, corner, layer.blur, layer.fill); break;
      case Glow: painter.Glow(area, Corners::TopToBottom(layer.fill.At(0), layer.fill.At(1))); break;
    }
  }
}

float Panel::Reach() const {
  float reach = 0;
  for (const Layer& layer : layers) {
    const Stretch& in = layer.inset;
    // Only a negative inset reaches outwards: -10 on one side gives 10.
    const float outwards = -std::min({in.left, in.bottom, in.right, in.top});
    reach = std::max(reach, outwards + layer.shift.Length() + (layer.kind == Soft ? 2 * layer.blur : 0));
  }
  return reach;
}

}  // namespace gems
