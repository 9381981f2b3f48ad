#pragma once

struct SDL_Renderer;
struct SDL_Texture;

namespace gems {

// A texture that is painted into. Its memory is not given back with it, so while a window changes its size there
// are few: it stays while it is large enough, and grows in steps.
struct PaintTarget {
  SDL_Texture* texture = nullptr;
  int width = 0, height = 0;

  // True when the texture is a new one.
  bool MakeRoom(SDL_Renderer* renderer, int neededWidth, int neededHeight);
  void Release();
};

}  // namespace gems
