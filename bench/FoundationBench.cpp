#include <benchmark/benchmark.h>

#include <filesystem>

#include "foundation/draws/CachedRandomDistribution.h"
#include "foundation/events/PlayEvents.h"
#include "foundation/saving/PrefsUtils.h"
#include "platform/app/Engine.h"

namespace gems {
namespace {

const std::vector<float> kWeights{0.5f, 0.3f, 0.15f, 0.05f};

struct Listener : Object {
  int64_t heard = 0;
  void Hear(const PlayEvent& play) { heard += play.BetAmount; }
};

void BM_RaiseToTenListeners(benchmark::State& state) {
  Engine engine{{}};
  std::array<Listener, 10> listeners;
  for (Listener& listener : listeners) Observer::Get<PlayEvent>().Subscribe(listener, &Listener::Hear);
  for (auto _ : state) Raise(PlayEvent{.BetAmount = 10});
  benchmark::DoNotOptimize(listeners.back().heard);
}
BENCHMARK(BM_RaiseToTenListeners);

// Sequences are drawn ahead; their cost is part of this.
void BM_Draw(benchmark::State& state) {
  const auto draws = DistributorCreation::CreateRandomDistribution(kWeights, 1000);
  for (auto _ : state) benchmark::DoNotOptimize(draws->GetValue());
}
BENCHMARK(BM_Draw);

// What the frame pays for a draw that survives a kill; the store's own thread does the rest.
void BM_DrawAndSaveSequenceOf1000(benchmark::State& state) {
  const std::string folder = std::filesystem::temp_directory_path() / "gems_bench";
  Engine engine{{.dataFolder = folder}};
  const auto draws = DistributorCreation::CreateCachedRandomDistribution(kWeights, 1000, "bench", 1);
  for (auto _ : state) {
    benchmark::DoNotOptimize(draws->GetValue());
    engine.store->CommitFrame();
  }
}
BENCHMARK(BM_DrawAndSaveSequenceOf1000)->Unit(benchmark::kMicrosecond);

// At the start of a game: reads the sequence, checks it and takes it up.
void BM_ResumeSequenceOf1000(benchmark::State& state) {
  Engine engine{{}};
  const auto resume = [] {
    return DistributorCreation::CreateCachedRandomDistribution(kWeights, 1000, "bench", 1);
  };
  resume()->GetValue();
  for (auto _ : state) {
    const AppLocals nextRun;
    benchmark::DoNotOptimize(resume());
  }
}
BENCHMARK(BM_ResumeSequenceOf1000)->Unit(benchmark::kMicrosecond);

void BM_ReadStoredFlag(benchmark::State& state) {
  Engine engine{{}};
  PrefsUtils::SetValue("flag", true);
  for (auto _ : state) benchmark::DoNotOptimize(PrefsUtils::GetValue("flag", false));
}
BENCHMARK(BM_ReadStoredFlag);

}  // namespace
}  // namespace gems
