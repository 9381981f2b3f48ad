/*
 * Assigns nodes to states and checks that StateBy leaves active just those of the current state.
 * The lambda shown() lists the active children of the root in order, so one string describes the
 * whole screen.
 */
#include "foundation/states/StateBy.h"

#include <gtest/gtest.h>

#include "platform/app/Engine.h"

namespace gems {
namespace {

TEST(StateBy, ShowsWhatBelongsToTheState) {
  enum class Store { Ready, Loading, Retry, Closed };
  Engine engine{{}};
  Node& root = engine.scene.root();
  Node &list = root.AddChild("List"), &wheel = root.AddChild("Wheel"), &close = root.AddChild("Close");
  const auto shown = [&] {
    std::string names;
    for (const Node* node : root.children()) names += node->active() ? node->name + " " : "";
    return names;
  };

  StateBy<Store> state;
  state.Add(Store::Ready, {list, close});
  state.Add(Store::Loading, {wheel});
  state.Add(Store::Retry, {close, nullptr});
  // Adding nodes hides nothing; the first Set does.
  EXPECT_EQ(shown(), "List Wheel Close ");
  state.Set(Store::Ready);
  EXPECT_EQ(shown(), "List Close ");
  state.Set(Store::Retry);
  EXPECT_EQ(shown(), "Close ");
  wheel.Destroy();
  // The only node of this state is destroyed, so its entry must be passed over, like the null one
  // above.
  state.Set(Store::Loading);
  EXPECT_EQ(shown(), "");
  state.Set(Store::Ready);
  // A state without nodes hides everything and still becomes the current one.
  state.Set(Store::Closed);
  EXPECT_EQ(shown(), "");
  EXPECT_EQ(state.state(), Store::Closed);
}

}  // namespace
}  // namespace gems
