#pragma once

#include "platform/app/Engine.h"
#include "shell/config/TarvoApp.h"

namespace gems {

// One edition, running: the engine, and on it the first scene. Whoever holds it steps its frames.
class App {
 public:
  App(TarvoApp edition, Engine::Options options);

  Engine engine;
};

}  // namespace gems
