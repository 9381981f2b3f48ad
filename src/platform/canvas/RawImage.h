#pragma once

#include <memory>

#include "platform/canvas/Graphic.h"
#include "platform/draw/Painter.h"
#include "platform/draw/PixelTexture.h"

namespace gems {

// Shows pixels that the game changes while they are visible, such as a scratch card.
class RawImage : public Graphic {
 public:
  explicit RawImage(std::shared_ptr<PixelTexture> texture = {}) : texture(std::move(texture)) {}

  std::shared_ptr<PixelTexture> texture;
  Rect uv{{0, 0}, {1, 1}};  // the part that is shown
  Corners corners;

  void Draw(Painter& painter, const Rect& rect) override;
  Vec2 PreferredSize() const override;
};

}  // namespace gems
