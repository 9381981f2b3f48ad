/*
 * Turns encoded pictures into RGBA pixels and back by way of SDL surfaces. Both decoders hand
 * their surface to Copy, which brings it to the one layout that Pixels has. A failed load gives
 * nothing, not an empty picture.
 */
#include "platform/draw/Pixels.h"

#include <SDL.h>
#include <SDL_image.h>

#include <cstring>
#include <memory>

namespace gems {
namespace {

using SurfacePtr = std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)>;

// Takes ownership of the surface, and accepts null so that callers can pass on the result of a
// load unchecked.
std::optional<Pixels> Copy(SDL_Surface* loaded) {
  const SurfacePtr source(loaded, SDL_FreeSurface);
  if (!source) return std::nullopt;
  const SurfacePtr surface(SDL_ConvertSurfaceFormat(source.get(), SDL_PIXELFORMAT_RGBA32, 0),
                           SDL_FreeSurface);
  if (!surface) return std::nullopt;
  Pixels pixels(surface->w, surface->h);
  // Row by row, because a surface may pad its rows: pitch can be more than width * 4.
  for (int y = 0; y < surface->h; ++y)
    std::memcpy(pixels.At(0, y), static_cast<const uint8_t*>(surface->pixels) + y * surface->pitch,
                size_t(surface->w) * 4);
  return pixels;
}

}  // namespace

std::optional<Pixels> DecodeBitmap(std::string_view bytes) {
  // Loading the decoders is not safe on several threads; this is.
  static const int decoders = IMG_Init(IMG_INIT_PNG | IMG_INIT_JPG);
  if (decoders == 0) return std::nullopt;
  // The 1 makes SDL_image close the reader, also when loading fails. The reader only points into
  // `bytes`, which have to last until the call is over.
  return Copy(IMG_Load_RW(SDL_RWFromConstMem(bytes.data(), static_cast<int>(bytes.size())), 1));
}

std::optional<Pixels> RasteriseSvg(std::string_view svg, int width, int height) {
  SDL_RWops* reader = SDL_RWFromConstMem(svg.data(), static_cast<int>(svg.size()));
  if (!reader) return std::nullopt;
  auto pixels = Copy(IMG_LoadSizedSVG_RW(reader, width, height));
  // Unlike the load in DecodeBitmap, this one leaves the reader open.
  SDL_RWclose(reader);
  return pixels;
}

Pixels Shrink(const Pixels& pixels, int factor) {
  if (factor <= 1) return pixels;
  // Rounded up, so a remainder gets a pixel of its own: 5 columns shrunk by 2 become 3.
  Pixels result((pixels.width + factor - 1) / factor, (pixels.height + factor - 1) / factor);
  const int all = factor * factor;
  for (int y = 0; y < result.height; ++y) {
    for (int x = 0; x < result.width; ++x) {
      // Transparent pixels have no say in the colour.
      int red = 0, green = 0, blue = 0, alpha = 0;
      for (int dy = 0; dy < factor && y * factor + dy < pixels.height; ++dy) {
        for (int dx = 0; dx < factor && x * factor + dx < pixels.width; ++dx) {
          const uint8_t* from = pixels.At(x * factor + dx, y * factor + dy);
          red += from[0] * from[3], green += from[1] * from[3], blue += from[2] * from[3], alpha += from[3];
        }
      }
      // The result starts out as zeros, so a skipped pixel is transparent; going on would divide
      // by zero.
      if (alpha == 0) continue;
      uint8_t* to = result.At(x, y);
      // Colour is divided by the alpha sum, alpha by the full block. One opaque red pixel among
      // three transparent ones stays at red 255 with alpha (255 + 2) / 4 = 64. Places beyond the
      // picture's edge count as transparent too.
      to[0] = static_cast<uint8_t>((red + alpha / 2) / alpha);
      to[1] = static_cast<uint8_t>((green + alpha / 2) / alpha);
      to[2] = static_cast<uint8_t>((blue + alpha / 2) / alpha);
      to[3] = static_cast<uint8_t>((alpha + all / 2) / all);
    }
  }
  return result;
}

bool SavePng(const Pixels& pixels, const std::string& file) {
  // The surface borrows the bytes, so freeing it leaves `pixels` intact.
  const SurfacePtr surface(
      SDL_CreateRGBSurfaceWithFormatFrom(const_cast<uint8_t*>(pixels.bytes.data()), pixels.width,
                                         pixels.height, 32, pixels.width * 4, SDL_PIXELFORMAT_RGBA32),
      SDL_FreeSurface);
  return surface && IMG_SavePNG(surface.get(), file.c_str()) == 0;
}

}  // namespace gems
