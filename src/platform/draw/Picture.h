#pragma once

#include <vector>

#include "platform/draw/Atlas.h"
#include "platform/draw/Sprite.h"

namespace gems {

// What a Sprite refers to: the source of the pixels, and the painter's notes on where they are.
struct Sprite::Picture {
  enum class Kind { Svg, Bitmap, Pixels };

  std::string path;
  Vec2 size;
  Kind kind = Kind::Svg;
  std::string bytes;       // Svg, Bitmap
  gems::Pixels pixels;     // Pixels
  float largestWidth = 0;  // in pixels; larger ones are stretched

  void SetSize(Vec2 drawn);
  // How many pixels wide the result would be if about `width` are wanted: bitmaps only come in halves.
  int RasterWidth(float width) const;
  int RasterHeight(int width) const;
  // Safe on any thread.
  gems::Pixels Rasterise(int width) const;

  struct Version {
    Atlas::Slot slot;
    int width;
    bool repeats;
  };
  mutable std::vector<Version> versions;
  mutable uint64_t painter = 0;  // whose atlas they are in
  mutable uint32_t rasterisedAt = 0;
  mutable gems::Pixels touchMask;
};

}  // namespace gems
