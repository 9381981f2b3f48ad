/*
 * Times whole frames of a small stage with controls on it: once with idle buttons, once with a
 * list that never stops scrolling. Both benchmarks build their nodes in a Stage first and then
 * time nothing but its Frame.
 */
#include <benchmark/benchmark.h>

#include "platform/app/Clock.h"
#include "platform/canvas/Image.h"
#include "platform/controls/Button.h"
#include "platform/controls/RecyclingList.h"
#include "platform/tasks/Scheduler.h"
#include "platform/tween/Tweens.h"

namespace gems {
namespace {

struct Stage {
  Clock clock{0};
  Scheduler scheduler;
  TouchInput touch;
  Scene scene;
  Tweens tweens;

  // The clock goes first, so that touches, scene and tweens see the same new time; LateUpdate
  // comes after the tweens have moved things.
  void Frame() {
    clock.Advance(1.0 / 60);
    touch.Update();
    scene.Update();
    tweens.Update();
    scene.LateUpdate();
  }
};

// What 50 buttons cost while nobody touches them; each lies eight nodes deep.
void BM_IdleButtons(benchmark::State& state) {
  Stage stage;
  for (int i = 0; i < 50; ++i) {
    Node* node = &stage.scene.root();
    for (int depth = 0; depth < 8; ++depth) node = &node->AddChild("Node");
    node->Add<TouchArea>();
    node->Add<Button>();
  }
  for (auto _ : state) stage.Frame();
}
BENCHMARK(BM_IdleButtons)->Unit(benchmark::kMicrosecond);

// A list of 10,000 rows at full speed: about one new row a frame.
void BM_ScrollingList(benchmark::State& state) {
  Stage stage;
  Node& window = stage.scene.root().Build("List", [](Node& node) {
    node.SetPlace(Place::Center({}, {1000, 1400}));
    auto& view = node.Add<ScrollView>();
    view.content = node.AddChild("Content", Place::Top({}, {1000, 0}));
    node.Add<RecyclingList>().rowTemplate = view.content->Build("Row", [](Node& row) {
      row.SetPlace(Place::Top({}, {1000, 120}));
      row.Add<TouchArea>();
      row.Add<Button>();
    });
  });
  auto& list = *window.Get<RecyclingList>();
  list.Setup(10'000);
  for (auto _ : state) {
    // Back to the top once the last row is shown, so the list never runs out.
    if (list.endShown() == list.rowCount()) list.JumpTo(0);
    // Set anew in each frame so that it can't slow down: 7200 a second is 120 a frame, the height
    // of one row.
    list.scroll->velocity = {0, 7200};
    stage.Frame();
  }
}
BENCHMARK(BM_ScrollingList)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace gems
