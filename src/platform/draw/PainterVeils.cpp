/*
 * Collects colours over the whole screen and large lights instead of drawing them at once, then
 * paints them in the order they came. AddVeil decides what is taken and stores it in pixels, so
 * later changes of the transform or tint don't matter. PaintVeils either draws the veils one by
 * one or, when they overlap enough, has PaintTogether blend them at the points of a grid and draw
 * the sum in one pass. That pass also lays a grain over the colours.
 */
#include <algorithm>
#include <array>
#include <cmath>

#include "platform/base/Areas.h"
#include "platform/draw/PainterWork.h"
#include "platform/draw/Shapes.h"

namespace gems {
namespace {

// In pixels: between the points at which colours are reckoned, the light of a smaller one would be off by
// what can be seen.
constexpr float kSmallestRadius = 3.5f * Stills::kTile;

// Multiplied with their alpha; that of added light is 0.
struct Layers {
  float r = 0, g = 0, b = 0, a = 0;

  // Blends as the screen would: half-opaque red on nothing gives r = 0.5 and a = 0.5; an added
  // blue of 0.5 then sets b = 0.5 and leaves a alone, so it hides nothing below.
  void Add(const Color& color, float alpha, bool additive) {
    const float through = additive ? 1 : 1 - alpha;
    r = r * through + color.r * alpha, g = g * through + color.g * alpha, b = b * through + color.b * alpha;
    a = additive ? a : a * through + alpha;
  }
};

}  // namespace

bool Painter::Work::AddVeil(const Painter& painter, const Rect& rect, const Gradient& color, bool isGlow) {
  const Affine toPixels = ToPixels(painter);
  // The grid knows only upright rectangles without a clip, and its blended colours are already
  // multiplied with their alpha, which the batch must expect. On false nothing has been stored.
  if (toPixels.b != 0 || toPixels.c != 0 || painter.clip || !batch.premultiplied()) return false;
  const Vec2 a = toPixels * rect.min, b = toPixels * rect.max;
  // The transform may turn y over, so the corners are sorted again.
  const Rect area{{std::min(a.x, b.x), std::min(a.y, b.y)}, {std::max(a.x, b.x), std::max(a.y, b.y)}};
  const Vec2 size = center * 2;
  const bool isWhole = area.min.x <= 0 && area.min.y <= 0 && area.max.x >= size.x && area.max.y >= size.y;
  if (isGlow ? std::min(area.width(), area.height()) < 2 * kSmallestRadius : !isWhole) return false;
  // The same goes for colours that change within a short distance.
  for (size_t i = 1; i < color.stops().size(); ++i) {
    const float share = color.stops()[i].at - color.stops()[i - 1].at;
    // Two stops at the same place, a hard edge, are refused here as well. A single span over the
    // full height passes.
    if (share < 1 && share * area.height() < kSmallestRadius) return false;
  }
  // An opaque colour over the whole screen hides the veils gathered so far. A light can't, as it
  // fades towards its rim.
  if (!isGlow && Covers(painter, color)) veils.clear();
  // Into the atlas now: when the veils are painted, somebody already holds a place in it.
  FindGlow(), FindGrain();
  veils.push_back({area, color, painter.tint, isGlow, painter.additive});
  return true;
}

// The key is nothing but the kind, so lights of all sizes share one disc, stretched to fit and
// coloured at its corners.
const Atlas::Place& Painter::Work::FindGlow() {
  return *FindShape({ShapeKind::Glow}, [](Shape&) { return GlowDisc(); }).second;
}

const Atlas::Place& Painter::Work::FindGrain() {
  return *FindShape({ShapeKind::Grain}, [](Shape&) { return GrainTile(Stills::kTile); }).second;
}

void Painter::Work::PaintVeils() {
  if (veils.empty()) return;
  const Vec2 size = center * 2;
  // Starts inside out, so that the first veil sets both corners.
  Rect all{size, {}};
  float painted = 0;
  for (const Veil& veil : veils) {
    const Rect seen = Common(veil.area, {{}, size});
    painted += seen.width() * seen.height();
    all.min = {std::min(all.min.x, seen.min.x), std::min(all.min.y, seen.min.y)};
    all.max = {std::max(all.max.x, seen.max.x), std::max(all.max.y, seen.max.y)};
  }
  // Veils come only from calls without a clip, so one left by an earlier call has to go; the note
  // of it is reset along with the batch.
  batch.Clip(std::nullopt);
  clip.reset();
  // Compares the pixels painted singly with those of the common box. One full-screen colour gives
  // 1 and is painted alone; with a light on a quarter of the screen it is 1.25, and they are
  // painted together.
  if (painted > 1.2f * all.width() * all.height())
    PaintTogether(all);
  else
    for (const Veil& veil : veils) PaintVeil(veil);
  veils.clear();
}

// A light fills the eight corners around its circle; what is beyond them in its square would be painted for
// nothing.
void Painter::Work::PaintDisc(const Affine& toPixels, const Rect& rect, const Color& top, const Color& bottom,
                              bool additive) {
  // This is 1 - 1 / sqrt(2), which makes a regular octagon whose sides touch the circle. It saves
  // about 17% of the square.
  constexpr float kCorner = 0.2929f;
  constexpr Vec2 kCorners[] = {{kCorner, 0},     {1 - kCorner, 0}, {1, kCorner},     {1, 1 - kCorner},
                               {1 - kCorner, 1}, {kCorner, 1},     {0, 1 - kCorner}, {0, kCorner}};
  // The caller has to have set the batch to the page of this disc.
  const Atlas::Place& disc = FindGlow();
  std::array<Batch::Vertex, std::size(kCorners)> vertices;
  for (size_t i = 0; i < vertices.size(); ++i) {
    const Vec2 at = kCorners[i];
    vertices[i] = {
        Point(toPixels * Vec2{Lerp(rect.min.x, rect.max.x, at.x), Lerp(rect.max.y, rect.min.y, at.y)}),
        batch.Pack(Mix(top, bottom, at.y), additive),
        {Lerp(disc.left, disc.right, at.x), Lerp(disc.top, disc.bottom, at.y)}};
  }
  batch.Fan(vertices);
}

void Painter::Work::PaintVeil(const Veil& veil) {
  const Rect& area = veil.area;
  if (veil.isGlow) {
    batch.Use(atlas.Texture(FindGlow().page), veil.additive);
    // PaintDisc takes rectangles with y up, but the area has y down, so its min and max y change
    // places.
    PaintDisc({}, {{area.min.x, area.max.y}, {area.max.x, area.min.y}}, veil.ColorAt(0), veil.ColorAt(1),
              veil.additive);
    return;
  }
  // The white texel is taken from the page used last, which spares a change of texture.
  batch.Use(atlas.Texture(page), veil.additive);
  float from = 0;
  const auto paintUntil = [&](float to) {
    // Skips empty bands: stops at 0, 0.3 and 1 give the bands 0 to 0.3 and 0.3 to 1, and the
    // closing call for 1 adds nothing.
    if (to <= from) return;
    const float y = Lerp(area.min.y, area.max.y, from), below = Lerp(area.min.y, area.max.y, to);
    const SDL_Color top = batch.Pack(veil.ColorAt(from), veil.additive),
                    bottom = batch.Pack(veil.ColorAt(to), veil.additive);
    const SDL_FPoint white{Atlas::kWhite, Atlas::kWhite};
    batch.Quad({{{area.min.x, y}, top, white},
                {{area.max.x, y}, top, white},
                {{area.max.x, below}, bottom, white},
                {{area.min.x, below}, bottom, white}});
    from = to;
  };
  if (veil.color.stops().size() > 1)
    for (const Gradient::Stop& stop : veil.color.stops()) paintUntil(Clamp01(stop.at));
  paintUntil(1);
}

void Painter::Work::PaintTogether(const Rect& area) {
  // Whole tiles, so that none is divided when some of them stand still.
  constexpr float kTile = Stills::kTile;
  const auto tilesAround = [](const Rect& pixels) {
    return Rect{{std::floor(pixels.min.x / kTile) * kTile, std::floor(pixels.min.y / kTile) * kTile},
                {std::ceil(pixels.max.x / kTile) * kTile, std::ceil(pixels.max.y / kTile) * kTile}};
  };
  const Rect all = tilesAround(area);
  // A light is sharpest around its middle.
  const auto glow = std::ranges::find_if(veils, &Veil::isGlow);
  Rect sharp;
  if (glow != veils.end())
    sharp = Common(all, tilesAround(Rect::FromCenter(glow->area.center(), Vec2{kTile, kTile})));
  // The fine grid fills exactly the tiles left out here. As `sharp` consists of whole tiles, a
  // block of the coarse grid is wholly inside or outside it.
  PaintGrid(all, kTile / 2, sharp);
  if (sharp.width() > 0 && sharp.height() > 0) PaintGrid(sharp, kTile / 4, {});
}

// Without what lies inside `except`.
void Painter::Work::PaintGrid(const Rect& area, float cell, const Rect& except) {
  // Points, not cells: an area four tiles wide with cells of half a tile has 8 cells and 9 points.
  const size_t columns = size_t(area.width() / cell) + 1, rows = size_t(area.height() / cell) + 1;
  const auto pointAt = [&](size_t x, size_t y) { return area.min + Vec2{float(x), float(y)} * cell; };
  std::vector<Layers> row(columns);
  veilColors.clear();
  for (size_t y = 0; y < rows; ++y) {
    std::ranges::fill(row, Layers{});
    for (const Veil& veil : veils) {
      // Measured from the middle of the veil in its radii, so -1 and 1 are its edges. In a veil
      // from y = 100 to 700, the row at 250 has down = -0.5 and takes the colour at 0.25.
      const Vec2 radius = veil.area.size() / 2, from = (area.min - veil.area.center()) / radius,
                 step = Vec2{cell, cell} / radius;
      const float down = from.y + float(y) * step.y;
      if (veil.isGlow && std::abs(down) >= 1) continue;
      const Color color = veil.ColorAt((down + 1) / 2);
      for (size_t x = 0; x < columns; ++x) {
        const float across = from.x + float(x) * step.x;
        const float strength = veil.isGlow ? GlowAt(std::sqrt(across * across + down * down)) : 1;
        if (strength > 0) row[x].Add(color, color.a * strength, veil.additive);
      }
    }
    for (const Layers& at : row) {
      const auto toByte = [](float value) {
        return static_cast<uint8_t>(std::min(value * 255 + 0.5f, 255.0f));
      };
      // The grain darkens what it is multiplied with, so the colours, but not the alpha, are
      // raised beforehand; that can exceed 1, hence the limit in toByte.
      constexpr float kGrainLost = 1 - kGrain / 2;
      veilColors.push_back(
          {toByte(at.r / kGrainLost), toByte(at.g / kGrainLost), toByte(at.b / kGrainLost), toByte(at.a)});
    }
  }

  const Atlas::Place& grain = FindGrain();
  // Normal blending serves the added lights too, since they brought no alpha into the sum.
  batch.Use(atlas.Texture(grain.page), false);
  // Steps by blocks of two by two cells. Adding to y, not subtracting from rows, keeps the
  // unsigned numbers from wrapping.
  for (size_t y = 0; y + 2 < rows; y += 2)
    for (size_t x = 0; x + 2 < columns; x += 2) {
      if (except.Contains(pointAt(x + 1, y + 1))) continue;
      const auto corner = [&](size_t right, size_t down) {
        // A block of the coarse grid spans the whole grain tile, one of the fine grid a quarter of
        // it, so the grain has the same size in both.
        const Vec2 share = Vec2{float(right), float(down)} * (cell / Stills::kTile);
        return Batch::Vertex{
            Point(pointAt(x + right, y + down)),
            veilColors[(y + down) * columns + x + right],
            {Lerp(grain.left, grain.right, share.x), Lerp(grain.top, grain.bottom, share.y)}};
      };
      // The middle point comes first, then the eight around it, with the first of these repeated
      // to close the ring.
      batch.Fan(std::array{corner(1, 1), corner(0, 0), corner(1, 0), corner(2, 0), corner(2, 1), corner(2, 2),
                           corner(1, 2), corner(0, 2), corner(0, 1), corner(0, 0)});
    }
}

}  // namespace gems
