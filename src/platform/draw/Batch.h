#pragma once

#include <SDL_render.h>

#include <cstdint>
#include <functional>
#include <optional>
#include <span>
#include <vector>

#include "platform/base/Color.h"
#include "platform/base/Current.h"
#include "platform/base/Math.h"

namespace gems {

// While there is one, pixels are not painted but counted, each as often as it would be. That, not the number of
// triangles, is what keeps a phone busy.
struct PaintedPixels : Current<PaintedPixels> {
  double count = 0;
};

// Collects triangles in pixels (y down) and hands them to SDL in as few calls as possible.
class Batch {
 public:
  using Vertex = SDL_Vertex;

  explicit Batch(SDL_Renderer* renderer);
  // Called before triangles are handed over: the last moment to change what they show.
  void SetBeforeDrawing(std::function<void()> call) { _beforeDrawing = std::move(call); }

  // Whether normal and additive drawing share one blend mode. Textures must be premultiplied then.
  bool premultiplied() const { return _premultiplied; }
  // Sets up a texture for drawing with this batch.
  void Prepare(SDL_Texture* texture) const;

  void Begin(int width, int height);
  void Flush();

  void Use(SDL_Texture* texture, bool additive) {
    if (texture == _texture && (_premultiplied || additive == _additive)) return;
    Flush();
    _texture = texture, _additive = additive;
  }
  // In pixels; without one, everything that is on the surface is drawn.
  void Clip(const std::optional<Rect>& area);

  SDL_Color Pack(const Color& color, bool additive) const {
    const float alpha = Clamp01(color.a) * 255.0f;
    const float k = _premultiplied ? alpha : 255.0f;
    return {Byte(color.r * k), Byte(color.g * k), Byte(color.b * k),
            _premultiplied && additive ? uint8_t{0} : Byte(alpha)};
  }

  // Corners in the order around the quad.
  void Quad(const Vertex (&corners)[4]);
  void Triangle(const Vertex& a, const Vertex& b, const Vertex& c);

  int triangles() const { return _triangles; }
  int batches() const { return _batches; }

 private:
  static uint8_t Byte(float value) { return static_cast<uint8_t>(std::clamp(value, 0.0f, 255.0f) + 0.5f); }
  void Cut(const Vertex& a, const Vertex& b, const Vertex& c);

  SDL_Renderer* _renderer;
  SDL_BlendMode _blend;
  bool _premultiplied;
  SDL_Texture* _texture = nullptr;
  bool _additive = false;
  Rect _surface, _area;
  bool _cuts = false;
  std::vector<Vertex> _vertices;
  std::vector<int> _indices;
  std::function<void()> _beforeDrawing;
  int _triangles = 0, _batches = 0;
};

}  // namespace gems
