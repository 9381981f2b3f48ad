#pragma once

#include "platform/draw/Pixels.h"

namespace gems {

// White pictures of the shapes that the painter tints. Of what is symmetrical only the upper left quarter is
// made; its last column and row stand for everything further in. All sizes are in pixels.
Pixels BoxCorner(float radius);
Pixels RimCorner(float radius, float width);
// A box of the given size, blurred like an SVG shadow of deviation blur / 2. One pixel of the result covers
// `step` pixels on screen, and `margin` of them lie outside the box.
struct SoftCorner {
  Pixels pixels;
  float step = 1;
  int margin = 0;
};
SoftCorner MakeSoftCorner(float width, float height, float radius, float blur);
// How strong a round light is, from its middle (0) to its edge (1).
float GlowAt(float distance);
// The same as a picture, with a little noise against visible bands.
Pixels GlowDisc();
// That noise for plain colours: white, here and there darker by up to this share.
inline constexpr float kGrain = 3.5f / 255;
Pixels GrainTile(int size);

}  // namespace gems
