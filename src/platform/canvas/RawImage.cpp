/*
 * Draws the chosen part of a texture over the node's rectangle, and nothing without a texture.
 */
#include "platform/canvas/RawImage.h"

namespace gems {

void RawImage::Draw(Painter& painter, const Rect& rect) {
  if (texture) painter.Texture(*texture, rect, corners, uv);
}

Vec2 RawImage::PreferredSize() const {
  if (!texture) return {};
  // Half the width of 200 pixels makes 100.
  return Vec2{static_cast<float>(texture->width()), static_cast<float>(texture->height())} * uv.size();
}

}  // namespace gems
