#pragma once

#include <SDL_render.h>

#include <array>
#include <cstdint>
#include <functional>
#include <optional>
#include <span>
#include <vector>

#include "platform/base/Color.h"
#include "platform/base/Current.h"
#include "platform/base/Math.h"
#include "platform/draw/PaintTarget.h"
#include "platform/draw/Stills.h"

namespace gems {

// While there is one, pixels are not painted but counted, each as often as it would be. That, not the number
// of triangles, is what keeps a phone busy.
struct PaintedPixels : Current<PaintedPixels> {
  double count = 0;
};

// Collects the shapes of a frame, in pixels (y down), and hands them to SDL in as few calls as possible:
// without what is hidden, and with what stands still as one picture.
class Batch {
 public:
  using Vertex = SDL_Vertex;

  explicit Batch(SDL_Renderer* renderer);
  ~Batch();
  Batch(const Batch&) = delete;
  // Called before triangles are handed over: the last moment to change what they show.
  void SetBeforeDrawing(std::function<void()> call) { _beforeDrawing = std::move(call); }

  // Whether normal and additive drawing share one blend mode. Textures must be premultiplied then.
  bool premultiplied() const { return _premultiplied; }
  // Sets up a texture for drawing with this batch.
  void Prepare(SDL_Texture* texture) const;
  // A texture shows something else where it has been drawn from before.
  void ForgetStills() { _stills.Forget(); }

  void Begin(int width, int height, const Color& background);
  void Flush();

  // `version` tells apart what the same texture has shown at different times.
  void Use(SDL_Texture* texture, bool additive, uint64_t version = 0);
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
  // A shape without dents, as triangles around its first corner.
  void Fan(std::span<const Vertex> corners);
  // What comes next covers all of this area.
  void Hide(const Rect& area);

  int triangles() const { return _triangles; }
  int batches() const { return _batches; }

 private:
  // Goes to SDL together.
  struct Run {
    SDL_Texture* texture;
    bool additive;
    uint64_t version;
    size_t first;  // shape
  };
  // A fan of triangles around its first corner.
  struct Shape {
    int first, corners;
  };

  // What one step of painting sends to SDL.
  struct Layer {
    std::vector<Vertex> vertices;
    std::vector<int> indices;
    std::vector<size_t> ends;  // of the runs

    void Add(std::span<const Vertex> corners);
    void Clear() { vertices.clear(), indices.clear(), ends.clear(); }
  };
  Layer& LayerOf(Stills::Step step) { return _layers[static_cast<size_t>(step)]; }

  static uint8_t Byte(float value) { return static_cast<uint8_t>(std::clamp(value, 0.0f, 255.0f) + 0.5f); }
  void StartAgain();
  void Add(std::span<const Vertex> corners, const Rect& bounds);
  void Cut(const Vertex& a, const Vertex& b, const Vertex& c);

  void Sort(int index);
  void AddInPieces(std::span<const Vertex> corners, const Stills::Tiles& tiles);
  void PaintKept();
  void DrawKept();
  void Send(Layer& layer);
  void Send(SDL_Texture* texture, const Layer& layer, size_t from, size_t to);

  SDL_Renderer* _renderer;
  bool _premultiplied;
  Stills _stills;
  PaintTarget _kept;
  std::vector<SDL_Rect> _stale;
  Rect _surface, _area;
  std::optional<SDL_Color> _background;  // until it is painted
  bool _cuts = false;
  std::vector<Vertex> _vertices;
  std::vector<Shape> _shapes;
  std::vector<Run> _runs;
  std::array<Layer, 3> _layers;
  std::function<void()> _beforeDrawing;
  int _triangles = 0, _batches = 0;
};

}  // namespace gems
