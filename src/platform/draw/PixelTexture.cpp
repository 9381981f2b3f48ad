/*
 * Changes a picture in memory and notes the box of pixels that changed, which the painter uploads
 * when it next draws. Reset sums up the alpha, Rub lowers that sum pixel by pixel, and RubbedAway
 * compares it with the first one without going over the picture again. Rows count from the top in
 * memory, while Rub takes y from the bottom.
 */
#include "platform/draw/PixelTexture.h"

#include <algorithm>
#include <cmath>
#include <cstring>
#include <utility>

namespace gems {

PixelTexture::PixelTexture(Pixels pixels) {
  static uint64_t last = 0;
  _id = ++last;
  Reset(std::move(pixels));
}

// The id stays, even when the new picture has another size; RubbedAway starts again from 0.
void PixelTexture::Reset(Pixels pixels) {
  _pixels = std::move(pixels);
  _alpha = 0;
  for (size_t i = 3; i < _pixels.bytes.size(); i += 4) _alpha += _pixels.bytes[i];
  _alphaAtFirst = _alpha;
  MarkChanged({0, 0, _pixels.width, _pixels.height});
}

// An empty box is replaced, not joined: its zeros would stretch the result to the upper left
// corner. Joining {0, 0, 10, 10} and {90, 90, 100, 100} marks the full 100 x 100.
void PixelTexture::MarkChanged(Area area) {
  _changed = _changed.empty()
                 ? area
                 : Area{std::min(_changed.left, area.left), std::min(_changed.top, area.top),
                        std::max(_changed.right, area.right), std::max(_changed.bottom, area.bottom)};
}

void PixelTexture::Rub(Vec2 from, Vec2 to, float radius, float softness) {
  from.y = float(height()) - from.y, to.y = float(height()) - to.y;
  // Right and bottom are exclusive, hence the + 1: a tap at x = 10 with radius 3 gives columns 7
  // to 13.
  const Area area{std::max(0, static_cast<int>(std::min(from.x, to.x) - radius)),
                  std::max(0, static_cast<int>(std::min(from.y, to.y) - radius)),
                  std::min(width(), static_cast<int>(std::max(from.x, to.x) + radius) + 1),
                  std::min(height(), static_cast<int>(std::max(from.y, to.y) + radius) + 1)};
  if (area.empty()) return;

  const Vec2 line = to - from;
  // The lower bound keeps a tap, where both ends are the same, from dividing by zero.
  const float squaredLength = std::max(line.SquaredLength(), 1e-6f);
  const float fade = std::max(radius * softness, 1.0f);
  for (int y = area.top; y < area.bottom; ++y)
    for (int x = area.left; x < area.right; ++x) {
      uint8_t& alpha = _pixels.At(x, y)[3];
      if (alpha == 0) continue;
      const Vec2 pixel{float(x) + 0.5f, float(y) + 0.5f};
      const Vec2 nearest = from + line * Clamp01(Dot(pixel - from, line) / squaredLength);
      // With radius 10 and softness 0.3 the fade is 3 wide: at distance 8.5 half is kept, at 7 or
      // less nothing, from 10 on everything.
      const float kept = Clamp01(1 - (radius - Distance(pixel, nearest)) / fade);
      // The least that any stroke has left, so going over the same place slowly makes no difference.
      const uint8_t left = std::min(alpha, static_cast<uint8_t>(kept * 255));
      _alpha -= alpha - left;
      alpha = left;
    }
  MarkChanged(area);
}

float PixelTexture::RubbedAway() const {
  return _alphaAtFirst == 0 ? 1.0f : 1 - static_cast<float>(double(_alpha) / double(_alphaAtFirst));
}

// A part may stick out on any side. With x = -5 and a width of 20, columns 0 to 14 are written
// from the part's columns 5 to 19.
void PixelTexture::Write(int x, int y, const Pixels& part) {
  const Area area{std::max(x, 0), std::max(y, 0), std::min(x + part.width, width()),
                  std::min(y + part.height, height())};
  if (area.empty()) return;
  for (int row = area.top; row < area.bottom; ++row)
    std::memcpy(_pixels.At(area.left, row), part.At(area.left - x, row - y),
                size_t(area.right - area.left) * 4);
  MarkChanged(area);
}

}  // namespace gems
