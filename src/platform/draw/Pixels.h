#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace gems {

// A picture in memory: 4 bytes a pixel (red, green, blue, straight alpha), the top row first.
struct Pixels {
  int width = 0, height = 0;
  std::vector<uint8_t> bytes;

  Pixels() = default;
  Pixels(int width, int height) : width(width), height(height), bytes(size_t(width) * size_t(height) * 4) {}

  bool empty() const { return bytes.empty(); }
  uint8_t* At(int x, int y) { return &bytes[(size_t(y) * size_t(width) + size_t(x)) * 4]; }
  const uint8_t* At(int x, int y) const { return &bytes[(size_t(y) * size_t(width) + size_t(x)) * 4]; }
};

// Any bitmap format (PNG, JPEG, ...); nothing when the bytes are no picture.
std::optional<Pixels> DecodeBitmap(std::string_view bytes);
std::optional<Pixels> RasteriseSvg(std::string_view svg, int width, int height);
// Each pixel of the result is the mean of factor x factor pixels.
Pixels Shrink(const Pixels& pixels, int factor);
bool SavePng(const Pixels& pixels, const std::string& file);

}  // namespace gems
