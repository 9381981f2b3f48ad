/*
 * Draws a laid-out text as quads from the letter atlas, back to front: soft shadow, shadow,
 * outline, the letters themselves, then the pictures. Each pass asks FindLetters for the letters
 * with one outline and blur. It keeps their slots and rectangles inside the layout, and has
 * PlaceLetters and FindLetter renew them when the painter or scale differs or a slot is lost. The
 * kept rectangles are relative to the top left of the text and in canvas units, so a text that
 * only moves needs no new placing.
 */
#include <algorithm>
#include <cmath>

#include "platform/draw/PainterWork.h"

namespace gems {
namespace {

constexpr float kFineness = 8;  // outlines and blurs are told apart in eighths of a pixel
// Letters below this size in pixels keep their distances to a quarter of a pixel.
constexpr float kSmall = 48;
constexpr size_t kManyLetters = 20000;

// The lowest byte is the alpha: 0xFF000080 is red with an alpha of 128 / 255, about 0.5.
Color Unpack(uint32_t rgba) { return Color::Hex(rgba >> 8, float(rgba & 255) / 255); }

}  // namespace

// The key holds whole numbers, so nearly equal requests share one picture: 64ths of a pixel for
// the size, quarters for the shift, eighths for outline and blur. A letter that lost its slot is
// drawn again into the same entry; a blank one is settled by its flag alone.
const Painter::Work::Letter& Painter::Work::FindLetter(const LetterKey& key) {
  Letter& letter = letters[key];
  if (letter.blank || atlas.Use(letter.slot)) return letter;
  const Fonts::Drawing drawing =
      Fonts::Get().Draw(key.face, key.glyph, float(key.size) / 64, float(key.shift) / 4,
                        float(key.outline) / kFineness, float(key.blur) / kFineness);
  letter = {atlas.Add(drawing.pixels), drawing.left, drawing.top, drawing.pixels.empty()};
  ++statistics.rasterised;
  return letter;
}

// Letters that have made room in the atlas are remembered for a while only.
void Painter::Work::ForgetLostLetters() {
  // Erasing ends the life of references from FindLetter, so this must not run while one is in use.
  if (letters.size() < kManyLetters) return;
  std::erase_if(letters, [&](const auto& entry) { return !atlas.Holds(entry.second.slot); });
}

void Painter::Work::PlaceLetters(const TextLayout& layout, TextLayout::Drawn& drawn) {
  drawn.letters.clear();
  const float unit = 1 / drawn.scale;
  for (const TextLayout::Glyph& glyph : layout._glyphs) {
    const float size = glyph.size * drawn.scale;
    const float x = glyph.at.x * drawn.scale, y = std::round(glyph.at.y * drawn.scale);
    // In quarter pixels: for small letters x = 10.3 becomes 41, a shift of 1 and the whole pixel
    // (41 - 1) / 4 = 10. Large ones get a multiple of 4, so their shift is 0. Negative places work
    // too: -1 has shift 3 and whole pixel -1, together -1/4.
    const int quarters = static_cast<int>(size < kSmall ? std::round(x * 4) : std::round(x) * 4);
    const int shift = quarters & 3;
    const Letter& letter =
        FindLetter({.glyph = glyph.id,
                    .size = static_cast<uint32_t>(std::lround(size * 64)),
                    .face = glyph.face,
                    .shift = static_cast<uint16_t>(shift),
                    .outline = static_cast<uint16_t>(std::lround(drawn.outline * drawn.scale * kFineness)),
                    .blur = static_cast<uint16_t>(std::lround(drawn.blur * drawn.scale * kFineness))});
    const Atlas::Place* place = atlas.Use(letter.slot);
    if (!place) {
      // An entry without a slot keeps drawn.letters in step with layout._glyphs, since Text reads
      // both with one index.
      drawn.letters.push_back({Atlas::kNone, {}});
      continue;
    }
    const float left = float((quarters - shift) / 4 + letter.left), top = y + float(letter.top);
    // One pixel more on each side, matched by the extra texel that Text puts around the uv
    // rectangle, so the letter keeps its size.
    drawn.letters.push_back({letter.slot, Rect{{left - 1, top - float(place->height) - 1},
                                               {left + float(place->width) + 1, top + 1}}});
    Rect& rect = drawn.letters.back().rect;
    rect = {rect.min * unit, rect.max * unit};
  }
}

// The result refers into layout._drawn, which a later call may enlarge; Text is done with one
// before it asks for the next.
const TextLayout::Drawn& Painter::Work::FindLetters(const TextLayout& layout, float scale, float outline,
                                                    float blur) {
  auto drawn = std::ranges::find_if(
      layout._drawn, [&](const TextLayout::Drawn& d) { return d.outline == outline && d.blur == blur; });
  if (drawn == layout._drawn.end()) {
    layout._drawn.push_back({.outline = outline, .blur = blur});
    drawn = layout._drawn.end() - 1;
  }
  // One lost slot has the whole text placed anew, but FindLetter rasterises only what is gone. An
  // entry of kNone counts as valid, or a glyph without a place would cause that on every call.
  const bool valid = drawn->painter == id && drawn->scale == scale &&
                     std::ranges::all_of(drawn->letters, [&](const TextLayout::Drawn::Letter& letter) {
                       return letter.slot == Atlas::kNone || atlas.Use(letter.slot);
                     });
  if (!valid) {
    drawn->painter = id, drawn->scale = scale;
    PlaceLetters(layout, *drawn);
  }
  return *drawn;
}

void Painter::Text(const TextLayout& layout, Vec2 topLeft, const TextPaint& paint) {
  if (tint.a <= 0) return;
  Work& work = *_work;
  const float scale = work.RasterScale(*this);
  // Snaps a box of one unit that has topLeft as its upper left corner, y pointing up, and takes
  // that corner back.
  const Rect onPixels = work.OnWholePixels(*this, {topLeft - Vec2{0, 1}, topLeft + Vec2{1, 0}});
  topLeft = {onPixels.min.x, onPixels.max.y};
  const Affine toPixels = work.ToPixels(*this);
  // A negative count shows everything. The layout is that of the full text, so letters don't move
  // as the count grows.
  const int last = paint.firstCharacters < 0 ? layout.characterCount() : paint.firstCharacters;
  constexpr float kTexel = 1.0f / Atlas::kPageSize;

  const auto uvOf = [&](const Atlas::Place& place) {
    return Rect{{place.left - kTexel, place.top - kTexel}, {place.right + kTexel, place.bottom + kTexel}};
  };
  const auto oneColor = [&](float outline, float blur, Vec2 offset, Color color) {
    // Leaves before FindLetters, so an invisible shadow or outline rasterises nothing.
    if (color.a <= 0) return;
    const TextLayout::Drawn& drawn = work.FindLetters(layout, scale, outline, blur);
    const SDL_Color packed = work.batch.Pack(color * tint, additive);
    for (size_t i = 0; i < drawn.letters.size(); ++i) {
      const Atlas::Place* place = work.atlas.Use(drawn.letters[i].slot);
      if (!place || layout._glyphs[i].character >= last) continue;
      work.Start(*this, place->page);
      const Rect& rect = drawn.letters[i].rect;
      work.Quad(toPixels, {rect.min + topLeft + offset, rect.max + topLeft + offset}, uvOf(*place),
                {packed, packed, packed, packed});
    }
  };

  oneColor(paint.outline, paint.softShadowBlur, paint.softShadow, paint.softShadowColor);
  // Both shadows are made with the outline's width, so they fit the outlined letter.
  if (paint.shadow != Vec2{}) oneColor(paint.outline, 0, paint.shadow, paint.shadowColor);
  if (paint.outline > 0) oneColor(paint.outline, 0, {}, paint.outlineColor);

  const TextLayout::Drawn& drawn = work.FindLetters(layout, scale, 0, 0);
  const Corners& color = paint.color;
  const bool plain = color == Corners(color.topLeft);
  const SDL_Color plainPacked = work.batch.Pack(color.topLeft * tint, additive);
  for (size_t i = 0; i < drawn.letters.size(); ++i) {
    const TextLayout::Glyph& glyph = layout._glyphs[i];
    const Atlas::Place* place = work.atlas.Use(drawn.letters[i].slot);
    if (!place || glyph.character >= last) continue;
    work.Start(*this, place->page);
    const Rect uv = uvOf(*place);
    const Rect rect = drawn.letters[i].rect;
    const Rect placed{rect.min + topLeft, rect.max + topLeft};
    if (plain || glyph.color != TextLayout::kNoColor) {
      SDL_Color packed = plainPacked;
      // A letter with its own colour ignores the gradient, but still fades with the alpha of the
      // top left corner.
      if (glyph.color != TextLayout::kNoColor) {
        const Color own = Unpack(glyph.color);
        packed = work.batch.Pack(own.WithAlpha(own.a * color.topLeft.a) * tint, additive);
      }
      work.Quad(toPixels, placed, uv, {packed, packed, packed, packed});
      continue;
    }

    // The gradient ends at the baseline and at the height of the capitals; the letter is cut there.
    const TextLayout::Line& line = layout._lines[glyph.line];
    const auto colorAt = [&](float x, float y) {
      const float across = Clamp01((x - line.left) / std::max(line.width, 1.0f));
      const float up = Clamp01((y - line.baseline) / line.capHeight);
      return work.batch.Pack(Mix(Mix(color.bottomLeft, color.bottomRight, across),
                                 Mix(color.topLeft, color.topRight, across), up) *
                                 tint,
                             additive);
    };
    const auto cut = [&](float y) { return std::clamp(y, rect.min.y, rect.max.y); };
    // Edges from top to bottom. With a baseline at -20 and capitals 14 high, a letter from -5 down
    // to -24 is cut at -6 and -20. A comma from -17 to -24 has its first cut clamped to -17, and
    // that empty band is skipped.
    const float rows[] = {rect.max.y, cut(line.baseline + line.capHeight), cut(line.baseline), rect.min.y};
    for (int row = 0; row < 3; ++row) {
      const float top = rows[row], bottom = rows[row + 1];
      if (top <= bottom) continue;
      // The texture has its y down, so the upper edge of the letter belongs to uv.min.y.
      const auto v = [&](float y) { return Lerp(uv.min.y, uv.max.y, (rect.max.y - y) / rect.height()); };
      work.Quad(toPixels, {{placed.min.x, topLeft.y + bottom}, {placed.max.x, topLeft.y + top}},
                {{uv.min.x, v(top)}, {uv.max.x, v(bottom)}},
                {colorAt(rect.min.x, top), colorAt(rect.max.x, top), colorAt(rect.max.x, bottom),
                 colorAt(rect.min.x, bottom)});
    }
  }

  for (const TextLayout::Picture& picture : layout._pictures)
    if (picture.character < last)
      Image(picture.sprite, {picture.rect.min + topLeft, picture.rect.max + topLeft},
            Color::White().WithAlpha(color.topLeft.a));
}

}  // namespace gems
