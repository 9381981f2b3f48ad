/*
 * Runs a control panel in a simulated engine whose clock starts at a fixed time, and drives it by
 * touches and frames. The constructor prepares account, configurations and adverts before a test
 * calls Build; after that, taps and videos pass time through Wait. Store and the listener template
 * work on events: the one raises a change of player data, the other collects one field of each
 * event it hears.
 */
#pragma once

#include <gtest/gtest.h>

#include "foundation/saving/PrefsUtils.h"
#include "frame/controls/ControlPanel.h"
#include "platform/app/Engine.h"
#include "platform/services/ServiceSwitches.h"
#include "services/adverts/AdMedianHelper.h"
#include "services/feedback/FeedbackManager.h"
#include "services/notifications/InGameNotification.h"
#include "shell/config/GameConfigs.h"
#include "shell/profile/AccountViewModel.h"

namespace gems {

// A player in front of a game's panel, who taps it and watches videos.
struct PanelTest : testing::Test {
  Engine engine{{.utcNowMs = 1'700'000'000'000}};
  Node& root = engine.scene.root();
  AppContext context;
  Owned<AccountViewModel> account = Owned<AccountViewModel>::Make();

  PanelTest() {
    context.account = account.get();
    context.configs = &GameConfigs::Instance();
    account->InitializeAccount();
    account->InitializeInventory();
    account->TryClaimFirstSessionReward();
    root.Add<FeedbackManager>();
    PrefsUtils::SetValue("ad_settings", engine.resources.Read("config/ads_config.json"));
    AdMedianHelper::Instance().Enable();
  }

  // The fields of what is built are set before anything of it comes to life.
  template <typename Group = GameControlGroup>
  Group& Build(void (*build)(std::type_identity_t<Group>& panel)) {
    Group* panel = nullptr;
    root.Build("Screen", [&panel, build](Node& screen) {
      screen.SetPlace(Stretch{});
      panel = &ControlPanel<Group>(screen);
      build(*panel);
    });
    Wait(0.1);
    return *panel;
  }

  void Wait(double seconds) {
    // A frame lasts 10 ms. Repeated subtraction seldom ends at exactly zero, so a rest below a
    // millisecond counts as done; otherwise rounding could add a sixth frame to Wait(0.05).
    for (; seconds > 0.001; seconds -= 0.01) engine.Frame(0.01);
  }
  void Tap(const Component& what) { TapAt(what.node().ToCanvas() * what.node().LocalRect().center()); }
  void TapAt(Vec2 at) {
    engine.touch.Down(0, at);
    Wait(0.05);
    engine.touch.Up(0, at);
    Wait(0.3);
  }
  void WatchVideo() { Wait(12); }

  static void Store(const char* key, Json value) {
    Raise(PlayerDataUpdateRequestEvent{key, std::move(value)});
  }
};

// Writes down what it hears of an event.
template <Event T, typename Value>
class Ear : public Object {
 public:
  // Events raised before this subscription are missing from the list, so what a test finds in it
  // depends on where the Ear is created.
  explicit Ear(Value T::*field) : _field(field) { Observer::Get<T>().Subscribe(*this, &Ear::Hear); }
  std::vector<Value> heard;

 private:
  void Hear(const T& event) { heard.push_back(event.*_field); }
  Value T::*_field;
};

}  // namespace gems
