#include "platform/draw/Batch.h"

#include <array>
#include <bit>
#include <cstring>
#include <utility>

#include "platform/base/Areas.h"

namespace gems {
namespace {

Batch::Vertex Between(const Batch::Vertex& a, const Batch::Vertex& b, float t) {
  // Never beyond the second, not by a rounding either: the renderer drops everything that it was given with a
  // place outside the texture.
  const auto mix = [t](auto from, auto to) {
    const float mixed = float(from) + (float(to) - float(from)) * t;
    return static_cast<decltype(from)>(to > from ? std::min(mixed, float(to)) : std::max(mixed, float(to)));
  };
  return {{mix(a.position.x, b.position.x), mix(a.position.y, b.position.y)},
          {mix(a.color.r, b.color.r), mix(a.color.g, b.color.g), mix(a.color.b, b.color.b),
           mix(a.color.a, b.color.a)},
          {mix(a.tex_coord.x, b.tex_coord.x), mix(a.tex_coord.y, b.tex_coord.y)}};
}

// Where an edge leaves an area: the same point for both shapes that share it, or pixels between them would
// stay empty.
Batch::Vertex Crossing(const Batch::Vertex& a, float aInside, const Batch::Vertex& b, float bInside) {
  const bool inOrder =
      a.position.x < b.position.x || (a.position.x == b.position.x && a.position.y < b.position.y);
  return inOrder ? Between(a, b, aInside / (aInside - bInside))
                 : Between(b, a, bInside / (bInside - aInside));
}

// Cuts a triangle at the four sides of an area, one after the other. Returns how many corners are left.
int CutAt(const Rect& area, std::array<Batch::Vertex, 8>& shape) {
  std::array<Batch::Vertex, 8> next;
  int count = 3;
  for (int side = 0; side < 4 && count > 0; ++side) {
    // How far inside this side a corner lies.
    const auto inside = [&](const Batch::Vertex& v) {
      switch (side) {
        case 0: return v.position.x - area.min.x;
        case 1: return area.max.x - v.position.x;
        case 2: return v.position.y - area.min.y;
        default: return area.max.y - v.position.y;
      }
    };
    int kept = 0;
    for (int i = 0; i < count; ++i) {
      const Batch::Vertex &from = shape[size_t(i)], &to = shape[size_t((i + 1) % count)];
      const float here = inside(from), there = inside(to);
      if (here >= 0) next[size_t(kept++)] = from;
      if ((here >= 0) != (there >= 0)) next[size_t(kept++)] = Crossing(from, here, to, there);
    }
    shape = next;
    count = kept;
  }
  return count;
}

// Of what a triangle covers inside an area, in pixels.
float SizeWithin(const Rect& area, const Batch::Vertex& a, const Batch::Vertex& b, const Batch::Vertex& c) {
  std::array<Batch::Vertex, 8> shape{a, b, c};
  const int count = CutAt(area, shape);
  const auto from = [&](const Batch::Vertex& v) {
    return Vec2{v.position.x - shape[0].position.x, v.position.y - shape[0].position.y};
  };
  float size = 0;
  for (int i = 2; i < count; ++i) size += Cross(from(shape[size_t(i - 1)]), from(shape[size_t(i)])) / 2;
  return std::abs(size);
}

Rect BoundsOf(std::span<const Batch::Vertex> corners) {
  Rect bounds{{corners[0].position.x, corners[0].position.y}, {corners[0].position.x, corners[0].position.y}};
  for (const Batch::Vertex& v : corners.subspan(1)) {
    bounds.min = {std::min(bounds.min.x, v.position.x), std::min(bounds.min.y, v.position.y)};
    bounds.max = {std::max(bounds.max.x, v.position.x), std::max(bounds.max.y, v.position.y)};
  }
  return bounds;
}

// A number for all that decides about the pixels of a shape.
uint64_t LookOf(std::span<const Batch::Vertex> corners, uint64_t texture) {
  constexpr uint64_t kMix = 0x9E3779B97F4A7C15u;
  static_assert(sizeof(Batch::Vertex) == 20);
  uint64_t a = texture, b = corners.size();
  for (const Batch::Vertex& v : corners) {
    uint64_t words[2];
    uint32_t last;
    std::memcpy(words, &v, 16);
    std::memcpy(&last, reinterpret_cast<const char*>(&v) + 16, 4);
    a = std::rotl(a ^ words[0], 29) * kMix;
    b = std::rotl(b ^ words[1] ^ uint64_t{last} << 17, 29) * kMix;
  }
  return (a ^ std::rotl(b, 32)) * kMix;
}

// Its sides are those of the screen, so each part inside a rectangle is such a quad, too.
bool IsUpright(std::span<const Batch::Vertex> v) {
  return v.size() == 4 && v[0].position.x == v[3].position.x && v[1].position.x == v[2].position.x &&
         v[0].position.y == v[1].position.y && v[2].position.y == v[3].position.y;
}

// Its colours change evenly. Otherwise they bend where its two triangles meet, which its parts would do
// elsewhere.
bool IsEven(std::span<const Batch::Vertex> v) {
  const SDL_Color &a = v[0].color, &b = v[1].color, &c = v[2].color, &d = v[3].color;
  const auto bend = [](int a, int b, int c, int d) { return std::abs(a + c - b - d); };
  return std::max({bend(a.r, b.r, c.r, d.r), bend(a.g, b.g, c.g, d.g), bend(a.b, b.b, c.b, d.b),
                   bend(a.a, b.a, c.a, d.a)}) <= 4;
}

std::array<Batch::Vertex, 4> PartOf(std::span<const Batch::Vertex> v, const Rect& area) {
  // How far along a side the part begins or ends.
  const auto share = [](float from, float to, float least, float most) {
    return (std::clamp(from, least, most) - from) / (to - from);
  };
  const SDL_FPoint &first = v[0].position, &last = v[2].position;
  const float left = share(first.x, last.x, area.min.x, area.max.x);
  const float right = 1 - share(last.x, first.x, area.min.x, area.max.x);
  const float top = share(first.y, last.y, area.min.y, area.max.y);
  const float bottom = 1 - share(last.y, first.y, area.min.y, area.max.y);
  const Batch::Vertex leftTop = Between(v[0], v[3], top), leftBottom = Between(v[0], v[3], bottom);
  const Batch::Vertex rightTop = Between(v[1], v[2], top), rightBottom = Between(v[1], v[2], bottom);
  return {Between(leftTop, rightTop, left), Between(leftTop, rightTop, right),
          Between(leftBottom, rightBottom, right), Between(leftBottom, rightBottom, left)};
}

Stills::Effect EffectOf(std::span<const Batch::Vertex> corners) {
  uint8_t least = 255, most = 0;
  for (const Batch::Vertex& v : corners) least = std::min(least, v.color.a), most = std::max(most, v.color.a);
  return most == 0 ? Stills::Effect::Lights : least == 255 ? Stills::Effect::Covers : Stills::Effect::Dims;
}

bool IsInvisible(const SDL_Color& color) { return (color.r | color.g | color.b | color.a) == 0; }

// The software renderer takes quads of one colour that show a single row or column of the texture, such as the
// edge of a box, for plain rectangles, and never adds their light. A colour one step off makes it look closer.
void TellFromPlain(Batch::Vertex& corner) { corner.color.b ^= 1; }

// Colours multiplied with their alpha beforehand: alpha 0 then means "adds light", so one mode draws both.
SDL_BlendMode Premultiplied() {
  return SDL_ComposeCustomBlendMode(SDL_BLENDFACTOR_ONE, SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA,
                                    SDL_BLENDOPERATION_ADD, SDL_BLENDFACTOR_ONE,
                                    SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA, SDL_BLENDOPERATION_ADD);
}

// The software renderer can't; there the blend mode changes with the drawing. Newer ones take the mode all the
// same, and then leave black boxes.
bool CanPremultiply(SDL_Renderer* renderer) {
  SDL_RendererInfo info;
  if (SDL_GetRendererInfo(renderer, &info) != 0 || info.flags & SDL_RENDERER_SOFTWARE) return false;
  SDL_Texture* probe = SDL_CreateTexture(renderer, SDL_PIXELFORMAT_RGBA32, SDL_TEXTUREACCESS_STATIC, 1, 1);
  const bool can = SDL_SetTextureBlendMode(probe, Premultiplied()) == 0;
  SDL_DestroyTexture(probe);
  return can;
}

}  // namespace

Batch::Batch(SDL_Renderer* renderer) : _renderer(renderer), _premultiplied(CanPremultiply(renderer)) {}

Batch::~Batch() { _kept.Release(); }

void Batch::Prepare(SDL_Texture* texture) const {
  SDL_SetTextureScaleMode(texture, SDL_ScaleModeLinear);
  SDL_SetTextureBlendMode(texture, _premultiplied ? Premultiplied() : SDL_BLENDMODE_BLEND);
}

void Batch::Begin(int width, int height, const Color& background) {
  const Rect surface{{0, 0}, {float(width), float(height)}};
  if (surface != _surface) {
    _surface = surface;
    // A picture that is kept has to cover and to add light at once.
    if (_premultiplied && _kept.MakeRoom(_renderer, width, height) && _kept.texture) Prepare(_kept.texture);
    StartAgain();
  }
  Clip(std::nullopt);
  _background = Pack(background.WithAlpha(1), false);
  _runs.clear();
  _triangles = _batches = 0;
}

void Batch::StartAgain() {
  _vertices.clear();
  _shapes.clear();
  _stills.Begin(int(_surface.max.x), int(_surface.max.y), _kept.texture != nullptr);
}

void Batch::Use(SDL_Texture* texture, bool additive, uint64_t version) {
  if (!_runs.empty()) {
    const Run& last = _runs.back();
    if (last.texture == texture && last.version == version && (_premultiplied || last.additive == additive))
      return;
    if (last.first == _shapes.size()) _runs.pop_back();  // nothing came of it
  }
  _runs.push_back({texture, additive, version, _shapes.size()});
}

void Batch::Clip(const std::optional<Rect>& area) {
  _cuts = area.has_value();
  _area = _surface;
  if (!area) return;
  // Whole pixels, so that the edges of a mask are sharp.
  _area.min = {std::max(std::round(area->min.x), 0.0f), std::max(std::round(area->min.y), 0.0f)};
  _area.max = {std::min(std::round(area->max.x), _surface.max.x),
               std::min(std::round(area->max.y), _surface.max.y)};
}

// ---------------------------------------------------------------- what comes in

void Batch::Quad(const Vertex (&v)[4]) {
  const Rect bounds = BoundsOf(v);
  if (bounds.width() == 0 || bounds.height() == 0) return;
  if (bounds.max.x <= _area.min.x || bounds.min.x >= _area.max.x || bounds.max.y <= _area.min.y ||
      bounds.min.y >= _area.max.y)
    return;
  if (IsInvisible(v[0].color) && IsInvisible(v[1].color) && IsInvisible(v[2].color) &&
      IsInvisible(v[3].color))
    return;
  if (_cuts && (bounds.min.x < _area.min.x || bounds.max.x > _area.max.x || bounds.min.y < _area.min.y ||
                bounds.max.y > _area.max.y)) {
    Cut(v[0], v[1], v[2]);
    Cut(v[0], v[2], v[3]);
    return;
  }
  Add(v, bounds);
  if (!_premultiplied) {
    const bool oneColumn = v[0].tex_coord.x == v[2].tex_coord.x,
               oneRow = v[0].tex_coord.y == v[2].tex_coord.y;
    if (oneColumn != oneRow || (oneRow && _runs.back().additive)) TellFromPlain(_vertices.back());
  }
}

void Batch::Triangle(const Vertex& a, const Vertex& b, const Vertex& c) {
  if (_cuts) return Cut(a, b, c);
  const Vertex corners[] = {a, b, c};
  Add(corners, BoundsOf(corners));
}

void Batch::Fan(std::span<const Vertex> corners) {
  if (std::ranges::all_of(corners, IsInvisible, &Vertex::color)) return;
  if (!_cuts) return Add(corners, BoundsOf(corners));
  for (size_t i = 2; i < corners.size(); ++i) Cut(corners[0], corners[i - 1], corners[i]);
}

void Batch::Cut(const Vertex& a, const Vertex& b, const Vertex& c) {
  std::array<Vertex, 8> shape{a, b, c};
  const std::span corners(shape.data(), size_t(CutAt(_area, shape)));
  if (corners.size() >= 3) Add(corners, BoundsOf(corners));
}

void Batch::Add(std::span<const Vertex> corners, const Rect& bounds) {
  if (bounds.width() == 0 || bounds.height() == 0) return;
  _shapes.push_back({static_cast<int>(_vertices.size()), static_cast<int>(corners.size())});
  _vertices.insert(_vertices.end(), corners.begin(), corners.end());
  const Run& run = _runs.back();
  _stills.Add(bounds, LookOf(corners, reinterpret_cast<uintptr_t>(run.texture) ^ std::rotl(run.version, 40)),
              EffectOf(corners));
}

void Batch::Hide(const Rect& area) { _stills.Hide(Common(area, _area)); }

// ---------------------------------------------------------------- what goes out

void Batch::Flush() {
  if (!_shapes.empty()) {
    if (_beforeDrawing) _beforeDrawing();
    _stills.Decide();
    for (size_t i = 0; i < _runs.size(); ++i) {
      const size_t end = i + 1 < _runs.size() ? _runs[i + 1].first : _shapes.size();
      for (size_t shape = _runs[i].first; shape < end; ++shape) Sort(static_cast<int>(shape));
      for (Layer& layer : _layers) layer.ends.push_back(layer.indices.size());
    }
    PaintKept();
  }
  if (_background) {
    SDL_SetRenderDrawColor(_renderer, _background->r, _background->g, _background->b, 255);
    SDL_RenderClear(_renderer);
    _background.reset();
  }
  if (_shapes.empty()) return;
  Send(LayerOf(Stills::Step::Behind));
  DrawKept();
  Send(LayerOf(Stills::Step::Front));
  // What comes next goes on with the same texture.
  _runs = {{_runs.back().texture, _runs.back().additive, _runs.back().version, 0}};
  StartAgain();
}

// Into the layers that it belongs to, on some tiles to this one and on others to that.
void Batch::Sort(int index) {
  const Shape& shape = _shapes[size_t(index)];
  const std::span corners(&_vertices[size_t(shape.first)], size_t(shape.corners));
  const auto isPainted = [](Stills::Step step) { return step <= Stills::Step::Front; };
  const auto everywhere = _stills.StepOf(index);
  if (everywhere && !isPainted(*everywhere)) return;
  const Stills::Tiles& tiles = _stills.TilesOf(index);
  if (!_premultiplied) return AddInPieces(corners, tiles);
  if (everywhere) return LayerOf(*everywhere).Add(corners);
  for (int row = tiles.top; row <= tiles.bottom; ++row)
    for (int column = tiles.left; column <= tiles.right;) {
      const int from = column;
      const Stills::Step step = _stills.StepOf(column, row, index);
      while (++column <= tiles.right && _stills.StepOf(column, row, index) == step) {
      }
      if (!isPainted(step)) continue;
      const Rect part{Vec2(float(from), float(row)) * Stills::kTile,
                      Vec2(float(column), float(row + 1)) * Stills::kTile};
      if (IsUpright(corners) && IsEven(corners)) {
        LayerOf(step).Add(PartOf(corners, part));
        continue;
      }
      for (size_t i = 2; i < corners.size(); ++i) {
        std::array<Vertex, 8> cut{corners[0], corners[i - 1], corners[i]};
        LayerOf(step).Add({cut.data(), size_t(CutAt(part, cut))});
      }
    }
}

// For the software renderer, where nothing is kept, and what is hidden may as well be painted. Its numbers
// overflow in a large triangle: it then reads far beside the texture.
void Batch::AddInPieces(std::span<const Vertex> corners, const Stills::Tiles& tiles) {
  constexpr int kTiles = 2;
  constexpr float kMost = kTiles * Stills::kTile;
  Layer& layer = LayerOf(Stills::Step::Front);
  const Rect bounds = BoundsOf(corners);
  if (bounds.width() <= kMost && bounds.height() <= kMost) return layer.Add(corners);
  for (int row = tiles.top; row <= tiles.bottom; row += kTiles)
    for (int column = tiles.left; column <= tiles.right; column += kTiles)
      for (size_t i = 2; i < corners.size(); ++i) {
        std::array<Vertex, 8> piece{corners[0], corners[i - 1], corners[i]};
        const Vec2 from = Vec2{float(column), float(row)} * Stills::kTile;
        const size_t count = size_t(CutAt(Rect::FromSize(from, {kMost, kMost}), piece));
        if (count == 0) continue;
        TellFromPlain(piece[count - 1]);
        layer.Add({piece.data(), count});
      }
}

void Batch::Layer::Add(std::span<const Vertex> corners) {
  const int first = static_cast<int>(vertices.size());
  vertices.insert(vertices.end(), corners.begin(), corners.end());
  for (int i = 2; i < std::ssize(corners); ++i) {
    indices.push_back(first);
    indices.push_back(first + i - 1);
    indices.push_back(first + i);
  }
}

// Paints what has come to rest into the picture that is kept.
void Batch::PaintKept() {
  _stale.clear();
  for (int row = 0; row < _stills.rows(); ++row)
    for (int column = 0; column < _stills.columns(); ++column)
      if (_stills.IsStale(column, row))
        _stale.push_back({column * Stills::kTile, row * Stills::kTile, Stills::kTile, Stills::kTile});
  if (_stale.empty()) return;
  SDL_Texture* const target = SDL_GetRenderTarget(_renderer);
  SDL_SetRenderTarget(_renderer, _kept.texture);
  SDL_SetRenderDrawBlendMode(_renderer, SDL_BLENDMODE_NONE);
  SDL_SetRenderDrawColor(_renderer, 0, 0, 0, 0);
  SDL_RenderFillRects(_renderer, _stale.data(), static_cast<int>(_stale.size()));
  if (PaintedPixels::Exists())
    PaintedPixels::Get().count += double(_stale.size()) * Stills::kTile * Stills::kTile;
  Send(LayerOf(Stills::Step::Kept));
  SDL_SetRenderTarget(_renderer, target);
}

void Batch::DrawKept() {
  Layer& layer = LayerOf(Stills::Step::Kept);
  for (int row = 0; row < _stills.rows(); ++row)
    for (int column = 0; column < _stills.columns(); ++column) {
      if (!_stills.IsKept(column, row)) continue;
      const Vec2 from = Vec2{float(column), float(row)} * Stills::kTile;
      const Vec2 to{std::min(from.x + Stills::kTile, _surface.max.x),
                    std::min(from.y + Stills::kTile, _surface.max.y)};
      const auto corner = [&](float x, float y) {
        return Vertex{{x, y}, {255, 255, 255, 255}, {x / float(_kept.width), y / float(_kept.height)}};
      };
      const Vertex corners[] = {corner(from.x, from.y), corner(to.x, from.y), corner(to.x, to.y),
                                corner(from.x, to.y)};
      layer.Add(corners);
    }
  Send(_kept.texture, layer, 0, layer.indices.size());
  layer.Clear();
}

void Batch::Send(Layer& layer) {
  size_t from = 0;
  for (size_t i = 0; i < _runs.size(); ++i) {
    if (!_premultiplied)
      SDL_SetTextureBlendMode(_runs[i].texture, _runs[i].additive ? SDL_BLENDMODE_ADD : SDL_BLENDMODE_BLEND);
    Send(_runs[i].texture, layer, from, layer.ends[i]);
    from = layer.ends[i];
  }
  layer.Clear();
}

void Batch::Send(SDL_Texture* texture, const Layer& layer, size_t from, size_t to) {
  if (from == to) return;
  if (PaintedPixels::Exists()) {
    const auto corner = [&](size_t index) { return layer.vertices[size_t(layer.indices[index])]; };
    for (size_t i = from; i < to; i += 3)
      PaintedPixels::Get().count += SizeWithin(_surface, corner(i), corner(i + 1), corner(i + 2));
  } else {
    SDL_RenderGeometry(_renderer, texture, layer.vertices.data(), static_cast<int>(layer.vertices.size()),
                       &layer.indices[from], static_cast<int>(to - from));
  }
  _triangles += static_cast<int>(to - from) / 3;
  ++_batches;
}

}  // namespace gems
