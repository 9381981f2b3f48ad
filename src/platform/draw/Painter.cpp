/*
 * Turns pictures, borders, fills, meshes and pixel textures into quads and triangles in surface
 * pixels, and gathers them in a batch. Begin fixes the scale and the middle of the surface and
 * moves the atlas on by a frame. A picture call then asks Find for a version of about the right
 * size, calls Start to select its page, blending and clip, and only after that adds corners. End
 * paints the veils that are still held back, flushes the batch and lets go of idle textures.
 * Transform, tint and clip are read while a call runs, so changing them later leaves earlier
 * drawing as it was.
 */
#include "platform/draw/Painter.h"

#include <SDL.h>

#include <algorithm>
#include <cmath>

#include "platform/draw/PainterWork.h"
#include "platform/draw/Picture.h"
#include "platform/draw/PixelTexture.h"

namespace gems {
namespace {

constexpr uint32_t kRedoAfter = 10;  // frames between two sizes of one picture while its size is changing
// A minute at 60 frames a second.
constexpr uint32_t kTextureIdle = 60 * 60;  // frames until an unused PixelTexture leaves the graphics memory

// Here y runs upwards: (0, 1) gives the top left colour, and (0.5, 0.5) an even mixture of all
// four.
Color Blend(const Corners& c, float x, float y) {
  return Mix(Mix(c.bottomLeft, c.bottomRight, x), Mix(c.topLeft, c.topRight, x), y);
}

Vec2 At(const Rect& rect, Vec2 t) { return rect.min + rect.size() * t; }

}  // namespace

// ---------------------------------------------------------------- what the calls have in common

Painter::Work::Work(Surface& surface)
    : surface(surface), batch(surface.renderer()), atlas(surface.renderer(), batch) {
  // Counted over all painters, from 1. A picture remembers this number with its versions, and
  // unlike an address it is not used again, so Find can tell slots of an earlier Work from its
  // own.
  static uint64_t last = 0;
  id = ++last;
  // The atlas gets its turn before quads that refer to its pages are drawn, because Find may hand
  // out places whose pixels are not there yet. The callback keeps `this`, so a Work must stay at
  // its address.
  batch.SetBeforeDrawing([this] { atlas.Finish(); });
}

Painter::Work::~Work() {
  for (const auto& [key, own] : textures) SDL_DestroyTexture(own.texture);
}

// The canvas has y up and the surface y down, hence the minus signs. With 2 pixels per unit, the
// middle at (400, 300) and no transform, the point (10, 20) lands on (420, 260).
Affine Painter::Work::ToPixels(const Painter& painter) const {
  const Affine& t = painter.transform;
  const float k = pixelsPerUnit;
  return {t.a * k, -t.b * k, t.c * k, -t.d * k, t.tx * k + center.x, center.y - t.ty * k};
}

float Painter::Work::RasterScale(const Painter& painter) {
  const Affine& t = painter.transform;
  if (OnlyMoves(t)) return pixelsPerUnit;
  // Moving doesn't change a size, so tx and ty are not compared. A row of calls with the same turn
  // or scale asks `steps` once.
  if (t.a == lastTransform.a && t.b == lastTransform.b && t.c == lastTransform.c && t.d == lastTransform.d)
    return lastRasterScale;
  lastTransform = t;
  // The longer side: a card that turns keeps its height.
  const float scale = std::sqrt(std::max(t.a * t.a + t.b * t.b, t.c * t.c + t.d * t.d));
  return lastRasterScale = pixelsPerUnit * steps.For(scale);
}

// Comes after Find, which knows the page, and before the first corner. What AddVeil has held back
// belongs to earlier calls and has to be painted before anything new, or the order of the calls
// would be lost.
void Painter::Work::Start(const Painter& painter, int wantedPage) {
  PaintVeils();
  page = wantedPage;
  batch.Use(atlas.Texture(page), painter.additive);
  StartClip(painter);
}

// `clip` is what the batch was told last, so an unchanged one costs nothing. The painter's
// transform is left out on purpose of the public contract; turning y over makes the upper edge,
// max.y, the smaller pixel row.
void Painter::Work::StartClip(const Painter& painter) {
  if (painter.clip == clip) return;
  clip = painter.clip;
  if (!clip) return batch.Clip(std::nullopt);
  const Vec2 min = clip->min * pixelsPerUnit, max = clip->max * pixelsPerUnit;
  batch.Clip(Rect{{center.x + min.x, center.y - max.y}, {center.x + max.x, center.y - min.y}});
}

// Colours in the order top left, top right, bottom right, bottom left.
void Painter::Work::Quad(const Affine& m, const Rect& rect, const Rect& uv, const SDL_Color (&colors)[4]) {
  // An affine transform makes a parallelogram of the rectangle, so one corner and two sides give
  // all four points. The rectangle has y up, but uv.min.y belongs to its upper edge.
  const Vec2 corner = m * rect.min;
  const Vec2 right = m.Direction({rect.width(), 0}), up = m.Direction({0, rect.height()});
  batch.Quad({{Point(corner + up), colors[0], {uv.min.x, uv.min.y}},
              {Point(corner + up + right), colors[1], {uv.max.x, uv.min.y}},
              {Point(corner + right), colors[2], {uv.max.x, uv.max.y}},
              {Point(corner), colors[3], {uv.min.x, uv.max.y}}});
}

// The pixels of a picture, about `width` pixels wide.
const Atlas::Place* Painter::Work::Find(const Sprite& sprite, float width, bool repeats) {
  const Sprite::Picture* picture = sprite.picture();
  if (!picture) return nullptr;
  // Slots mean something only in the atlas that gave them out. When another painter, or the same
  // one after StartAgain, draws the picture, its list begins anew.
  if (picture->painter != id) {
    picture->versions.clear();
    picture->painter = id;
  }
  const int wanted = picture->RasterWidth(width);
  // A version can have lost its place in the atlas; Use then gives null and the search goes on.
  // One that is found but not ready is still being made, so another size stands in for it.
  for (const auto& version : picture->versions)
    if (version.width == wanted && version.repeats == repeats)
      if (const Atlas::Place* place = atlas.Use(version.slot))
        return place->ready ? place : AnyReady(*picture, place, repeats);

  // In the middle of a change of size a similar one will do.
  const uint32_t age = atlas.frame() - picture->rasterisedAt;
  // Age 0 means that a size was made in this very frame, so a different one is a second use of the
  // picture and gets its own version. From 1 to 9 frames later a near size is taken instead: for a
  // width of 100, whole widths from 71 to 249.
  if (age > 0 && age < kRedoAfter)
    for (const auto& version : picture->versions)
      if (version.repeats == repeats && float(version.width) > 0.7f * width &&
          float(version.width) < 2.5f * width)
        if (const Atlas::Place* place = atlas.Use(version.slot))
          return place->ready ? place : AnyReady(*picture, place, repeats);

  // Without this the list would keep an entry for every place that the atlas has given up.
  std::erase_if(picture->versions, [&](const auto& version) { return !atlas.Holds(version.slot); });
  // The function may run after this call has returned, so it holds copies. The sprite goes along
  // because a bare pointer would not keep the picture alive.
  const Atlas::Slot slot = atlas.AddLater(wanted, picture->RasterHeight(wanted), repeats,
                                          [sprite, picture, wanted] { return picture->Rasterise(wanted); });
  picture->versions.push_back({slot, wanted, repeats});
  picture->rasterisedAt = atlas.frame();
  ++statistics.rasterised;
  const Atlas::Place* place = atlas.Use(slot);
  // Null means that the atlas has no place for it, and the callers then draw nothing.
  return !place || place->ready ? place : AnyReady(*picture, place, repeats);
}

// Until its pixels are there, any other size is better than nothing.
const Atlas::Place* Painter::Work::AnyReady(const Sprite::Picture& picture, const Atlas::Place* unfinished,
                                            bool repeats) {
  // Takes the first ready version in the order of the list, not the nearest in size. If there is
  // none, the unfinished place is returned and drawn all the same.
  for (const auto& version : picture.versions)
    if (version.repeats == repeats)
      if (const Atlas::Place* place = atlas.Use(version.slot); place && place->ready) return place;
  return unfinished;
}

// ---------------------------------------------------------------- frames

Painter::Painter(Surface& surface) : _work(std::make_unique<Work>(surface)) {}
Painter::~Painter() = default;

void Painter::SetPatience(std::chrono::milliseconds patience) { _work->atlas.patience = patience; }

// Only the surface and the patience are carried over. The new Work has a new id and no textures,
// so pictures are rasterised again and a PixelTexture is uploaded whole, even if its pixels
// haven't changed.
void Painter::StartAgain() {
  Surface& surface = _work->surface;
  const auto patience = _work->atlas.patience;
  _work.reset();  // first: the new textures may get the names of the old ones
  _work = std::make_unique<Work>(surface);
  _work->atlas.patience = patience;
}

void Painter::Begin(float pixelsPerUnit, Color background) {
  Work& work = *_work;
  const int width = work.surface.width(), height = work.surface.height();
  work.pixelsPerUnit = pixelsPerUnit;
  work.center = {float(width) / 2, float(height) / 2};
  // RasterScale returns early for pure moves, so the first turned or scaled call of a frame can't
  // match this identity and has to work out its scale with the new pixelsPerUnit.
  work.lastTransform = {};
  work.lastRasterScale = pixelsPerUnit;
  work.clip.reset();
  work.statistics = {};
  work.atlas.NextFrame();
  work.steps.NextFrame();
  work.batch.Begin(width, height, background);
  transform = {};
  tint = Color::White();
  additive = false;
  clip.reset();
}

void Painter::End() {
  Work& work = *_work;
  work.PaintVeils();
  // The veils have to be in the batch by now, and the counts below are read only when everything
  // has been drawn.
  work.batch.Flush();
  work.ForgetLostLetters();
  // The map holds bare pointers, so the texture is destroyed before its entry goes. If it is drawn
  // again later, Texture makes a new one.
  std::erase_if(work.textures, [&](const auto& entry) {
    if (work.atlas.frame() - entry.second.lastUsed < kTextureIdle) return false;
    SDL_DestroyTexture(entry.second.texture);
    return true;
  });
  work.statistics.triangles = work.batch.triangles();
  work.statistics.batches = work.batch.batches();
  work.statistics.atlasPages = work.atlas.pageCount();
}

const Painter::Statistics& Painter::statistics() const { return _work->statistics; }

// ---------------------------------------------------------------- pictures

void Painter::Image(const Sprite& sprite, const Rect& rect, const Corners& color) {
  Mirrored(sprite, rect, false, false, color);
}

void Painter::Mirrored(const Sprite& sprite, const Rect& rect, bool horizontally, bool vertically,
                       const Corners& color) {
  // Invisible pictures return before Find, so they are not rasterised for nothing.
  if (!sprite || tint.a <= 0) return;
  Work& work = *_work;
  const Vec2 size = sprite.size();
  // Wide enough to be sharp in both directions: a picture of 100 by 50 stretched to 100 by 100
  // needs a width of 200. Sides may be negative here, so only their lengths count.
  const float wide = std::max(std::abs(rect.width()), std::abs(rect.height()) * size.x / size.y);
  const Atlas::Place* place = work.Find(sprite, wide * work.RasterScale(*this), false);
  if (!place) return;
  work.Start(*this, place->page);

  // Without its empty margins, but with one transparent pixel around, which makes the edges smooth.
  const Atlas::Margins& empty = place->margins;
  const Vec2 pixel{1.0f / float(place->width), 1.0f / float(place->height)};
  // In fractions of the picture with y up. With 5 empty columns on the left of 64 it begins at
  // 4/64; with none it begins at -1/64, just outside the rectangle.
  const Rect seen{{float(empty.left - 1) * pixel.x, float(empty.bottom - 1) * pixel.y},
                  {1 - float(empty.right - 1) * pixel.x, 1 - float(empty.top - 1) * pixel.y}};
  Rect part = seen, uv = seen;
  // The visible part moves to the other side and is read backwards: 0.1 to 0.6 becomes 0.4 to 0.9,
  // with u running from 0.6 down to 0.1.
  if (horizontally) part.min.x = 1 - seen.max.x, part.max.x = 1 - seen.min.x, std::swap(uv.min.x, uv.max.x);
  if (vertically) part.min.y = 1 - seen.max.y, part.max.y = 1 - seen.min.y, std::swap(uv.min.y, uv.max.y);
  work.Part(*this, *place, rect, part, uv, color);
}

void Painter::Work::PackCorners(const Painter& painter, const Corners& color, SDL_Color (&packed)[4]) const {
  packed[0] = batch.Pack(color.topLeft * painter.tint, painter.additive);
  if (color.topRight == color.topLeft && color.bottomLeft == color.topLeft &&
      color.bottomRight == color.topLeft) {
    packed[1] = packed[2] = packed[3] = packed[0];
    return;
  }
  // Clockwise, as Quad wants them. Corners lists the bottom left before the bottom right, so the
  // two can't be copied straight across.
  packed[1] = batch.Pack(color.topRight * painter.tint, painter.additive);
  packed[2] = batch.Pack(color.bottomRight * painter.tint, painter.additive);
  packed[3] = batch.Pack(color.bottomLeft * painter.tint, painter.additive);
}

// A part of a picture: `part` is in the rectangle's own measure, from (0, 0) at the lower left to (1, 1), and
// `uv` in the picture's, with its y up as well.
void Painter::Work::Part(const Painter& painter, const Atlas::Place& place, const Rect& rect,
                         const Rect& part, const Rect& uv, const Corners& color) {
  // Colours are taken from the whole rectangle at the places of the cut, so a gradient runs on
  // across tiles and slices instead of starting again in each.
  const Corners cut{Blend(color, part.min.x, part.max.y), Blend(color, part.max.x, part.max.y),
                    Blend(color, part.min.x, part.min.y), Blend(color, part.max.x, part.min.y)};
  SDL_Color colors[4];
  PackCorners(painter, cut, colors);
  // Never outside the texture, not by a rounding either: the renderer would drop everything it was given.
  const auto u = [&](float x) { return Clamp01(Lerp(place.left, place.right, x)); };
  const auto v = [&](float y) { return Clamp01(Lerp(place.bottom, place.top, y)); };
  // The v of the upper edge goes first, because Quad expects the top of the picture in uv.min.
  Quad(ToPixels(painter), {At(rect, part.min), At(rect, part.max)},
       {{u(uv.min.x), v(uv.max.y)}, {u(uv.max.x), v(uv.min.y)}}, colors);
}

void Painter::Tiled(const Sprite& sprite, const Rect& rect, Vec2 tile, Vec2 offset, const Corners& color) {
  Work& work = *_work;
  if (rect.width() <= 0 || rect.height() <= 0 || tile.x <= 0 || tile.y <= 0) return;
  // Larger ones are stretched: tiles that grow would be made anew for each size, which takes longer than a frame.
  const float sharp = std::min(tile.x, sprite.size().x);
  const Atlas::Place* place = work.Find(sprite, sharp * work.RasterScale(*this), true);
  if (!place) return;
  work.Start(*this, place->page);
  // Counted in tiles. An offset of -0.25 begins at 0.75, as floor rounds down. With offset 0.25, a
  // tile of 100 and a width of 250, this runs from 0.25 to 2.75: three columns, the first filling
  // 0 to 0.3 of the rectangle with u from 0.25 to 1.
  const Vec2 first{offset.x - std::floor(offset.x), offset.y - std::floor(offset.y)};
  const Vec2 last = first + rect.size() / tile;
  const auto within = [&](Vec2 at) { return (at - first) / (last - first); };
  for (float row = 0; row < last.y; ++row)
    for (float column = 0; column < last.x; ++column) {
      const Vec2 cell{column, row};
      const Vec2 from{std::max(column, first.x), std::max(row, first.y)};
      const Vec2 to{std::min(column + 1, last.x), std::min(row + 1, last.y)};
      // A rounding can leave a strip without any size at the end.
      if (to.x <= from.x || to.y <= from.y) continue;
      work.Part(*this, *place, rect, {within(from), within(to)}, {from - cell, to - cell}, color);
    }
}

void Painter::Sliced(const Sprite& sprite, const Rect& rect, const Borders& borders, float borderScale,
                     const Corners& color) {
  if (!sprite || rect.width() <= 0 || rect.height() <= 0) return;
  Work& work = *_work;
  const Vec2 size = sprite.size();
  // The corners decide the size, since they are drawn at borderScale however large the rectangle
  // is; the parts between them are stretched.
  const Atlas::Place* place = work.Find(sprite, size.x * borderScale * work.RasterScale(*this), false);
  if (!place) return;
  work.Start(*this, place->page);

  // Borders that don't fit next to each other shrink together.
  const float fitX =
      std::min(1.0f, rect.width() / std::max((borders.left + borders.right) * borderScale, 1e-3f));
  // The two directions shrink separately: borders of 30 and 30 in a width of 40 become 20 each,
  // whatever happens to the height. The lower limit prevents a division by zero where there are no
  // borders.
  const float fitY =
      std::min(1.0f, rect.height() / std::max((borders.bottom + borders.top) * borderScale, 1e-3f));
  // Turns picture units into fractions of the rectangle: at scale 1 in a width of 200, a border of
  // 30 is 0.15.
  const Vec2 unit = Vec2{fitX, fitY} * borderScale / rect.size();
  const Vec2 edge = Vec2{1.0f / float(place->width), 1.0f / float(place->height)};
  // One pixel of the picture, measured in the rectangle. The outer slices reach this far beyond
  // it, so that the transparent pixel around the picture smooths the edges.
  const Vec2 outside = edge * size * unit;
  // Four cuts make three bands. Entries with the same index in x and u, or in y and v, are the
  // same cut in the rectangle and in the picture, so they have to change together.
  const float x[] = {-outside.x, borders.left * unit.x, 1 - borders.right * unit.x, 1 + outside.x};
  const float y[] = {-outside.y, borders.bottom * unit.y, 1 - borders.top * unit.y, 1 + outside.y};
  const float u[] = {-edge.x, borders.left / size.x, 1 - borders.right / size.x, 1 + edge.x};
  const float v[] = {-edge.y, borders.bottom / size.y, 1 - borders.top / size.y, 1 + edge.y};
  for (int row = 0; row < 3; ++row)
    for (int column = 0; column < 3; ++column) {
      // Where the borders meet, nothing is left for the middle. A border of 0 still has the band
      // of one edge pixel.
      if (x[column + 1] <= x[column] || y[row + 1] <= y[row]) continue;
      work.Part(*this, *place, rect, {{x[column], y[row]}, {x[column + 1], y[row + 1]}},
                {{u[column], v[row]}, {u[column + 1], v[row + 1]}}, color);
    }
}

void Painter::Filled(const Sprite& sprite, const Rect& rect, const Fill& fill, const Corners& color) {
  const float amount = Clamp01(fill.amount);
  if (amount >= 1) return Image(sprite, rect, color);
  if (!sprite || amount <= 0) return;
  Work& work = *_work;
  const Atlas::Place* place = work.Find(sprite, rect.width() * work.RasterScale(*this), false);
  if (!place) return;
  work.Start(*this, place->page);

  if (fill.kind == Fill::Kind::Linear) {
    Rect part{{0, 0}, {1, 1}};
    switch (fill.from) {
      case Fill::Side::Left: part.max.x = amount; break;
      case Fill::Side::Right: part.min.x = 1 - amount; break;
      case Fill::Side::Bottom: part.max.y = amount; break;
      case Fill::Side::Top: part.min.y = 1 - amount; break;
    }
    // The same part serves for place and picture, so the picture is uncovered and not squeezed:
    // 0.3 from the right shows 0.7 to 1 of it.
    return work.Part(*this, *place, rect, part, part, color);
  }

  // A fan around the middle. Turns are counted clockwise from the top; every eighth is a corner or a side's
  // middle.
  float start = 0;
  switch (fill.from) {
    case Fill::Side::Top: start = 0; break;
    case Fill::Side::Right: start = 0.25f; break;
    case Fill::Side::Bottom: start = 0.5f; break;
    case Fill::Side::Left: start = 0.75f; break;
  }
  const Affine toPixels = work.ToPixels(*this);
  const auto corner = [&](Vec2 t) {
    return Batch::Vertex{Point(toPixels * At(rect, t)),
                         work.batch.Pack(Blend(color, t.x, t.y) * tint, additive),
                         {Lerp(place->left, place->right, t.x), Lerp(place->bottom, place->top, t.y)}};
  };
  const auto onEdge = [&](float turn) {
    const float angle = (start + (fill.clockwise ? turn : -turn)) * 2 * kPi;
    const Vec2 direction{std::sin(angle), std::cos(angle)};
    // Dividing by the larger component pushes the point out to the edge of the unit square. An
    // eighth of a turn from the top has both at about 0.707 and lands on the corner (1, 1), also
    // when the rectangle itself isn't square.
    return Vec2{0.5f, 0.5f} + direction * (0.5f / std::max(std::abs(direction.x), std::abs(direction.y)));
  };
  const Batch::Vertex middle = corner({0.5f, 0.5f});
  Batch::Vertex from = corner(onEdge(0));
  for (float turn = 0; turn < amount;) {
    // Steps of an eighth stop at every corner on the way, so no triangle cuts one off. An amount
    // of 0.3 gives 0.125, 0.25 and 0.3; min makes the last step hit the amount exactly, which ends
    // the loop.
    turn = std::min(turn + 0.125f, amount);
    const Batch::Vertex to = corner(onEdge(turn));
    work.batch.Triangle(middle, from, to);
    from = to;
  }
}

void Painter::Mesh(const Sprite& sprite, std::span<const MeshPoint> points, std::span<const uint16_t> indices,
                   float tileWidth) {
  if (points.empty()) return;
  Work& work = *_work;
  const Atlas::Place* place = nullptr;
  if (sprite) {
    Rect bounds{points[0].at, points[0].at};
    for (const MeshPoint& point : points) {
      bounds.min = {std::min(bounds.min.x, point.at.x), std::min(bounds.min.y, point.at.y)};
      bounds.max = {std::max(bounds.max.x, point.at.x), std::max(bounds.max.y, point.at.y)};
    }
    const bool repeats = tileWidth > 0;
    // Only the width decides the size, measured before the transform, which RasterScale adds.
    place = work.Find(sprite, (repeats ? tileWidth : bounds.width()) * work.RasterScale(*this), repeats);
    if (!place) return;
  }
  // Plain colours use the white spot of whichever page is current, so they don't force a change of
  // texture.
  work.Start(*this, place ? place->page : work.page);
  const Affine toPixels = work.ToPixels(*this);
  const auto vertex = [&](uint16_t index) {
    // Not checked: indices have to be smaller than the number of points.
    const MeshPoint& point = points[index];
    SDL_FPoint uv{Atlas::kWhite, Atlas::kWhite};
    if (place)
      uv = {Lerp(place->left, place->right, point.uv.x), Lerp(place->bottom, place->top, point.uv.y)};
    return Batch::Vertex{Point(toPixels * point.at), work.batch.Pack(point.color * tint, additive), uv};
  };
  for (size_t i = 0; i + 2 < indices.size(); i += 3) {
    const Batch::Vertex a = vertex(indices[i]), b = vertex(indices[i + 1]), c = vertex(indices[i + 2]);
    // Two that share a side cost no more than one.
    if (i + 5 < indices.size() && indices[i + 3] == indices[i] && indices[i + 4] == indices[i + 2]) {
      // The indices 0, 1, 2, 0, 2, 3 become the quad 0, 1, 2, 3. The extra step skips the second
      // triangle, which has to begin with the first and third corner of the one before.
      work.batch.Quad({a, b, c, vertex(indices[i + 5])});
      i += 3;
    } else {
      work.batch.Triangle(a, b, c);
    }
  }
}

void Painter::Texture(const PixelTexture& texture, const Rect& rect, const Corners& color, const Rect& uv) {
  Work& work = *_work;
  // The first drawing creates an empty entry here, which doesn't fit and so leads to a new
  // texture.
  Work::OwnTexture& own = work.textures[texture._id];
  PixelTexture::Area changed = texture._changed;
  const bool fits = own.texture && own.width == texture.width() && own.height == texture.height();
  // What was drawn before keeps the old pixels.
  if ((!fits || !changed.empty()) && own.lastUsed == work.atlas.frame()) work.batch.Flush();
  if (!fits) {
    if (own.texture) SDL_DestroyTexture(own.texture);
    own = {SDL_CreateTexture(work.surface.renderer(), SDL_PIXELFORMAT_RGBA32, SDL_TEXTUREACCESS_STATIC,
                             texture.width(), texture.height()),
           texture.width(), texture.height(), 0};
    work.batch.Prepare(own.texture);
    // A new texture has no defined content, so all of it is uploaded, whatever was marked as
    // changed.
    changed = {0, 0, texture.width(), texture.height()};
  }
  if (!changed.empty()) {
    const int wide = changed.right - changed.left, high = changed.bottom - changed.top;
    // The changed rows are packed without gaps, which is why the pitch below is wide * 4: an area
    // of 10 by 5 takes 200 bytes. Premultiplying works on this copy and leaves the PixelTexture's
    // own pixels alone.
    work.upload.resize(size_t(wide) * size_t(high) * 4);
    for (int y = 0; y < high; ++y)
      std::copy_n(texture.pixels().At(changed.left, changed.top + y), wide * 4,
                  &work.upload[size_t(y) * size_t(wide) * 4]);
    if (work.batch.premultiplied()) Premultiply(work.upload.data(), size_t(wide) * size_t(high));
    const SDL_Rect area{changed.left, changed.top, wide, high};
    SDL_UpdateTexture(own.texture, &area, work.upload.data(), wide * 4);
    texture._changed = {};
    // The pointer stays the same when only pixels change; this number tells the batch the contents
    // apart.
    own.version = ++work.lastVersion;
  }
  own.lastUsed = work.atlas.frame();

  work.Start(*this, work.page);
  // Replaces the atlas page that Start has just selected; Start is still needed for the veils and
  // the clip. The next picture's Start selects a page again.
  work.batch.Use(own.texture, additive, own.version);
  SDL_Color colors[4];
  work.PackCorners(*this, color, colors);
  // The caller's uv has y up, the texture has its first row on top: 0 to 0.25 becomes 0.75 to 1.
  work.Quad(work.ToPixels(*this), rect, {{uv.min.x, 1 - uv.max.y}, {uv.max.x, 1 - uv.min.y}}, colors);
}

}  // namespace gems
