/*
 * Times the stages that a canvas frame goes through (layout, draw order, drawing) and the search
 * for what lies under a finger, on a tree of 2,000 sprites. BM_BareSdl sends as many moving quads
 * straight to SDL, as a floor for the full frame. RunLayouts and HitTest are handed no scene, so a
 * Board has to be alive while they run. Where something is drawn, presenting it stays outside the
 * timed part.
 */
#include <SDL_render.h>
#include <benchmark/benchmark.h>

#include <cmath>

#include "platform/app/Clock.h"
#include "platform/canvas/CanvasRenderer.h"
#include "platform/canvas/HitTest.h"
#include "platform/canvas/Image.h"
#include "platform/canvas/Layout.h"
#include "platform/canvas/Screen.h"
#include "platform/draw/Surface.h"
#include "platform/tasks/Scheduler.h"

namespace gems {
namespace {

// A board of 20 rows with 100 sprites each.
struct Board {
  // Members are built from top to bottom and destroyed in reverse, so clock and scheduler are
  // there before the scene and outlive it.
  Clock clock{0};
  Scheduler scheduler;
  Scene scene;
  Screen screen;
  std::vector<Node*> sprites;

  Board() {
    const Sprite pictures[] = {Sprite::Load("art/gem-s"), Sprite::Load("art/chip"), Sprite::Load("art/peg")};
    Node& board = scene.root().AddChild("Board", Stretch::All(32));
    for (int row = 0; row < 20; ++row) {
      Node& line = board.AddChild("Row", Place::Top({0, -80.0f * float(row)}, {1000, 80}));
      line.Add<CanvasGroup>();
      // Sprites lie 10 apart but are 32 wide, so neighbours overlap and their order matters.
      for (int i = 0; i < 100; ++i) {
        Node& sprite = line.AddChild("Sprite", Place::Left({10.0f * float(i), 0}, {32, 32}));
        // Blending changes within each row: sprites 0, 3, 6 and so on are additive, the two
        // between them are not.
        sprite.Add<Image>(pictures[i % 3]).additive = i % 3 == 0;
        sprites.push_back(&sprite);
      }
    }
  }

  // What tweens would do.
  void Move(int frame) {
    for (size_t i = 0; i < sprites.size(); ++i) {
      // Sprite 5 in frame 1 gets the angle that sprite 6 had in frame 0, so each sprite changes in
      // each frame.
      const float turn = float(i + size_t(frame)) * 0.01f;
      sprites[i]->SetAnchoredY(40 * std::sin(turn));
      sprites[i]->SetRotation(turn * kRadToDeg);
      // The cast is unchecked: Image must stay the first component of a sprite's node. Alpha runs
      // from 0.1 to 0.9, never quite clear or opaque.
      static_cast<Image&>(*sprites[i]->components()[0]).color.a = 0.5f + 0.4f * std::sin(turn);
    }
  }
};

// 2,000 turning, moving and fading sprites, from the nodes to the batch; what SDL does with it is left out.
void BM_CanvasFrame(benchmark::State& state) {
  Board board;
  Surface surface({.inMemory = true});
  Painter painter(surface);
  CanvasRenderer renderer;
  int frame = 0;
  for (auto _ : state) {
    state.PauseTiming();
    board.Move(++frame);
    state.ResumeTiming();
    RunLayouts();
    renderer.Draw(painter);
    state.PauseTiming();
    surface.Present();
    state.ResumeTiming();
  }
}
// The count is fixed because the library would otherwise choose it by the timed part alone,
// without regard to the paused work.
BENCHMARK(BM_CanvasFrame)->Unit(benchmark::kMicrosecond)->Iterations(500);

// The least that the same sprites can cost: SDL gets their corners without any node, picture or colour.
void BM_BareSdl(benchmark::State& state) {
  Surface surface({.inMemory = true});
  SDL_Texture* texture =
      SDL_CreateTexture(surface.renderer(), SDL_PIXELFORMAT_RGBA32, SDL_TEXTUREACCESS_STATIC, 64, 64);
  std::vector<SDL_Vertex> vertices(2000 * 4);
  std::vector<int> indices;
  // Two triangles share four corners: sprite 3 owns vertices 12 to 15 and is drawn as 12, 13, 14
  // and 14, 15, 12. The indices never change, so they are made once.
  for (int i = 0; i < 2000; ++i)
    for (int corner : {0, 1, 2, 2, 3, 0}) indices.push_back(4 * i + corner);
  int frame = 0;
  for (auto _ : state) {
    ++frame;
    for (size_t i = 0; i < vertices.size(); i += 4) {
      // Here i counts vertices, four to a sprite. The corners lie 16 from the centre, a quarter
      // turn apart.
      const float turn = float(i + size_t(frame)) * 0.01f, c = 16 * std::cos(turn), s = 16 * std::sin(turn);
      const float x = float(i % 1000), y = float(i / 8);
      // The cast wraps alpha back to 0 after 255.
      const SDL_Color color{255, 255, 255, uint8_t(i + size_t(frame))};
      vertices[i] = {{x + c, y + s}, color, {0, 0}};
      vertices[i + 1] = {{x - s, y + c}, color, {1, 0}};
      vertices[i + 2] = {{x - c, y - s}, color, {1, 1}};
      vertices[i + 3] = {{x + s, y - c}, color, {0, 1}};
    }
    SDL_RenderGeometry(surface.renderer(), texture, vertices.data(), int(vertices.size()), indices.data(),
                       int(indices.size()));
    state.PauseTiming();
    surface.Present();
    state.ResumeTiming();
  }
  // A texture belongs to its renderer, so it goes before the surface does at the end of the
  // function.
  SDL_DestroyTexture(texture);
}
BENCHMARK(BM_BareSdl)->Unit(benchmark::kMicrosecond)->Iterations(500);

// Nothing moves between the passes, so this is the cost of layouts for a tree at rest.
void BM_Layouts(benchmark::State& state) {
  Board board;
  for (auto _ : state) RunLayouts();
}
BENCHMARK(BM_Layouts)->Unit(benchmark::kMicrosecond);

void BM_DrawOrder(benchmark::State& state) {
  Board board;
  board.Move(1);
  DrawOrder order;
  for (auto _ : state) order.Collect(board.scene.root());
}
BENCHMARK(BM_DrawOrder)->Unit(benchmark::kMicrosecond);

void BM_HitTest(benchmark::State& state) {
  Board board;
  for (auto _ : state) benchmark::DoNotOptimize(HitTest({10, 10}));
}
BENCHMARK(BM_HitTest)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace gems
