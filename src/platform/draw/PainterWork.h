#pragma once

#include <unordered_map>
#include <vector>

#include "platform/draw/Atlas.h"
#include "platform/draw/Batch.h"
#include "platform/draw/Fonts.h"
#include "platform/draw/Painter.h"
#include "platform/draw/SizeSteps.h"
#include "platform/draw/Surface.h"

namespace gems {

inline SDL_FPoint Point(Vec2 v) { return {v.x, v.y}; }

// What the painter keeps to itself, shared by all files of its name.
struct Painter::Work {
  explicit Work(Surface& surface);
  ~Work();

  // From the coordinates of the calls to pixels.
  Affine ToPixels(const Painter& painter) const;
  // Pixels per unit at which pictures, shapes and letters are made for the current transform.
  float RasterScale(const Painter& painter);
  // The transform only moves things, so edges can be put on whole pixels.
  static bool OnlyMoves(const Affine& t) { return t.a == 1 && t.d == 1 && t.b == 0 && t.c == 0; }

  void Start(const Painter& painter, int page);
  void StartClip(const Painter& painter);
  // Draws a rectangle; the uv rectangle has its y down, as textures have.
  void Quad(const Affine& toPixels, const Rect& rect, const Rect& uv, const SDL_Color (&colors)[4]);

  void PackCorners(const Painter& painter, const Corners& color, SDL_Color (&packed)[4]) const;
  void Part(const Painter& painter, const Atlas::Place& place, const Rect& rect, const Rect& part,
            const Rect& uv, const Corners& color);

  const Atlas::Place* Find(const Sprite& sprite, float width, bool repeats);
  const Atlas::Place* AnyReady(const Sprite::Picture& picture, const Atlas::Place* unfinished, bool repeats);

  struct Shape {
    Atlas::Slot slot = Atlas::kNone;
    float step = 1;  // pixels on screen that one pixel of the picture covers
    int margin = 0;  // pixels of the picture outside the box
  };
  enum class ShapeKind : uint8_t { Box, Rim, Soft, Glow, Grain };
  struct ShapeKey {
    ShapeKind kind;
    int a = 0, b = 0, c = 0, d = 0;
    bool operator==(const ShapeKey&) const = default;
  };
  struct LetterKey {
    uint32_t glyph, size;
    uint16_t face, shift, outline, blur;
    bool operator==(const LetterKey&) const = default;
  };
  struct Letter {
    Atlas::Slot slot = Atlas::kNone;
    int left = 0, top = 0;
    bool blank = false;  // a space
  };
  struct KeyHash {
    static size_t Mix(size_t a, size_t b) { return (a ^ b) * 0x9E3779B97F4A7C15u + (a >> 29); }
    size_t operator()(const ShapeKey& k) const {
      return Mix(Mix(Mix(size_t(k.kind), size_t(k.a)), Mix(size_t(k.b), size_t(k.c))), size_t(k.d));
    }
    size_t operator()(const LetterKey& k) const {
      return Mix(Mix(k.glyph, k.size), Mix(size_t(k.face) << 16 | k.shift, size_t(k.outline) << 16 | k.blur));
    }
  };

  // Makes the shape when it isn't there yet. `make` returns its pixels and may fill in the rest.
  template <typename Make>
  std::pair<const Shape*, const Atlas::Place*> FindShape(const ShapeKey& key, Make make) {
    Shape& shape = shapes[key];
    const Atlas::Place* place = atlas.Use(shape.slot);
    if (!place) {
      shape.slot = atlas.Add(make(shape));
      place = atlas.Use(shape.slot);
      ++statistics.rasterised;
    }
    return {&shape, place};
  }
  // Draws a symmetrical shape from its upper left quarter, with a row of corners at every colour of the
  // gradient. A hollow one has nothing in the rectangle that is `reach` pixels from its edges.
  void Symmetric(const Painter& painter, const Rect& rect, const Shape& shape, const Atlas::Place& place,
                 float scale, const Gradient& color, float reach = 0);
  // Whether nothing shines through what is drawn in this colour.
  static bool Covers(const Painter& painter, const Gradient& color);
  void HideBehindBox(const Painter& painter, const Rect& rect, float radius);
  Rect OnWholePixels(const Painter& painter, const Rect& rect) const;

  // A colour over the whole screen, or a large light. What follows each other of these is painted as one.
  struct Veil {
    Rect area;  // in pixels
    Gradient color;
    Color tint;
    bool isGlow, additive;

    Color ColorAt(float down) const { return color.At(down) * tint; }
  };
  // Takes over what is worth it.
  bool AddVeil(const Painter& painter, const Rect& rect, const Gradient& color, bool isGlow);
  void PaintVeils();
  const Atlas::Place& FindGlow();
  const Atlas::Place& FindGrain();
  void PaintVeil(const Veil& veil);
  void PaintDisc(const Affine& toPixels, const Rect& rect, const Color& top, const Color& bottom,
                 bool additive);
  void PaintTogether(const Rect& area);
  void PaintGrid(const Rect& area, float cell, const Rect& except);

  const Letter& FindLetter(const LetterKey& key);
  void PlaceLetters(const TextLayout& layout, TextLayout::Drawn& drawn);
  // The letters of a text with an outline or blur, both in canvas units, all of them in the atlas.
  const TextLayout::Drawn& FindLetters(const TextLayout& layout, float scale, float outline, float blur);
  void ForgetLostLetters();

  Surface& surface;
  uint64_t id;  // sprites and texts note which painter their notes are about
  Batch batch;
  Atlas atlas;
  SizeSteps steps;
  float pixelsPerUnit = 1;
  Vec2 center;
  int page = 0;  // of the last call
  Affine lastTransform;
  float lastRasterScale = 0;
  std::optional<Rect> clip;
  std::unordered_map<ShapeKey, Shape, KeyHash> shapes;
  std::unordered_map<LetterKey, Letter, KeyHash> letters;
  struct OwnTexture {
    SDL_Texture* texture;
    int width, height;
    uint32_t lastUsed;
    uint64_t version;  // of what it shows
  };
  std::unordered_map<uint64_t, OwnTexture> textures;
  uint64_t lastVersion = 0;
  std::vector<uint8_t> upload;
  struct Strip {
    Vec2 at, across;
    float half, along;
  };
  std::vector<Strip> strip;
  std::vector<Veil> veils;
  std::vector<SDL_Color> veilColors;
  std::vector<Vec2> way;  // of a line, without repeated points
  Statistics statistics;
};

}  // namespace gems
