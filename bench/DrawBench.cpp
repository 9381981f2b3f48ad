/*
 * Times the painter alone, without nodes: 2,000 moving sprites in one benchmark, a changing text
 * in the other. Both open a frame with Begin, paint, and close it with End and Present. Only the
 * painting in between is timed.
 */
#include <benchmark/benchmark.h>

#include <vector>

#include "platform/draw/Painter.h"
#include "platform/draw/Surface.h"

namespace gems {
namespace {

constexpr int kSprites = 2000;

// Turns and scales by 0.6 to 1 around a fixed place. The factors 37 and 91 scatter the sprites:
// number 30 lands at x = 1110 % 1000 - 500 = -390 and y = 2730 % 1800 - 900 = 30.
Affine Placed(int i, int frame) {
  const float angle = float(i + frame) * 0.01f, scale = 0.8f + 0.2f * std::sin(angle);
  const float c = std::cos(angle) * scale, s = std::sin(angle) * scale;
  return {c, s, -s, c, float(i * 37 % 1000 - 500), float(i * 91 % 1800 - 900)};
}

// Turning, growing and fading sprites of three kinds; only our own calls are timed, not what SDL does with
// them.
void BM_MovingSprites(benchmark::State& state) {
  Surface surface({.width = 1080, .height = 1920, .inMemory = true});
  Painter painter(surface);
  const Sprite sprites[] = {Sprite::Load("art/gem-s"), Sprite::Load("art/chip"), Sprite::Load("art/peg")};
  std::vector<Affine> transforms(kSprites);
  int frame = 0;
  for (auto _ : state) {
    state.PauseTiming();
    // Worked out before the clock runs, so that sine and cosine don't count as painting.
    for (int i = 0; i < kSprites; ++i) transforms[size_t(i)] = Placed(i, frame);
    painter.Begin(1);
    state.ResumeTiming();
    for (int i = 0; i < kSprites; ++i) {
      painter.transform = transforms[size_t(i)];
      // Alpha climbs from 0 to 0.99 in steps of a hundredth and starts over.
      painter.tint.a = float((i + frame) % 100) / 100;
      painter.additive = i % 3 == 0;
      painter.Image(sprites[i % 3], {{-16, -16}, {16, 16}});
    }
    state.PauseTiming();
    painter.End();
    surface.Present();
    ++frame;
    state.ResumeTiming();
  }
}
BENCHMARK(BM_MovingSprites)->Unit(benchmark::kMicrosecond)->Iterations(300);

// A counter that changes in every frame: laying out and drawing.
void BM_RunningCounter(benchmark::State& state) {
  Surface surface({.width = 1080, .height = 1920, .inMemory = true});
  Painter painter(surface);
  TextLayout layout;
  int64_t gems = 1000000;
  for (auto _ : state) {
    state.PauseTiming();
    painter.Begin(1);
    state.ResumeTiming();
    // The number grows before each layout, so no frame can show the text of the last one.
    layout.Set(std::to_string(++gems), {.size = 120, .minSize = 40}, {600, 200});
    painter.Text(layout, {-300, 100}, {.color = Corners::TopToBottom(Color::White(), Color::Hex(0xFFC25A))});
    state.PauseTiming();
    painter.End();
    surface.Present();
    state.ResumeTiming();
  }
}
BENCHMARK(BM_RunningCounter)->Unit(benchmark::kMicrosecond)->Iterations(300);

}  // namespace
}  // namespace gems
