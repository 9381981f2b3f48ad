#include "platform/draw/Surface.h"

#include <SDL.h>

#include <algorithm>
#include <cstdlib>
#include <stdexcept>
#include <string_view>

#include "platform/base/Log.h"

#ifdef __has_feature
#if __has_feature(address_sanitizer)
#include <dlfcn.h>
#include <link.h>
#define KEEPS_DRIVERS_LOADED
#endif
#endif

namespace gems {
namespace {

#ifdef KEEPS_DRIVERS_LOADED
// The leak checker looks at what is loaded when the program ends: what an unloaded driver held counts as
// lost.
void KeepDriversLoaded() {
  std::vector<std::string> loaded;
  const auto list = [](dl_phdr_info* library, size_t, void* names) {
    static_cast<std::vector<std::string>*>(names)->emplace_back(library->dlpi_name);
    return 0;
  };
  dl_iterate_phdr(list, &loaded);
  for (const std::string& name : loaded) dlopen(name.c_str(), RTLD_LAZY | RTLD_NOLOAD | RTLD_NODELETE);
}
#else
void KeepDriversLoaded() {}
#endif

bool HasDisplay() {
  // Without this check SDL would go on to the text console of a server and take it over.
#if defined(__linux__) && !defined(__ANDROID__)
  return std::getenv("DISPLAY") || std::getenv("WAYLAND_DISPLAY");
#else
  return true;
#endif
}

}  // namespace

Surface::Surface(const Options& options) {
  SDL_SetHint(SDL_HINT_RENDER_SCALE_QUALITY, "linear");
  SDL_SetHint(SDL_HINT_RENDER_BATCHING, "1");

  const char* forced = SDL_getenv("SDL_VIDEODRIVER");
  const std::string_view wanted = forced ? forced : "";
  const bool memoryWanted = options.inMemory || wanted == "dummy" || wanted == "offscreen";
  if (!memoryWanted && HasDisplay() && Start(options, nullptr, nullptr)) return;
  // The first of these is two to four times as fast, but needs the system's OpenGL libraries.
  if (wanted != "dummy" && Start(options, "offscreen", "opengles2")) return;
  if (Start(options, "dummy", "software")) return;
  throw std::runtime_error(std::string("nothing to draw on: ") + SDL_GetError());
}

Surface::~Surface() { Close(); }

// Without a video driver: a window on the display. With one: a picture in memory.
bool Surface::Start(const Options& options, const char* videoDriver, const char* renderDriver) {
  const bool inMemory = videoDriver != nullptr;
  if (inMemory) SDL_SetHint(SDL_HINT_VIDEODRIVER, videoDriver);
  const bool started = SDL_InitSubSystem(SDL_INIT_VIDEO) == 0;
  if (inMemory) SDL_ResetHint(SDL_HINT_VIDEODRIVER);
  if (!started) return false;

  int width = options.width, height = options.height;
  uint32_t windowFlags = SDL_WINDOW_HIDDEN;
  if (!inMemory) {
    windowFlags = SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI;
    SDL_Rect usable;
    if (SDL_GetDisplayUsableBounds(0, &usable) == 0) {
      const float fit =
          std::min({1.0f, float(usable.w) / float(width), 0.92f * float(usable.h) / float(height)});
      width = static_cast<int>(float(width) * fit), height = static_cast<int>(float(height) * fit);
    }
  }
  _window = SDL_CreateWindow(options.title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, width,
                             height, windowFlags);
  if (_window) {
    if (renderDriver) SDL_SetHint(SDL_HINT_RENDER_DRIVER, renderDriver);
    _renderer = SDL_CreateRenderer(_window, -1, inMemory ? 0 : SDL_RENDERER_PRESENTVSYNC);
    if (renderDriver) SDL_ResetHint(SDL_HINT_RENDER_DRIVER);
  }
  KeepDriversLoaded();
  if (_renderer && inMemory) Resize(width, height);
  if (_renderer && (!inMemory || _canvas.texture)) return true;
  LogWarning("drawing with {} failed: {}", videoDriver ? videoDriver : "a window", SDL_GetError());
  Close();
  return false;
}

void Surface::Close() {
  _canvas.Release();
  if (_renderer) SDL_DestroyRenderer(_renderer);
  if (_window) SDL_DestroyWindow(_window);
  if (_window) SDL_QuitSubSystem(SDL_INIT_VIDEO);
  _renderer = nullptr, _window = nullptr;
}

int Surface::width() const {
  if (_canvas.texture) return _canvasWidth;
  int width = 0;
  SDL_GetRendererOutputSize(_renderer, &width, nullptr);
  return width;
}

int Surface::height() const {
  if (_canvas.texture) return _canvasHeight;
  int height = 0;
  SDL_GetRendererOutputSize(_renderer, nullptr, &height);
  return height;
}

void Surface::Resize(int width, int height) {
  if (SDL_GetWindowFlags(_window) & SDL_WINDOW_SHOWN) {
    SDL_SetWindowSize(_window, width, height);
    return;
  }
  if (_canvas.MakeRoom(_renderer, width, height)) SDL_SetRenderTarget(_renderer, _canvas.texture);
  _canvasWidth = width, _canvasHeight = height;
}

uint32_t Surface::windowId() const { return _canvas.texture ? 0 : SDL_GetWindowID(_window); }

void Surface::Present() {
  if (!_canvas.texture) {
    SDL_RenderPresent(_renderer);
    return;
  }
  // Nothing else waits for the driver here, and without that it keeps the memory of all frames it was ever
  // given.
  uint8_t pixel[4];
  const SDL_Rect corner{0, 0, 1, 1};
  SDL_RenderReadPixels(_renderer, &corner, SDL_PIXELFORMAT_RGBA32, pixel, 4);
}

Pixels Surface::Read() const {
  Pixels pixels(width(), height());
  const SDL_Rect all{0, 0, pixels.width, pixels.height};
  if (SDL_RenderReadPixels(_renderer, &all, SDL_PIXELFORMAT_RGBA32, pixels.bytes.data(), pixels.width * 4) !=
      0)
    LogError("the picture can't be read back: {}", SDL_GetError());
  // What lies behind a window doesn't shine through.
  for (size_t i = 3; i < pixels.bytes.size(); i += 4) pixels.bytes[i] = 255;
  return pixels;
}

}  // namespace gems
