/*
 * Keeps a texture to paint into that is at least as large as asked; a replacement starts without
 * the old picture, so whoever gets true has to paint everything again.
 */
#include "platform/draw/PaintTarget.h"

#include <SDL.h>

#include <algorithm>

namespace gems {

bool PaintTarget::MakeRoom(SDL_Renderer* renderer, int neededWidth, int neededHeight) {
  if (texture && neededWidth <= width && neededHeight <= height) return false;
  const bool grows = texture != nullptr;
  const auto room = [grows](int before, int needed) {
    constexpr int kStep = 512;
    // A later need of 700 becomes 1024.
    return grows ? std::max(before, (needed + kStep - 1) / kStep * kStep) : needed;
  };
  width = room(width, neededWidth), height = room(height, neededHeight);
  Release();
  texture = SDL_CreateTexture(renderer, SDL_PIXELFORMAT_RGBA32, SDL_TEXTUREACCESS_TARGET, width, height);
  return true;
}

void PaintTarget::Release() {
  if (texture) SDL_DestroyTexture(texture);
  texture = nullptr;
}

}  // namespace gems
