/*
 * Times the update of many tweens without drawing anything. Each benchmark fills a Stage with
 * endless tweens, single ones or steps of sequences, and hands over to Run, which moves the clock
 * and updates. Since none of them ends, the load stays the same however long it is measured.
 */
#include <benchmark/benchmark.h>

#include "platform/app/Clock.h"
#include "platform/objects/Scene.h"
#include "platform/tween/Sequence.h"
#include "platform/tween/Tweens.h"

namespace gems {
namespace {

constexpr int kTweens = 10'000;
constexpr double kFrame = 1.0 / 60;

struct Stage {
  Clock clock{0};
  Scene scene;
  Tweens tweens;

  Node& Add(int i) { return scene.root().AddChild("Node " + std::to_string(i)); }
  void Run(benchmark::State& state) {
    for (auto _ : state) {
      // Tweens go by the clock, so it has to move before they are updated.
      clock.Advance(kFrame);
      tweens.Update();
    }
    // Lets the report show a rate per tween; for sequences, waiting steps count too.
    state.SetItemsProcessed(state.iterations() * kTweens);
  }
};

// Everything on its way, each on a node of its own.
void BM_RunningTweens(benchmark::State& state) {
  Stage stage;
  for (int i = 0; i < kTweens; ++i) {
    Node& node = stage.Add(i);
    // From 0.5 to 1.49 seconds, number 42 taking 0.92, so that the ends of loops are spread over
    // many frames.
    const Seconds time(0.5f + float(i % 100) * 0.01f);
    switch (i % 4) {
      case 0: Tween::Move(node, {100, 50}, time).Loops(kEndless, Loop::BackAndForth); break;
      case 1: Tween::Scale(node, 1.2f, time, Ease::InOutSine).Loops(kEndless, Loop::BackAndForth); break;
      case 2: Tween::Turn(node, 360, time, Ease::Linear).Loops(kEndless, Loop::Onward); break;
      default: Tween::MoveY(node, 80, time, Ease::OutBack).Loops(kEndless); break;
    }
  }
  stage.Run(state);
}
BENCHMARK(BM_RunningTweens)->Unit(benchmark::kMicrosecond);

// The same number as steps of sequences of ten, of which two run at a time.
void BM_RunningSequences(benchmark::State& state) {
  Stage stage;
  for (int i = 0; i < kTweens / 10; ++i) {
    Node& node = stage.Add(i);
    Sequence sequence;
    for (int step = 0; step < 5; ++step) {
      sequence.Append(Tween::Move(node, {float(step), 50}, 0.3s));
      // Join runs beside the move just appended, so five pairs of 0.3 seconds make a round of 1.5
      // seconds.
      sequence.Join(Tween::Scale(node, float(step), 0.3s));
    }
    sequence.Loops(kEndless);
  }
  stage.Run(state);
}
BENCHMARK(BM_RunningSequences)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace gems
