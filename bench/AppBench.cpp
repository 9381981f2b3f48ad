#include <benchmark/benchmark.h>
#include <malloc.h>

#include <optional>

#include "app/App.h"
#include "app/GameManager.h"
#include "frame/menu/BaseMainMenu.h"
#include "platform/draw/Painter.h"
#include "platform/draw/Surface.h"
#include "ui/menus/MenuManager.h"

namespace gems {
namespace {

constexpr double kFrame = 1.0 / 60;

void Step(App& app, double seconds) {
  for (double time = 0; time < seconds; time += kFrame) app.engine.Frame(kFrame);
}

bool IsHome(App& app) {
  auto* home = app.engine.scene.Find<BaseMainMenu>();
  return home->IsShowing() && home->Machine().IsReadyToUse();
}

// From nothing to a home screen that can be played.
void Start(benchmark::State& state, TarvoApp edition) {
  for (auto _ : state) {
    App app(edition, {});
    while (!IsHome(app)) app.engine.Frame(kFrame);
  }
}
BENCHMARK_CAPTURE(Start, Limbo, TarvoApp::Limbo)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(Start, Plinko, TarvoApp::Plinko)->Unit(benchmark::kMillisecond);

// Draws what a player would see. What SDL then does with it is left out.
struct Eyes {
  Surface surface{{.inMemory = true}};
  Painter painter{surface};

  Eyes() { painter.SetPatience(std::chrono::milliseconds(8)); }  // as a window does

  void Watch(App& app) { app.engine.Frame(kFrame, &painter); }
  void Present(benchmark::State& state) {
    state.PauseTiming();
    surface.Present();
    state.ResumeTiming();
  }
};

// Nobody plays.
void IdleHome(benchmark::State& state, TarvoApp edition) {
  App app(edition, {});
  Step(app, 12);
  Eyes eyes;
  for (auto _ : state) {
    eyes.Watch(app);
    eyes.Present(state);
  }
}
BENCHMARK_CAPTURE(IdleHome, Limbo, TarvoApp::Limbo)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(IdleHome, Plinko, TarvoApp::Plinko)->Unit(benchmark::kMicrosecond);

// From the tap to the first picture of the screen: the first time it is built and its pictures are made.
void OpenScreen(benchmark::State& state, MenuType screen, bool isFirst) {
  std::optional<App> app;
  std::optional<Eyes> eyes;
  for (auto _ : state) {
    state.PauseTiming();
    if (isFirst || !app) {
      eyes.reset();
      app.reset();
      app.emplace(TarvoApp::Limbo, Engine::Options{});
      eyes.emplace();
      Step(*app, 12);
      eyes->Watch(*app);
      eyes->surface.Present();
      eyes->surface.Read();  // else the next frame waits for this one to be drawn
    }
    if (!isFirst) {
      MenuManager::Navigate(screen);
      Step(*app, 1);
      MenuManager::ReturnPreviousMenu();
      Step(*app, 1);
    }
    state.ResumeTiming();
    MenuManager::Navigate(screen);
    eyes->Watch(*app);
    eyes->Present(state);
    state.PauseTiming();
    MenuManager::ReturnPreviousMenu();
    Step(*app, 1);
    state.ResumeTiming();
  }
}
constexpr std::pair<const char*, MenuType> kScreens[] = {{"Store", MenuType::Store},
                                                         {"Settings", MenuType::Settings},
                                                         {"LuckyChest", MenuType::LuckyChest},
                                                         {"Rating", MenuType::Rating},
                                                         {"MoreApps", MenuType::MoreApps}};
const int kOpenings = [] {
  for (const auto& [name, screen] : kScreens) {
    const std::string row = std::string("OpenScreen/") + name;
    benchmark::RegisterBenchmark((row + "/first").c_str(), OpenScreen, screen, true)
        ->Iterations(10)
        ->Unit(benchmark::kMillisecond);
    benchmark::RegisterBenchmark((row + "/later").c_str(), OpenScreen, screen, false)
        ->Iterations(30)
        ->Unit(benchmark::kMillisecond);
  }
  return 0;
}();

// An hour of rounds on the app's clock: what lives on after ten minutes must not have grown after sixty.
void HourOfPlay(benchmark::State& state, TarvoApp edition) {
  for (auto _ : state) {
    App app(edition, {});
    Step(app, 12);
    auto* home = app.engine.scene.Find<BaseMainMenu>();
    double after10 = 0;
    for (int minute = 1; minute <= 60; ++minute) {
      for (int round = 0; round < 10; ++round) {
        Raise(GemPurchasedEvent{.Items = {{ProductType::Gem, 100}}, .Place = EconomyPlace::None});
        home->OnPlayButtonClick();
        Step(app, 5);
        if (MenuManager::Service().CurrentMenu() != MenuType::Main) MenuManager::ReturnPreviousMenu();
        Step(app, 1);
      }
      if (minute == 10) after10 = static_cast<double>(mallinfo2().uordblks);
    }
    state.counters["MB"] = static_cast<double>(mallinfo2().uordblks) / 1e6;
    state.counters["growth%"] = 100 * (static_cast<double>(mallinfo2().uordblks) / after10 - 1);
  }
}
BENCHMARK_CAPTURE(HourOfPlay, Limbo, TarvoApp::Limbo)->Iterations(1)->Unit(benchmark::kSecond);
BENCHMARK_CAPTURE(HourOfPlay, Plinko, TarvoApp::Plinko)->Iterations(1)->Unit(benchmark::kSecond);

}  // namespace
}  // namespace gems
