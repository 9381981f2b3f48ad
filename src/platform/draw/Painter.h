#pragma once

#include <chrono>
#include <cstdint>
#include <initializer_list>
#include <memory>
#include <optional>
#include <span>

#include "platform/base/Color.h"
#include "platform/base/Math.h"
#include "platform/draw/Sprite.h"
#include "platform/draw/TextLayout.h"

namespace gems {

class PixelTexture;
class Surface;

// A colour for each corner. Converts from one colour; TopToBottom makes a vertical gradient.
struct Corners {
  Color topLeft, topRight, bottomLeft, bottomRight;

  constexpr Corners(Color all = Color::White())
      : topLeft(all), topRight(all), bottomLeft(all), bottomRight(all) {}
  constexpr Corners(Color topLeft, Color topRight, Color bottomLeft, Color bottomRight)
      : topLeft(topLeft), topRight(topRight), bottomLeft(bottomLeft), bottomRight(bottomRight) {}
  static constexpr Corners TopToBottom(Color top, Color bottom) { return {top, top, bottom, bottom}; }
  constexpr bool operator==(const Corners&) const = default;
};

// A vertical gradient of up to six colours. `at` runs from 0 at the top to 1 at the bottom.
//   Gradient{Color::Hex(0xFFA238), Color::Hex(0xFFD27E)}
//   Gradient{{dark, 0}, {middle, 0.62f}, {light, 1}}
class Gradient {
 public:
  struct Stop {
    Color color;
    float at = 0;
    constexpr bool operator==(const Stop&) const = default;
  };
  static constexpr int kMaxStops = 6;

  constexpr Gradient(Color all = Color::White()) : _count(1) { _stops[0] = {all, 0}; }
  constexpr Gradient(Color top, Color bottom) : _count(2) { _stops[0] = {top, 0}, _stops[1] = {bottom, 1}; }
  constexpr Gradient(std::initializer_list<Stop> stops) {
    for (const Stop& stop : stops)
      if (_count < kMaxStops) _stops[_count++] = stop;
  }

  std::span<const Stop> stops() const { return {_stops, static_cast<size_t>(_count)}; }
  Color At(float at) const;
  constexpr bool operator==(const Gradient&) const = default;

 private:
  Stop _stops[kMaxStops];
  int _count = 0;
};

// How a text looks, as opposed to where its letters are.
struct TextPaint {
  Corners color;  // a gradient runs from the height of the capitals to the baseline of each line
  float outline = 0;
  Color outlineColor = Color::Black();
  Vec2 shadow;  // a hard copy below, for example {0, -3}; the outline throws one too
  Color shadowColor = Color::Clear();
  Vec2 softShadow;  // a blurred copy below
  float softShadowBlur = 0;
  Color softShadowColor = Color::Clear();
  int firstCharacters = -1;  // only so many are drawn; -1 is all

  bool operator==(const TextPaint&) const = default;
};

// Which part of a picture is shown, as on a loading bar or a running clock.
struct Fill {
  enum class Kind : uint8_t { Linear, Radial };
  enum class Side : uint8_t { Left, Right, Bottom, Top };  // where it begins

  Kind kind = Kind::Linear;
  Side from = Side::Left;
  float amount = 1;
  bool clockwise = true;  // radial only
};

struct Borders {
  float left = 0, bottom = 0, right = 0, top = 0;
  constexpr Borders() = default;
  constexpr Borders(float all) : left(all), bottom(all), right(all), top(all) {}
  constexpr Borders(float left, float bottom, float right, float top)
      : left(left), bottom(bottom), right(right), top(top) {}
  constexpr bool operator==(const Borders&) const = default;
};

// One corner of a free mesh. `uv` runs from (0, 0) in the lower left corner of the picture to (1, 1).
struct MeshPoint {
  Vec2 at;
  Color color;
  Vec2 uv;
};

// Draws everything that is on screen, in the order of the calls.
//
// Positions are canvas units with y up and the origin in the middle of the surface. The state below is plain
// data and holds until somebody changes it; Begin resets it. Pictures, shapes and letters share one atlas,
// and normal and additive drawing share one blend mode, so a whole screen is usually one draw call.
class Painter {
 public:
  explicit Painter(Surface& surface);
  ~Painter();
  Painter(const Painter&) = delete;

  // The graphics memory was lost, as it can be while a phone shows another app: makes everything anew when it
  // is drawn next.
  void StartAgain();

  // Pictures are made when they are first seen. From now on a frame waits for them only so long; those that take
  // longer appear in one of the next.
  void SetPatience(std::chrono::milliseconds patience);

  // One canvas unit covers `pixelsPerUnit` pixels.
  void Begin(float pixelsPerUnit, Color background = Color::Black());
  void End();

  // --- state
  Affine transform;          // from the coordinates of the next calls to the canvas
  Color tint;                // multiplied with every colour; its alpha is the opacity
  bool additive = false;     // adds light instead of covering
  std::optional<Rect> clip;  // in canvas coordinates, whatever the transform is

  // --- pictures
  void Image(const Sprite& sprite, const Rect& rect, const Corners& color = {});
  // Mirrored: left and right, or top and bottom, are exchanged.
  void Mirrored(const Sprite& sprite, const Rect& rect, bool horizontally, bool vertically,
                const Corners& color = {});
  // Repeats the picture from the lower left corner. `tile` is the size of one; `offset`, in tiles, scrolls
  // it.
  void Tiled(const Sprite& sprite, const Rect& rect, Vec2 tile, Vec2 offset = {}, const Corners& color = {});
  // Keeps the corners and stretches the rest. Borders are in units of the picture and drawn `borderScale` as
  // wide.
  void Sliced(const Sprite& sprite, const Rect& rect, const Borders& borders, float borderScale = 1,
              const Corners& color = {});
  void Filled(const Sprite& sprite, const Rect& rect, const Fill& fill, const Corners& color = {});
  // Triangles; without a sprite they have plain colours. Where the picture repeats, `tileWidth` is that of one.
  void Mesh(const Sprite& sprite, std::span<const MeshPoint> points, std::span<const uint16_t> indices,
            float tileWidth = 0);
  void Texture(const PixelTexture& texture, const Rect& rect, const Corners& color = {},
               const Rect& uv = {{0, 0}, {1, 1}});

  // --- shapes, sharp at any size
  void Box(const Rect& rect, float radius, const Gradient& color);
  // The outline of the same box, inside its edge.
  void Rim(const Rect& rect, float radius, float width, const Gradient& color);
  // The same box out of focus: a shadow, or a light when additive.
  void Soft(const Rect& rect, float radius, float blur, const Gradient& color);
  // A round light that fills the rectangle.
  void Glow(const Rect& rect, const Corners& color);
  // A line with round ends and joints through all points, in one colour or from one to another.
  void Line(std::span<const Vec2> points, float width, Color from, Color to, bool closed = false);
  void Line(std::span<const Vec2> points, float width, Color color) { Line(points, width, color, color); }

  // --- text; `topLeft` is the upper left corner of the room it was laid out in
  void Text(const TextLayout& layout, Vec2 topLeft, const TextPaint& paint = {});

  // What the last frame cost.
  struct Statistics {
    int triangles = 0, batches = 0, rasterised = 0, atlasPages = 0;
  };
  const Statistics& statistics() const;

 private:
  struct Work;
  std::unique_ptr<Work> _work;
};

}  // namespace gems
