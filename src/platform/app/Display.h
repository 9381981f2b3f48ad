#pragma once

#include "platform/draw/Painter.h"
#include "platform/draw/Surface.h"

union SDL_Event;

namespace gems {

class Engine;

// A window that shows a running app and hands it the player's fingers, mouse and keys.
class Display {
 public:
  explicit Display(const Surface::Options& options) : surface(options), painter(surface) {}

  // Until the player closes the window.
  void Run(Engine& engine);
  // One frame of an app that is stepped by hand; what it looks like is then in surface.Read().
  void Show(Engine& engine);

  Surface surface;
  Painter painter;

 private:
  void Handle(const SDL_Event& event, Engine& engine);
  static int HearAtOnce(void* display, SDL_Event* event);
  // Since it was last asked.
  double TakeSeconds();

  Engine* _running = nullptr;
  bool _open = true;
  double _asked = 0;
};

}  // namespace gems
