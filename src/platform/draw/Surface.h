#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "platform/draw/PaintTarget.h"
#include "platform/draw/Pixels.h"

struct SDL_Renderer;
struct SDL_Window;

namespace gems {

// Where the frames go: a window, or memory when the machine has no display.
class Surface {
 public:
  struct Options {
    std::string title = "Gems";
    int width = 1080, height = 1920;  // in pixels; a window is made smaller when the display is
    bool inMemory = false;            // never open a window, even if there is a display
  };
  // Throws std::runtime_error when not even drawing in memory is possible.
  explicit Surface(const Options& options);
  ~Surface();
  Surface(const Surface&) = delete;

  bool inMemory() const { return _canvas.texture != nullptr; }
  // These follow the window; ask every frame.
  int width() const;
  int height() const;
  void Resize(int width, int height);

  // Which events are this window's; 0 without a window.
  uint32_t windowId() const;

  // Shows what was painted; on a display this waits for its next refresh.
  void Present();
  // What was painted. On a display: call it before Present.
  Pixels Read() const;

  SDL_Renderer* renderer() const { return _renderer; }

 private:
  bool Start(const Options& options, const char* videoDriver, const char* renderDriver);
  void Close();

  SDL_Window* _window = nullptr;
  SDL_Renderer* _renderer = nullptr;
  PaintTarget _canvas;  // what is painted on when there is no display
  int _canvasWidth = 0, _canvasHeight = 0;
};

}  // namespace gems
