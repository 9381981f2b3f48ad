#pragma once

#include <SDL.h>

#include <string>

namespace gems {

// Where the build has put the sounds: beside the test program, whatever folder it was built in.
inline std::string BuiltResources() {
  char* folder = SDL_GetBasePath();
  const std::string path = std::string(folder) + "resources";
  SDL_free(folder);
  return path;
}

}  // namespace gems
