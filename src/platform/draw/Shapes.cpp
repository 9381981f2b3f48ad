/*
 * Computes corners, rims, shadows and glows from distances to their edges. BoxCorner and RimCorner
 * smooth those edges with Coverage, while MakeSoftCorner blurs a box in two passes, first across
 * and then down. These shapes are white and live in the alpha; GrainTile is opaque and has its
 * noise in the colour. Noise starts from the same state in each call, so the same arguments give
 * the same picture.
 */
#include "platform/draw/Shapes.h"

#include <algorithm>
#include <cmath>

#include "platform/base/Math.h"

namespace gems {
namespace {

// Clamped first, since noise can push a value past 1, which would wrap round in a byte.
uint8_t ToByte(float value) { return static_cast<uint8_t>(std::lround(Clamp01(value) * 255)); }

void SetWhite(Pixels& pixels, int x, int y, float alpha) {
  uint8_t* pixel = pixels.At(x, y);
  pixel[0] = pixel[1] = pixel[2] = 255;
  pixel[3] = ToByte(alpha);
}

// Always the same noise, from 0 to 1.
class Grain {
 public:
  // The upper 24 bits are taken: a float holds them exactly, so the result stays below 1, and the
  // low bits of such a generator repeat soonest.
  float Next() { return float((_state = _state * 1664525 + 1013904223) >> 8) / float(1 << 24); }

