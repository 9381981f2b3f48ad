#pragma once

#include <memory>
#include <string>
#include <vector>

#include "platform/app/Clock.h"
#include "platform/base/AppLocal.h"
#include "platform/canvas/CanvasRenderer.h"
#include "platform/canvas/Screen.h"
#include "platform/canvas/touch/TouchInput.h"
#include "platform/contacts/Colliders.h"
#include "platform/data/Resources.h"
#include "platform/data/Store.h"
#include "platform/data/Strings.h"
#include "platform/objects/Scene.h"
#include "platform/sound/Audio.h"
#include "platform/sound/Haptics.h"
#include "platform/tasks/Scheduler.h"
#include "platform/tween/Tweens.h"

namespace gems {

// What the build makes, such as the sounds, lies beside the program, whatever folder that was built in.
std::string BuiltResources();
// Pictures and records lie in the project's folder or beside the program, from wherever it was started: there the
// program goes on.
void GoToResources();

// Everything that a running app stands on, and the order of a frame. There is one at a time; the program, the
// tests and the player's seat differ only in who calls Frame and who looks at what is drawn.
class Engine : public Current<Engine> {
 public:
  struct Options {
    std::vector<std::string> resources{"resources", BuiltResources()};
    std::string dataFolder;         // of the store; none: nothing outlives the app
    std::string storeName = "app";  // one for each edition
    int64_t utcNowMs = 0;
    Audio::Output sound = Audio::Output::Silent;
    // Whoever steps the clock by hand wants every run to be the same: then no frame overtakes a worker.
    bool steppedByHand = true;
  };
  explicit Engine(const Options& options);
  ~Engine();

  // What is due after so much real time. Without a painter nothing is drawn, and all else happens as it
  // would.
  void Frame(double realSeconds, Painter* painter = nullptr);

  // Another window is in front, and the app goes on behind it. What has to be saved is on disk when this
  // returns.
  void SetFocus(bool focused);
  // The app is off the screen: it loses the focus too, falls silent, and its clock stands still.
  void SetPaused(bool paused);
  bool paused() const { return _paused; }
  // Time that passes meanwhile.
  void Away(double realSeconds) { clock.AdvanceAway(realSeconds); }
  void Quit();

  // Of game time, in seconds. Recorded falls have a point for each.
  static constexpr double kFixedStep = 0.02;

  // Each may use those above it until it is gone.
  Clock clock;
  Resources resources;
  std::unique_ptr<Store> store;
  AppLocals locals;
  StringTable strings;
  Audio audio;
  RecordedHaptics haptics;
  Scheduler scheduler;
  Contacts contacts;
  TouchInput touch;
  Scene scene;
  Screen screen;
  Tweens tweens;
  CanvasRenderer renderer;

 private:
  static constexpr int kMostFixedSteps = 10;  // of a frame that hung

  bool _steppedByHand;
  bool _focused = true, _paused = false;
  double _fixedTime = 0;
};

}  // namespace gems
