/*
 * Makes shared pictures from files, encoded bytes or plain pixels, and works out how many pixels
 * to make of them. Load keeps what it found by path and leaves the reading to FromBytes. SetSize
 * limits the width, RasterWidth picks one within that limit, and RasterHeight and Rasterise expect
 * a width picked that way, since they work the shrink factor out from it.
 */
#include "platform/draw/Sprite.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>
#include <cstdlib>
#include <fstream>
#include <iterator>
#include <unordered_map>

#include "platform/base/Log.h"
#include "platform/draw/Picture.h"

namespace gems {
namespace {

// Much more than this takes longer to rasterise than a frame may last, and is always something soft and far
// away.
constexpr float kMostPixels = 1.5e6f;

std::optional<std::string> ReadFile(const std::string& file) {
  std::ifstream stream(file, std::ios::binary);
  if (!stream) return std::nullopt;
  return std::string(std::istreambuf_iterator<char>(stream), {});
}

// The number in width="96" of the opening <svg> tag.
float SvgAttribute(std::string_view svg, std::string_view name) {
  const size_t tag = svg.find("<svg");
  if (tag == std::string_view::npos) return 0;
  const std::string_view head = svg.substr(tag, svg.find('>', tag) - tag);
  // The space in front keeps "width" from matching the end of "stroke-width".
  const size_t at = head.find(fmt::format(" {}=\"", name));
  if (at == std::string_view::npos) return 0;
  // Skips the space, the equals sign and the quote. The copy gives strtof the terminating zero
  // that a view lacks; it stops at the first character that is no number, so 96px reads as 96.
  return std::strtof(std::string(head.substr(at + name.size() + 3, 16)).c_str(), nullptr);
}

}  // namespace

Sprite Sprite::Load(std::string_view path) {
  static std::unordered_map<std::string, Sprite> loaded;
  // The entry is made before the search, so a missing picture stays in the map as none and is
  // neither looked for nor logged again.
  const auto [known, isNew] = loaded.try_emplace(std::string(path));
  if (!isNew) return known->second;

  for (const char* ending : {".svg", ".png", ".jpg"}) {
    auto bytes = ReadFile(fmt::format("resources/{}{}", path, ending));
    if (!bytes) continue;
    Sprite sprite = FromBytes(std::move(*bytes));
    // A file that exists but can't be read ends the search; the other endings are not tried.
    if (!sprite) break;
    // The picture was made a moment ago as a non-const object and nobody else holds it yet, so
    // writing to it is allowed.
    std::const_pointer_cast<Picture>(sprite._picture)->path = path;
    return known->second = sprite;
  }
  LogError("there is no picture {}", path);
  return {};
}

Sprite Sprite::FromBytes(std::string bytes) {
  auto picture = std::make_shared<Picture>();
  picture->SetSize({SvgAttribute(bytes, "width"), SvgAttribute(bytes, "height")});
  if (picture->size.x <= 0 || picture->size.y <= 0) {
    // Without a width and height in an <svg> tag it has to be a bitmap. It is decoded here just
    // for its size; the encoded bytes are what is kept.
    const auto decoded = DecodeBitmap(bytes);
    if (!decoded || decoded->empty()) return {};
    picture->kind = Picture::Kind::Bitmap;
    picture->SetSize({float(decoded->width), float(decoded->height)});
  }
  picture->bytes = std::move(bytes);
  return Sprite(picture);
}

Sprite Sprite::FromPixels(Pixels pixels) {
  if (pixels.empty()) return {};
  auto picture = std::make_shared<Picture>();
  picture->kind = Picture::Kind::Pixels;
  picture->SetSize({float(pixels.width), float(pixels.height)});
  picture->pixels = std::move(pixels);
  return Sprite(picture);
}

Vec2 Sprite::size() const { return _picture ? _picture->size : Vec2{}; }

const std::string& Sprite::path() const {
  static const std::string none;
  return _picture ? _picture->path : none;
}

float Sprite::AlphaAt(Vec2 at) const {
  if (!_picture || at.x < 0 || at.x > 1 || at.y < 0 || at.y > 1) return 0;
  Pixels& mask = _picture->touchMask;
  // Made at the first touch, around 64 pixels wide, and kept for later ones. This writes to the
  // shared picture without a lock, so calls must not overlap.
  if (mask.empty()) mask = _picture->Rasterise(_picture->RasterWidth(64));
  if (mask.empty()) return 0;
  // A touch at exactly 1 would land one past the last column.
  const int x = std::min(static_cast<int>(at.x * float(mask.width)), mask.width - 1);
  const int y = std::min(static_cast<int>((1 - at.y) * float(mask.height)), mask.height - 1);
  return float(mask.At(x, y)[3]) / 255;
}

void Sprite::Picture::SetSize(Vec2 drawn) {
  size = drawn;
  if (size.x <= 0 || size.y <= 0) return;
  // Two limits: neither side may exceed Atlas::kLargest, and width * width / wideness may not
  // exceed kMostPixels. For 200 x 100 the second gives sqrt(1.5e6 * 2), about 1732 wide and 866
  // high.
  const float wideness = size.x / size.y;
  largestWidth =
      std::min(float(Atlas::kLargest) * std::min(1.0f, wideness), std::sqrt(kMostPixels * wideness));
}

int Sprite::Picture::RasterWidth(float width) const {
  width = std::clamp(width, 1.0f, largestWidth);
  if (kind == Kind::Svg) return static_cast<int>(width + 0.5f);
  // Halves for as long as the result is still wide enough, and further if it is over the limit.
  // For 1000 wide and 200 wanted, 500 and 250 will do but 125 won't, so the factor is 4.
  int factor = 1;
  while (size.x / float(factor * 2) >= width || size.x / float(factor) > largestWidth) factor *= 2;
  // Rounds up as Shrink does, so that the width foretold here is the one that comes out.
  return (static_cast<int>(size.x) + factor - 1) / factor;
}

int Sprite::Picture::RasterHeight(int width) const {
  if (kind == Kind::Svg) return std::max(1, static_cast<int>(std::lround(float(width) * size.y / size.x)));
  // Rounding undoes the rounding up: 1001 shrunk by 4 is 251 wide, and 1001 / 251 = 3.99 gives 4
  // again.
  const int factor = static_cast<int>(std::lround(size.x / float(width)));
  return (static_cast<int>(size.y) + factor - 1) / factor;
}

// Gives empty pixels when decoding fails. A bitmap is decoded anew in each call, so the result is
// worth keeping.
Pixels Sprite::Picture::Rasterise(int width) const {
  switch (kind) {
    case Kind::Svg: return RasteriseSvg(bytes, width, RasterHeight(width)).value_or(gems::Pixels());
    case Kind::Bitmap: {
      const auto decoded = DecodeBitmap(bytes);
      return decoded ? Shrink(*decoded, static_cast<int>(std::lround(size.x / float(width))))
                     : gems::Pixels();
    }
    case Kind::Pixels: return Shrink(pixels, static_cast<int>(std::lround(size.x / float(width))));
  }
  return {};
}

}  // namespace gems
