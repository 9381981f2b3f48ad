/*
 * Finds the resources folder and drives a running app frame by frame. The clock moves first, so
 * that touches, fixed steps, updates, tasks and tweens of a frame see the same time. Layouts run
 * after whatever may have moved things, and drawing follows them. Focus and pause changes pass
 * through the scene before the store is flushed.
 */
#include "platform/app/Engine.h"

#include <SDL.h>

#include <filesystem>
#include <stdexcept>

#include "platform/canvas/Layout.h"
#include "platform/tasks/Routine.h"

namespace gems {

std::string BuiltResources() {
  char* folder = SDL_GetBasePath();
  const std::string path = std::string(folder ? folder : "") + "resources";
  SDL_free(folder);
  return path;
}

void GoToResources() {
  namespace fs = std::filesystem;
  // Dropping "resources" leaves the program's folder, so the search goes from the current folder
  // to the program's and then to the one above it.
  const fs::path program = fs::path(BuiltResources()).parent_path();
  for (const fs::path& folder : {fs::path("."), program, program.parent_path()}) {
    if (fs::is_directory(folder / "resources/config")) return fs::current_path(folder);
  }
  throw std::runtime_error("The folder \"resources\" is missing; it belongs beside the program.");
}

Engine::Engine(const Options& options)
    : clock(options.utcNowMs),
      resources(options.resources),
      store(options.dataFolder.empty() ? std::make_unique<Store>()
                                       : std::make_unique<Store>(options.dataFolder, options.storeName)),
      strings(resources),
      audio(options.sound),
      _steppedByHand(options.steppedByHand) {}

// Components still find everything while they are destroyed.
Engine::~Engine() { scene.End(); }

void Engine::Frame(double realSeconds, Painter* painter) {
  clock.Advance(realSeconds);
  touch.Update();

  // What is left over waits for the next frame: 0.05 s gives two steps of 0.02 and carries 0.01.
  // The cap allows ten steps, 0.2 s, and drops the rest.
  _fixedTime = std::min(_fixedTime + clock.DeltaTime().count(), kFixedStep * kMostFixedSteps);
  for (; _fixedTime >= kFixedStep; _fixedTime -= kFixedStep) {
    scene.FixedUpdate();
    contacts.FixedStep(Seconds(kFixedStep));
  }

  scene.Update();
  scene.routines().Update();
  if (_steppedByHand) scheduler.WaitForWorkers();
  scheduler.RunDue();
  store->Poll();
  tweens.Update();
  scene.LateUpdate();
  RunLayouts();
  scene.NotifyRectChanges();
  if (painter) renderer.Draw(*painter);
  scheduler.RunEndOfFrame();

  audio.Update(clock.UnscaledDeltaTime());
  store->CommitFrame();
}

void Engine::SetFocus(bool focused) {
  if (std::exchange(_focused, focused) == focused) return;
  scene.Focus(focused);
  if (!focused) store->Flush();
}

void Engine::SetPaused(bool paused) {
  // Asking again for the present state does nothing, so pause and resume reach the scene in turns.
  if (std::exchange(_paused, paused) == paused) return;
  if (paused) {
    SetFocus(false);
    touch.CancelAll();
    audio.Pause(Interruption::AppInBackground);
    scene.Pause(true);
    // The flush in SetFocus came before the scene heard of the pause; this one also takes in what
    // was stored while it did.
    store->Flush();
  } else {
    audio.Resume(Interruption::AppInBackground);
    scene.Pause(false);
    SetFocus(true);
  }
}

void Engine::Quit() {
  scene.Quit();
  store->Flush();
}

}  // namespace gems
