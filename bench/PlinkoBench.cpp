#include <SDL.h>
#include <benchmark/benchmark.h>
#include <dlfcn.h>

#include "app/App.h"
#include "foundation/events/PlinkoEvents.h"
#include "games/drop/plinko/PlinkoMainMenu.h"
#include "platform/draw/Painter.h"
#include "platform/draw/Surface.h"

// These are found before SDL's own, so that a frame can be measured without what SDL does with the picture.
namespace {

bool isDrawingLeftOut = false;

// All have other arguments, and so a `call` of their own.
template <typename... Arguments>
int CallSdl(const char* name, Arguments... arguments) {
  static const auto call = reinterpret_cast<int (*)(Arguments...)>(dlsym(RTLD_NEXT, name));
  return isDrawingLeftOut ? 0 : call(arguments...);
}

}  // namespace

extern "C" {

int SDL_RenderClear(SDL_Renderer* renderer) { return CallSdl("SDL_RenderClear", renderer); }
int SDL_UpdateTexture(SDL_Texture* texture, const SDL_Rect* area, const void* pixels, int pitch) {
  return CallSdl("SDL_UpdateTexture", texture, area, pixels, pitch);
}
int SDL_RenderGeometry(SDL_Renderer* renderer, SDL_Texture* texture, const SDL_Vertex* vertices,
                       int vertexCount, const int* indices, int indexCount) {
  return CallSdl("SDL_RenderGeometry", renderer, texture, vertices, vertexCount, indices, indexCount);
}

}  // extern "C"

namespace gems {
namespace {

// What 100,000 chips pay back of their stakes, beside what the weights and multipliers promise.
void Payback(benchmark::State& state) {
  constexpr int kRounds = 100'000, kBet = 10;
  const auto board = static_cast<int>(state.range(0)), risk = static_cast<int>(state.range(1));
  for (auto _ : state) {
    Engine engine{{}};
    Random::Default().Seed(1);
    const auto model = FromJson<PlinkoModel>(engine.resources.Read("config/plinko/plinko_model_v3.json"));
    const std::vector<SlotModel> slots =
        model.BoardModels.at(static_cast<size_t>(board)).GetSlotsByRisk(risk);
    SlotDraws draws;
    draws.Choose(model, board, risk, 0);
    int64_t paid = 0;
    for (int i = 0; i < kRounds; ++i)
      paid += ChipReward(kBet, slots[static_cast<size_t>(draws.Next())].Multiplier);

    const std::vector<float> weights = GetProbabilities(static_cast<int>(slots.size()));
    double expected = 0, squares = 0;
    for (size_t i = 0; i < slots.size(); ++i) {
      expected += weights[i] * slots[i].Multiplier;
      squares += weights[i] * slots[i].Multiplier * slots[i].Multiplier;
    }
    const double share = static_cast<double>(paid) / (int64_t{kRounds} * kBet);
    const double mayStray = 3 * std::sqrt((squares - expected * expected) / kRounds);
    state.counters = {{"paid", share}, {"expected", expected}, {"may_stray", mayStray}};
    if (std::abs(share - expected) > mayStray) state.SkipWithError("pays back another share than it should");
  }
}
BENCHMARK(Payback)
    ->ArgNames({"board", "risk"})
    ->ArgsProduct({{0, 1, 2}, {0, 1, 2}})
    ->Iterations(1)
    ->Unit(benchmark::kMillisecond);

// The largest board with 200 chips in the air.
void ManyChips(benchmark::State& state) {
  constexpr int kChips = 200;
  constexpr double kFrame = 1.0 / 60;
  App app(TarvoApp::Plinko, {});
  Surface surface{{.inMemory = true}};
  Painter painter{surface};
  for (int frame = 0; frame < 300; ++frame) app.engine.Frame(kFrame);
  auto& menu = *app.engine.scene.Find<PlinkoMainMenu>();
  menu.ControlGroup().selectionController->ConfigureSelectedIndices(0, 2);
  menu.UpdateBoard();
  for (int frame = 0; frame < 300; ++frame) app.engine.Frame(kFrame);

  menu.machine->betOfNextPlay = 10;
  const auto refill = [&] {
    const auto missing = kChips - static_cast<int>(menu.machine->chipSpawner->ActiveChips().size());
    if (missing > 0) Raise(PlinkoPlayEvent{.ChipCount = missing});
  };
  const auto watch = [&] {
    refill();
    app.engine.Frame(kFrame, &painter);
  };
  isDrawingLeftOut = true;
  for (int frame = 0; frame < 300; ++frame) watch();
  for (auto _ : state) watch();
  isDrawingLeftOut = false;
}
BENCHMARK(ManyChips)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace gems