 private:
  uint32_t _state = 1;
};

// How deep a point lies inside a rounded corner whose edges are the two axes.
float Depth(float x, float y, float radius) {
  // Negative outside. With radius 10 the point (0, 0) has depth 10 - 14.1 = -4.1, while (10, 3) is
  // past the curve and has 3.
  if (x < radius && y < radius) return radius - std::hypot(radius - x, radius - y);
  return std::min(x, y);
}

// How much of a pixel is covered. At the edge the mean over a few points is smoother than the depth alone where
// a small radius bends within the pixel; most pixels lie well inside or outside.
float Coverage(int x, int y, float radius, float inset) {
  // The smaller radius keeps both curves around one centre: radius 10 with inset 3 gives radius 7,
  // starting 3 further in. An inset beyond the radius leaves a square corner.
  radius = std::max(radius - inset, 0.0f);
  const float middle = Depth(float(x) + 0.5f - inset, float(y) + 0.5f - inset, radius);
  // No point of a pixel is further than 0.71 from its middle, so beyond 1 the edge can't touch it.
  if (std::abs(middle) > 1) return middle > 0 ? 1 : 0;
  constexpr int kPoints = 4;
  float sum = 0;
  for (int i = 0; i < kPoints; ++i)
    for (int j = 0; j < kPoints; ++j) {
      const float px = float(x) + (float(i) + 0.5f) / kPoints - inset;
      const float py = float(y) + (float(j) + 0.5f) / kPoints - inset;
      // Depth is counted in quarter pixels here, the spacing of the points: one right on the edge
      // counts half, one an eighth of a pixel inside counts fully.
      sum += Clamp01(Depth(px, py, radius) * kPoints + 0.5f);
    }
  return sum / (kPoints * kPoints);
}

}  // namespace

Pixels BoxCorner(float radius) {
  // The extra pixel lies past the curve, so the last column and row show the straight edge that
  // can be stretched. Radius 7.5 gives 9.
  const int size = static_cast<int>(std::ceil(radius)) + 1;
  Pixels pixels(size, size);
  for (int y = 0; y < size; ++y)
    for (int x = 0; x < size; ++x) SetWhite(pixels, x, y, Coverage(x, y, radius, 0));
  return pixels;
}

Pixels RimCorner(float radius, float width) {
  // A rim wider than its radius needs the room too, or the last pixel would not reach the hollow
  // inside.
  const int size = static_cast<int>(std::ceil(std::max(radius, width))) + 1;
  Pixels pixels(size, size);
  for (int y = 0; y < size; ++y)
    for (int x = 0; x < size; ++x)
      SetWhite(pixels, x, y, Coverage(x, y, radius, 0) - Coverage(x, y, radius, width));
  return pixels;
}

SoftCorner MakeSoftCorner(float width, float height, float radius, float blur) {
  const float deviation = std::max(blur / 2, 0.5f);
  SoftCorner corner;
  // A wide blur has no fine detail, so it is made on a coarser grid, which bounds the work. Blur
  // 40 has deviation 20, step 4 and reach 15; blur 4 has deviation 2, step 1 and reach 6.
  corner.step = std::max(1.0f, deviation / 5);
  const int reach = static_cast<int>(std::ceil(3 * deviation / corner.step));
  corner.margin = reach;

  std::vector<float> weights;
  float total = 0;
  for (int i = -reach; i <= reach; ++i) {
    weights.push_back(std::exp(-0.5f * float(i * i) * corner.step * corner.step / (deviation * deviation)));
    total += weights.back();
  }

  // The whole box, folded at its middle: what lies beyond is the mirror image of what lies before.
  const float halfWidth = width / 2 / corner.step, halfHeight = height / 2 / corner.step;
  // From here on lengths are in steps. A width of 100 at step 4 has a half of 12.5, which with a
  // reach of 15 makes 28 columns.
  const int columns = static_cast<int>(std::ceil(halfWidth)) + reach;
  const int rows = static_cast<int>(std::ceil(halfHeight)) + reach;
  const float scaledRadius = radius / corner.step;
  const auto sharp = [&](int x, int y) {
    // Column `reach` is the first inside the box. Past the middle the distance to the far edge
    // takes over: with a half width of 12.5, 20.5 counts as 4.5.
    const float px = float(x - reach) + 0.5f, py = float(y - reach) + 0.5f;
    return Clamp01(Depth(std::min(px, 2 * halfWidth - px), std::min(py, 2 * halfHeight - py), scaledRadius) +
                   0.5f);
  };
  // The pass downwards also reads `reach` rows below the result, so these are blurred across as
  // well.
  std::vector<float> across(size_t(columns) * size_t(rows + reach));
  std::vector<float> line(size_t(columns + 2 * reach));
  for (int y = 0; y < rows + reach; ++y) {
    for (int x = 0; x < columns + 2 * reach; ++x) line[size_t(x)] = sharp(x - reach, y);
    for (int x = 0; x < columns; ++x) {
      float sum = 0;
      for (int i = 0; i <= 2 * reach; ++i) sum += weights[size_t(i)] * line[size_t(x + i)];
      across[size_t(y) * size_t(columns) + size_t(x)] = sum / total;
    }
  }
  corner.pixels = Pixels(columns, rows);
  for (int y = 0; y < rows; ++y)
    for (int x = 0; x < columns; ++x) {
      float sum = 0;
      // Rows above the first lie wholly outside the box and would add 0, so they are left out of
      // the sum but stay in `total`.
      for (int i = std::max(-reach, -y); i <= reach; ++i)
        sum += weights[size_t(i + reach)] * across[size_t(y + i) * size_t(columns) + size_t(x)];
      SetWhite(corner.pixels, x, y, sum / total);
    }
  return corner;
}

float GlowAt(float distance) {
  constexpr struct {
    float at, strength;
  } kCurve[] = {{0, 1},       {.12f, .93f}, {.25f, .75f}, {.4f, .5f},
                {.55f, .28f}, {.7f, .12f},  {.85f, .03f}, {1, 0}};
  // Finds the first point beyond the distance and goes straight from the one before it: 0.325 lies
  // midway between 0.25 and 0.4, which gives 0.625.
  for (size_t i = 1; i < std::size(kCurve); ++i) {
    const auto &from = kCurve[i - 1], &to = kCurve[i];
    if (distance < to.at) return Lerp(from.strength, to.strength, (distance - from.at) / (to.at - from.at));
  }
  return 0;
}

Pixels GlowDisc() {
  constexpr int kSize = 512;
  Pixels pixels(kSize, kSize);
  Grain grain;
  for (int y = 0; y < kSize; ++y)
    for (int x = 0; x < kSize; ++x) {
      float alpha =
          GlowAt(std::hypot(float(x) + 0.5f - kSize / 2, float(y) + 0.5f - kSize / 2) / (kSize / 2));
      const float noise = grain.Next();
      // At most 2.5 of 255 up or down. Where there is next to no light it is left out, so the
      // corners of the square stay fully transparent.
      if (alpha > 0.01f) alpha += (noise - 0.5f) * 5 / 255;
      SetWhite(pixels, x, y, alpha);
    }
  return pixels;
}

Pixels GrainTile(int size) {
  Pixels pixels(size, size);
  Grain grain;
  for (size_t i = 0; i < pixels.bytes.size(); i += 4) {
    // kGrain * 255 is 3.5, so cutting off the fraction leaves values from 252 to 255.
    const auto light = static_cast<uint8_t>(255.5f - grain.Next() * kGrain * 255);
    pixels.bytes[i] = pixels.bytes[i + 1] = pixels.bytes[i + 2] = light;
    pixels.bytes[i + 3] = 255;
  }
  return pixels;
}

}  // namespace gems
