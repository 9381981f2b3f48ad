#include <benchmark/benchmark.h>

#include <algorithm>
#include <deque>
#include <functional>
#include <numeric>

#include "app/App.h"
#include "foundation/events/EconomyEvents.h"
#include "frame/menu/BaseMainMenu.h"
#include "frame/popups/CharacterSelection.h"
#include "frame/popups/ResultMenu.h"
#include "frame/screens/FinishMenu.h"
#include "frame/screens/InfoBox.h"
#include "games/Games.h"
#include "platform/draw/Batch.h"
#include "platform/draw/Painter.h"
#include "platform/draw/Surface.h"
#include "platform/services/ServiceSwitches.h"
#include "ui/menus/MenuManager.h"
#include "ui/tutorials/ITutorialService.h"

namespace gems {
namespace {

constexpr double kFrame = 1.0 / 60;
constexpr double kComing = 0.75;  // until a screen has come in

// How often each pixel is painted: at most in one frame, and on average in the busiest quarter of a second,
// which is what a phone has to keep up with.
struct Load {
  float frame = 0, quarter = 0;

  Load& operator|=(const Load& other) {
    frame = std::max(frame, other.frame), quarter = std::max(quarter, other.quarter);
    return *this;
  }
};

// One edition on a phone. What is painted is all that a frame sends to the renderer, cut at the screen.
struct Phone {
  App app;
  Surface surface{{.inMemory = true}};
  Painter painter{surface};
  PaintedPixels painted;

  explicit Phone(TarvoApp edition, bool isNewcomer = false) : app(edition, {}) {
    if (!isNewcomer) ServiceSwitches::Get().Set(R"(remote tutorials {"tutorials_data": []})");
    Random::Default().Seed(1);
  }

  // Draws every frame: what has stood still for a while is painted differently from what has just come.
  Load Watch(
      double seconds, const std::function<bool()>& counts = [] { return true; }) {
    constexpr int kQuarter = 15;
    Load load;
    std::deque<float> last;
    for (double time = 0; time < seconds; time += kFrame) {
      painted.count = 0;
      app.engine.Frame(kFrame, &painter);
      if (!counts()) {
        last.clear();
        continue;
      }
      last.push_back(float(painted.count / surface.width() / surface.height()));
      load.frame = std::max(load.frame, last.back());
      if (last.size() > kQuarter) last.pop_front();
      if (last.size() == kQuarter)
        load.quarter = std::max(load.quarter, std::accumulate(last.begin(), last.end(), 0.0f) / kQuarter);
    }
    return load;
  }
  void Wait(double seconds) { Watch(seconds); }
};

bool IsHome() {
  return MenuManager::Service().CurrentMenu() == MenuType::Main && !MenuManager::Service().IsNavigating();
}

Load AtRest(TarvoApp edition) {
  Phone phone(edition);
  phone.Wait(12);
  return phone.Watch(4);
}

Load Tutorial(TarvoApp edition) {
  Phone phone(edition, true);
  const auto explains = [] { return ServiceManager::Get<ITutorialService>().IsTutorialActive(); };
  for (double time = 0; time < 4 && !explains(); time += kFrame) phone.Wait(kFrame);
  phone.Wait(kComing);
  return phone.Watch(16, explains);
}

// Somebody presses Play, and then this and that.
Load Rounds(TarvoApp edition) {
  Phone phone(edition);
  phone.Wait(12);
  Raise(GemPurchasedEvent{.Items = {{ProductType::Gem, 100'000}}, .Place = EconomyPlace::None});
  auto* home = phone.app.engine.scene.Find<BaseMainMenu>();
  TouchInput& touch = phone.app.engine.touch;
  Load load;
  for (int tap = 0; tap < 60; ++tap) {
    if (!IsHome()) {
      MenuManager::ReturnPreviousMenu();
    } else if (!home->IsGameRunning()) {
      home->OnPlayButtonClick();
    } else {
      Random& random = Random::Default();
      const Vec2 point{random.Between(-380.0f, 500.0f), random.Between(-780.0f, 500.0f)};
      touch.Down(0, point);
      phone.Wait(0.05);
      touch.Up(0, point);
    }
    load |= phone.Watch(0.8, IsHome);
  }
  return load;
}

// Each that the edition has, over its home screen. Opening is the most that any of them takes in a frame on
// its way.
void Popups(benchmark::State& state, TarvoApp edition) {
  for (auto _ : state) {
    Phone phone(edition);
    phone.Wait(12);
    float opening = 0;
    const RewardArgs reward{.Rewards = {{ProductType::Gem, 5000}}, .AdRewards = {{ProductType::Gem, 10000}}};
    for (const auto& [popup, name] : EnumNames<MenuType>::table) {
      if (popup <= MenuType::Main || popup == MenuType::Boot || !MenuManager::Has(popup)) continue;
      MenuParam param;
      if (popup == MenuType::RewardCollect) param = reward;
      if (popup == MenuType::InfoBox) param = InfoBoxArgs{};
      if (popup == MenuType::Finish) param = FinishMenu::Args{};
      if (popup == MenuType::CharacterSelection) param = CharacterSelectionMenu::Args{};
      if (popup == MenuType::Result)
        param = ResultMenuArgs{.Rewards = reward, .Multiplier = 2, .Outcome = RoundOutcome::Won};
      MenuManager::Navigate(popup, param);
      opening = std::max(opening, phone.Watch(kComing).frame);
      const Load open = phone.Watch(2);
      if (!IsHome()) state.counters[std::string(name)] = open.quarter;
      for (int seconds = 0; seconds < 10 && !IsHome(); ++seconds) {
        MenuManager::ReturnPreviousMenu();
        phone.Wait(1);
      }
    }
    state.counters["Opening"] = opening;
  }
}

const int kRows = [] {
  const auto add = [](const std::string& name, auto run) {
    benchmark::RegisterBenchmark(name.c_str(), run)->Iterations(1)->Unit(benchmark::kSecond);
  };
  for (const TarvoApp edition : PlayableEditions()) {
    const std::string name = "Painted/" + std::string(NameOf(edition));
    const std::pair<const char*, Load (*)(TarvoApp)> moments[] = {
        {"/AtRest", AtRest}, {"/Tutorial", Tutorial}, {"/Rounds", Rounds}};
    for (const auto& [moment, watch] : moments)
      add(name + moment, [edition, watch = watch](benchmark::State& state) {
        for (auto _ : state) {
          const Load load = watch(edition);
          state.counters["Times"] = load.quarter, state.counters["Frame"] = load.frame;
        }
      });
    add(name + "/Popups", [edition](benchmark::State& state) { Popups(state, edition); });
  }
  return 0;
}();

}  // namespace
}  // namespace gems
