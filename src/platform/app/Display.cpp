#include "platform/app/Display.h"

#include <SDL.h>

#include <chrono>
#include <ctime>
#include <optional>

#include "platform/app/Engine.h"

#ifdef __GLIBC__
#include <malloc.h>
#endif

namespace gems {
namespace {

constexpr int kMouse = -1;
constexpr double kFrame = 1.0 / 60;
constexpr double kShortestRefresh = 1.0 / 125;  // some drivers only claim to wait for the display

// Goes on while the phone sleeps, which the standard clock does not.
double SecondsNow() {
#ifdef CLOCK_BOOTTIME
  constexpr clockid_t kClock = CLOCK_BOOTTIME;
#else
  constexpr clockid_t kClock = CLOCK_MONOTONIC;
#endif
  timespec now{};
  clock_gettime(kClock, &now);
  return static_cast<double>(now.tv_sec) + static_cast<double>(now.tv_nsec) * 1e-9;
}

int64_t UtcMsNow() {
  const auto now = std::chrono::system_clock::now().time_since_epoch();
  return std::chrono::duration_cast<std::chrono::milliseconds>(now).count();
}

std::optional<EditKey> EditKeyOf(SDL_Keycode key) {
  switch (key) {
    case SDLK_LEFT: return EditKey::Left;
    case SDLK_RIGHT: return EditKey::Right;
    case SDLK_HOME: return EditKey::Home;
    case SDLK_END: return EditKey::End;
    case SDLK_BACKSPACE: return EditKey::Backspace;
    case SDLK_DELETE: return EditKey::Delete;
    case SDLK_RETURN:
    case SDLK_KP_ENTER: return EditKey::Enter;
    case SDLK_ESCAPE: return EditKey::Escape;
    default: return std::nullopt;
  }
}

}  // namespace

void Display::Show(Engine& engine) {
  engine.screen.Resize(surface.width(), surface.height());
  engine.Frame(0, &painter);
}

void Display::Run(Engine& engine) {
#ifdef __GLIBC__
  // What a window needs for each new size comes from the system and goes back there: on the heap it would leave
  // holes that are too small for the next.
  mallopt(M_MMAP_THRESHOLD, 1 << 20);
#endif
  painter.SetPatience(8ms);  // a new screen fades in meanwhile
  _running = &engine;
  SDL_AddEventWatch(&Display::HearAtOnce, this);
  SDL_RendererInfo renderer{};
  SDL_GetRendererInfo(surface.renderer(), &renderer);
  const bool waitsForDisplay = renderer.flags & SDL_RENDERER_PRESENTVSYNC;
  TakeSeconds();
  while (_open) {
    SDL_Event event;
    // In the background nothing is drawn and nothing moves: sleep until the phone has news.
    if (engine.paused() && SDL_WaitEventTimeout(&event, 500)) Handle(event, engine);
    while (SDL_PollEvent(&event)) Handle(event, engine);

    if (engine.paused()) {
      engine.Away(TakeSeconds());
      continue;
    }
    const bool typing = engine.touch.focus() != nullptr;
    if (typing != static_cast<bool>(SDL_IsTextInputActive()))
      typing ? SDL_StartTextInput() : SDL_StopTextInput();

    engine.screen.Resize(surface.width(), surface.height());
    engine.Frame(TakeSeconds(), &painter);
    surface.Present();
    const double left = _asked + (waitsForDisplay ? kShortestRefresh : kFrame) - SecondsNow();
    if (left > 0) SDL_Delay(static_cast<uint32_t>(left * 1000));
  }
  SDL_DelEventWatch(&Display::HearAtOnce, this);
}

double Display::TakeSeconds() {
  const double now = SecondsNow();
  return now - std::exchange(_asked, now);
}

// A phone may end the app as soon as this has returned, before the loop comes round again.
int Display::HearAtOnce(void* data, SDL_Event* event) {
  const bool leaves = event->type == SDL_APP_WILLENTERBACKGROUND || event->type == SDL_APP_TERMINATING ||
                      (event->type == SDL_WINDOWEVENT && event->window.event == SDL_WINDOWEVENT_MINIMIZED);
  const bool returns = event->type == SDL_APP_DIDENTERFOREGROUND ||
                       (event->type == SDL_WINDOWEVENT && event->window.event == SDL_WINDOWEVENT_RESTORED);
  auto& display = *static_cast<Display*>(data);
  Engine& engine = *display._running;
  if (leaves) engine.SetPaused(true);
  if (returns && engine.paused()) {
    // Whoever hears of the return asks how long it took. The player may also have set the phone's clock.
    engine.Away(display.TakeSeconds());
    engine.clock.SetUtc(UtcMsNow());
    engine.SetPaused(false);
  }
  return 0;
}

void Display::Handle(const SDL_Event& event, Engine& engine) {
  // The mouse counts window points, which a sharp display splits into several pixels.
  const auto fromWindow = [&](int x, int y) {
    int width = 1, height = 1;
    SDL_GetWindowSize(SDL_GetWindowFromID(surface.windowId()), &width, &height);
    return engine.screen.CanvasFromPixel(Vec2{static_cast<float>(x), static_cast<float>(y)} *
                                         engine.screen.pixels() /
                                         Vec2{static_cast<float>(width), static_cast<float>(height)});
  };
  const auto fromFinger = [&](const SDL_TouchFingerEvent& finger) {
    return engine.screen.CanvasFromPixel(Vec2{finger.x, finger.y} * engine.screen.pixels());
  };
  const auto finger = [&] { return static_cast<int>(event.tfinger.fingerId & 0xFFFF); };
  TouchInput& touch = engine.touch;
  switch (event.type) {
    case SDL_FINGERDOWN: return touch.Down(finger(), fromFinger(event.tfinger));
    case SDL_FINGERMOTION: return touch.Move(finger(), fromFinger(event.tfinger));
    case SDL_FINGERUP: return touch.Up(finger(), fromFinger(event.tfinger));
    // A finger also comes as a mouse, marked as such.
    case SDL_MOUSEBUTTONDOWN:
      if (event.button.which != SDL_TOUCH_MOUSEID && event.button.button == SDL_BUTTON_LEFT)
        touch.Down(kMouse, fromWindow(event.button.x, event.button.y));
      return;
    case SDL_MOUSEMOTION:
      if (event.motion.which != SDL_TOUCH_MOUSEID)
        touch.Move(kMouse, fromWindow(event.motion.x, event.motion.y));
      return;
    case SDL_MOUSEBUTTONUP:
      if (event.button.which != SDL_TOUCH_MOUSEID && event.button.button == SDL_BUTTON_LEFT)
        touch.Up(kMouse, fromWindow(event.button.x, event.button.y));
      return;
    case SDL_MOUSEWHEEL: {
      int x = 0, y = 0;
      SDL_GetMouseState(&x, &y);
      return touch.Wheel(fromWindow(x, y), {event.wheel.preciseX, event.wheel.preciseY});
    }
    case SDL_TEXTINPUT: return touch.Type(event.text.text);
    case SDL_KEYDOWN:
      if (const auto key = EditKeyOf(event.key.keysym.sym)) touch.Key(*key);
      return;
    case SDL_WINDOWEVENT:
      if (event.window.event == SDL_WINDOWEVENT_FOCUS_LOST) engine.SetFocus(false);
      if (event.window.event == SDL_WINDOWEVENT_FOCUS_GAINED) engine.SetFocus(true);
      return;
    case SDL_RENDER_TARGETS_RESET:
    case SDL_RENDER_DEVICE_RESET: return painter.StartAgain();
    case SDL_QUIT: _open = false; return;
    default: return;
  }
}

}  // namespace gems
