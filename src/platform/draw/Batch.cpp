#include "platform/draw/Batch.h"

#include <array>

namespace gems {
namespace {

Batch::Vertex Between(const Batch::Vertex& a, const Batch::Vertex& b, float t) {
  const auto mix = [t](auto from, auto to) {
    return static_cast<decltype(from)>(float(from) + (float(to) - float(from)) * t);
  };
  return {{mix(a.position.x, b.position.x), mix(a.position.y, b.position.y)},
          {mix(a.color.r, b.color.r), mix(a.color.g, b.color.g), mix(a.color.b, b.color.b),
           mix(a.color.a, b.color.a)},
          {mix(a.tex_coord.x, b.tex_coord.x), mix(a.tex_coord.y, b.tex_coord.y)}};
}

// Cuts a triangle at the four sides of an area, one after the other. Returns how many corners are left.
int CutAt(const Rect& area, std::array<Batch::Vertex, 8>& shape) {
  std::array<Batch::Vertex, 8> next;
  int count = 3;
  for (int side = 0; side < 4 && count > 0; ++side) {
    // How far inside this side a corner lies.
    const auto inside = [&](const Batch::Vertex& v) {
      switch (side) {
        case 0:
          return v.position.x - area.min.x;
        case 1:
          return area.max.x - v.position.x;
        case 2:
          return v.position.y - area.min.y;
        default:
          return area.max.y - v.position.y;
      }
    };
    int kept = 0;
    for (int i = 0; i < count; ++i) {
      const Batch::Vertex &from = shape[size_t(i)], &to = shape[size_t((i + 1) % count)];
      const float here = inside(from), there = inside(to);
      if (here >= 0) next[size_t(kept++)] = from;
      if ((here >= 0) != (there >= 0)) next[size_t(kept++)] = Between(from, to, here / (here - there));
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

bool IsInvisible(const SDL_Color& color) { return (color.r | color.g | color.b | color.a) == 0; }

}  // namespace

Batch::Batch(SDL_Renderer* renderer) : _renderer(renderer) {
  // Colours multiplied with their alpha beforehand: alpha 0 then means "adds light", so one mode draws both.
  _blend = SDL_ComposeCustomBlendMode(SDL_BLENDFACTOR_ONE, SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA,
                                      SDL_BLENDOPERATION_ADD, SDL_BLENDFACTOR_ONE,
                                      SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA, SDL_BLENDOPERATION_ADD);
  // The software renderer refuses it; there the blend mode changes with the drawing.
  SDL_Texture* probe = SDL_CreateTexture(renderer, SDL_PIXELFORMAT_RGBA32, SDL_TEXTUREACCESS_STATIC, 1, 1);
  _premultiplied = SDL_SetTextureBlendMode(probe, _blend) == 0;
  SDL_DestroyTexture(probe);
}

void Batch::Prepare(SDL_Texture* texture) const {
  SDL_SetTextureScaleMode(texture, SDL_ScaleModeLinear);
  SDL_SetTextureBlendMode(texture, _premultiplied ? _blend : SDL_BLENDMODE_BLEND);
}

void Batch::Begin(int width, int height) {
  _surface = {{0, 0}, {float(width), float(height)}};
  Clip(std::nullopt);
  _texture = nullptr;
  _triangles = _batches = 0;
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

void Batch::Flush() {
  if (_indices.empty()) return;
  if (_beforeDrawing) _beforeDrawing();
  if (!_premultiplied) SDL_SetTextureBlendMode(_texture, _additive ? SDL_BLENDMODE_ADD : SDL_BLENDMODE_BLEND);
  if (PaintedPixels::Exists()) {
    for (size_t i = 0; i < _indices.size(); i += 3) {
      const auto corner = [&](size_t index) { return _vertices[size_t(_indices[index])]; };
      PaintedPixels::Get().count += SizeWithin(_surface, corner(i), corner(i + 1), corner(i + 2));
    }
  } else {
    SDL_RenderGeometry(_renderer, _texture, _vertices.data(), static_cast<int>(_vertices.size()),
                       _indices.data(), static_cast<int>(_indices.size()));
  }
  _triangles += static_cast<int>(_indices.size()) / 3;
  ++_batches;
  _vertices.clear();
  _indices.clear();
}

void Batch::Quad(const Vertex (&v)[4]) {
  const auto least = [](float a, float b, float c, float d) {
    return std::min(std::min(a, b), std::min(c, d));
  };
  const auto most = [](float a, float b, float c, float d) {
    return std::max(std::max(a, b), std::max(c, d));
  };
  const float left = least(v[0].position.x, v[1].position.x, v[2].position.x, v[3].position.x);
  const float right = most(v[0].position.x, v[1].position.x, v[2].position.x, v[3].position.x);
  const float top = least(v[0].position.y, v[1].position.y, v[2].position.y, v[3].position.y);
  const float bottom = most(v[0].position.y, v[1].position.y, v[2].position.y, v[3].position.y);
  if (right <= _area.min.x || left >= _area.max.x || bottom <= _area.min.y || top >= _area.max.y) return;
  if (IsInvisible(v[0].color) && IsInvisible(v[1].color) && IsInvisible(v[2].color) &&
      IsInvisible(v[3].color))
    return;
  if (_cuts && (left < _area.min.x || right > _area.max.x || top < _area.min.y || bottom > _area.max.y)) {
    Cut(v[0], v[1], v[2]);
    Cut(v[0], v[2], v[3]);
    return;
  }
  const int first = static_cast<int>(_vertices.size());
  _vertices.insert(_vertices.end(), v, v + 4);
  if (!_premultiplied) {
    // The software renderer takes quads of one colour that show a single row or column of the texture, such
    // as the edge of a box, for plain rectangles, and never adds their light. A colour one step off makes it
    // look closer.
    const bool oneColumn = v[0].tex_coord.x == v[2].tex_coord.x,
               oneRow = v[0].tex_coord.y == v[2].tex_coord.y;
    if (oneColumn != oneRow || (oneRow && _additive)) _vertices.back().color.b ^= 1;
  }
  const int corners[] = {first, first + 1, first + 2, first, first + 2, first + 3};
  _indices.insert(_indices.end(), corners, corners + 6);
}

void Batch::Triangle(const Vertex& a, const Vertex& b, const Vertex& c) {
  if (_cuts) {
    Cut(a, b, c);
    return;
  }
  const int first = static_cast<int>(_vertices.size());
  _vertices.insert(_vertices.end(), {a, b, c});
  _indices.insert(_indices.end(), {first, first + 1, first + 2});
}

void Batch::Cut(const Vertex& a, const Vertex& b, const Vertex& c) {
  std::array<Vertex, 8> shape{a, b, c};
  const int count = CutAt(_area, shape);
  if (count < 3) return;
  const int first = static_cast<int>(_vertices.size());
  _vertices.insert(_vertices.end(), shape.begin(), shape.begin() + count);
  for (int i = 2; i < count; ++i) _indices.insert(_indices.end(), {first, first + i - 1, first + i});
}

}  // namespace gems
