#pragma once

#include "platform/base/Math.h"
#include "platform/draw/Pixels.h"

namespace gems {

// A picture that the game changes while it is shown, such as the layer of a scratch card. It is changed in
// memory; the painter uploads what has changed when it draws it.
class PixelTexture {
 public:
  explicit PixelTexture(Pixels pixels);
  PixelTexture(PixelTexture&&) = default;
  PixelTexture& operator=(PixelTexture&&) = default;

  int width() const { return _pixels.width; }
  int height() const { return _pixels.height; }
  const Pixels& pixels() const { return _pixels; }

  // Rubs away (multiplies the alpha with 0) along a line with a round brush; `softness` is the part of the
  // radius over which the effect fades out. Positions and radius in pixels, y up from the lower left corner.
  void Rub(Vec2 from, Vec2 to, float radius, float softness = 0.3f);
  // How much of the alpha that the picture had at first is gone, from 0 to 1.
  float RubbedAway() const;

  // Replaces a part; x and y are its upper left corner, counted from the top.
  void Write(int x, int y, const Pixels& part);
  void Reset(Pixels pixels);

 private:
  friend class Painter;
  struct Area {
    int left = 0, top = 0, right = 0, bottom = 0;
    bool empty() const { return right <= left || bottom <= top; }
  };
  void MarkChanged(Area area);

  uint64_t _id;  // the painter keeps the texture itself
  Pixels _pixels;
  mutable Area _changed;  // since the painter last looked
  uint64_t _alphaAtFirst = 0, _alpha = 0;
};

}  // namespace gems
