/*
 * Decides from the first argument and the kind of display what the program does. With a window it
 * runs the chosen edition, or the demo, until the player leaves; with a display in memory it plays
 * one round, or draws the demo, and saves a picture. Failures that arrive as exceptions end in
 * main with a message and exit code 1.
 */
#include <SDL.h>
#include <fmt/format.h>

#include <chrono>
#include <cstdlib>
#include <filesystem>

#include "app/App.h"
#include "app/OffscreenRound.h"
#include "demo/DemoScreen.h"
#include "games/Games.h"
#include "platform/app/Display.h"

using namespace gems;

namespace {

// An empty XDG_DATA_HOME counts as unset. With HOME=/home/me the result is
// /home/me/.local/share/gems; without HOME, the path starts at the working directory.
std::string DataFolder() {
  const char* data = std::getenv("XDG_DATA_HOME");
  const char* home = std::getenv("HOME");
  const std::filesystem::path folder =
      data && *data ? data : std::string(home ? home : ".") + "/.local/share";
  return folder / "gems";
}

Engine::Options OnThisMachine() {
  const auto now = std::chrono::system_clock::now().time_since_epoch();
  return {.dataFolder = DataFolder(),
          .utcNowMs = std::chrono::duration_cast<std::chrono::milliseconds>(now).count(),
          .sound = Audio::Output::Speaker,
          .steppedByHand = false};
}

// Every building block, without a game.
int ShowDemo(Display& display) {
  Engine engine({.sound = Audio::Output::Speaker, .steppedByHand = false});
  engine.scene.root().Build("Demo", BuildDemoScreen);
  if (!display.surface.inMemory()) {
    display.Run(engine);
    return 0;
  }
  display.Show(engine);
  display.Show(engine);
  SavePng(display.surface.Read(), "build/picture.png");
  fmt::print("There is no display here. The picture is build/picture.png\n");
  return 0;
}

void PrintEditions() {
  fmt::print("These can be played:\n");
  for (const TarvoApp edition : PlayableEditions()) fmt::print("  {}\n", EditionName(edition));
  fmt::print("  demo (everything that screens are built from)\n");
}

int Run(int argumentCount, char** arguments) {
  const std::string name = argumentCount > 1 ? arguments[1] : "plinko";
  const auto edition = FindEdition(name);
  // The demo is no edition, so its name is let through here and handled before edition is
  // dereferenced. A wrong name ends the run before a window opens.
  if (name != "demo" && !edition) {
    PrintEditions();
    return 1;
  }

  GoToResources();
  Display display({});
  if (name == "demo") return ShowDemo(display);
  if (!display.surface.inMemory()) {
    App app(*edition, OnThisMachine());
    display.Run(app.engine);
    // Quitting is what makes the game manager save, so it comes before app is destroyed.
    app.engine.Quit();
    return 0;
  }
  fmt::print("There is no display here, so {} is played off screen.\n", name);
  // With default options the round gets neither this machine's data folder nor its clock, unlike
  // the windowed run.
  App app(*edition, {});
  return PlayOffscreenRound(app, display, "build/picture.png") ? 0 : 1;
}

}  // namespace

// gems [edition]
int main(int argumentCount, char** arguments) {
  try {
    return Run(argumentCount, arguments);
  } catch (const std::exception& error) {
    fmt::print(stderr, "Gems can't start: {}\n", error.what());
    SDL_ShowSimpleMessageBox(SDL_MESSAGEBOX_ERROR, "Gems can't start", error.what(), nullptr);
    return 1;
  }
}
