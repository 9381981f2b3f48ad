#include <benchmark/benchmark.h>
#include <malloc.h>

#include "app/App.h"
#include "app/GameManager.h"
#include "frame/menu/BaseMainMenu.h"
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

// Nobody plays. With a painter that collects everything that would be drawn, but fills no pixels.
void IdleHome(benchmark::State& state, TarvoApp edition) {
  App app(edition, {});
  Step(app, 12);
  for (auto _ : state) app.engine.Frame(kFrame);
}
BENCHMARK_CAPTURE(IdleHome, Limbo, TarvoApp::Limbo)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(IdleHome, Plinko, TarvoApp::Plinko)->Unit(benchmark::kMicrosecond);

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
