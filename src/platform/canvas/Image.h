#pragma once

#include <string_view>

#include "platform/canvas/Graphic.h"
#include "platform/draw/Painter.h"

namespace gems {

// A picture that fills its rectangle.
class Image : public Graphic {
 public:
  explicit Image(Sprite sprite = {}) : sprite(std::move(sprite)) {}
  // By its path: node.Add<Image>("art/gem-m").
  explicit Image(std::string_view path) : Image(Sprite::Load(path)) {}

  Sprite sprite;
  Sprite overrideSprite;  // shown instead while it is set
  const Sprite& Shown() const { return overrideSprite ? overrideSprite : sprite; }

  Corners corners;              // a gradient; `color` applies to all of it
  bool preserveAspect = false;  // as large as fits, around the pivot
  bool flipX = false, flipY = false;

  // Set, the corners keep their size and the rest is stretched.
  Borders borders;
  float borderScale = 1;

  // Above 0, the picture repeats in this size. The offset scrolls it, counted in tiles.
  Vec2 tile;
  Vec2 offset;

  // Below an amount of 1 only a part is shown, as on a loading bar or a running clock.
  Fill fill;

  // Touches go through where the picture is more transparent than this.
  float hitAlpha = 0;

  void Draw(Painter& painter, const Rect& rect) override;
  bool IsHit(Vec2 at) const override;
  Vec2 PreferredSize() const override;

 private:
  Rect Fitted(const Rect& rect) const;
};

}  // namespace gems
