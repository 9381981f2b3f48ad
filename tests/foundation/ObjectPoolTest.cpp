/*
 * Takes copies of templates from ObjectPool and checks which object comes back, in what order, and
 * when there is none. The fixture builds two templates and an empty board under which the pools
 * put their copies, so the board's child count tells how many exist. Its members are initialised
 * in order of declaration, so the engine must stay ahead of the root and the templates built on
 * it.
 */
#include "foundation/pooling/ObjectPool.h"

#include <gtest/gtest.h>

#include "platform/app/Engine.h"

namespace gems {
namespace {

struct Marker : Component {};
struct GemMarker : Marker {
  static inline int enabled = 0;
  void OnEnable() override { ++enabled; }
};

struct ObjectPoolTest : testing::Test {
  Engine engine{{}};
  Node& root = engine.scene.root();
  Marker* plain = root.Build("Plain", [](Node& node) { node.Add<Marker>(); }).Get<Marker>();
  Marker* gem = root.Build("Gem", [](Node& node) { node.Add<GemMarker>(); }).Get<Marker>();
  Node& board = root.AddChild("Board");

  ObjectPool<Marker> Pool(int initialSize, int maxSize, bool reuse) {
    return ObjectPool<Marker>(plain, board, initialSize, maxSize, reuse);
  }
};

TEST_F(ObjectPoolTest, SwitchedOffCopiesComeBackAndAFullPoolReusesTheOldest) {
  auto pool = Pool(0, 3, true);
  Marker* a = pool.GetObject();
  Marker* b = pool.GetObject();
  Marker* c = pool.GetObject();
  // Coming back doesn't move b in the list. The order stays a, b, c, so the full pool next reuses
  // a, then b, which leaves c, a, b.
  b->node().SetActive(false);
  EXPECT_EQ(pool.GetObject(), b);
  EXPECT_TRUE(b->node().active());
  EXPECT_EQ(pool.GetObject(), a);
  EXPECT_EQ(pool.GetObject(), b);
  EXPECT_EQ(pool.GetActiveObjects(), (std::vector<Marker*>{c, a, b}));
  EXPECT_EQ(board.childCount(), 3);
}

TEST_F(ObjectPoolTest, RefusesWhenItReusesNone) {
  // A first size above the maximum is honoured: both copies are made and handed out. Once one is
  // destroyed, the other still fills the maximum of 1, so no new one is made.
  auto pool = Pool(2, 1, false);
  EXPECT_EQ(board.childCount(), 2);
  EXPECT_NE(pool.GetObject(), nullptr);
  Marker* second = pool.GetObject();
  EXPECT_EQ(pool.GetObject(), nullptr);
  second->node().Destroy();
  EXPECT_EQ(pool.GetObject(), nullptr);
}

TEST_F(ObjectPoolTest, TakesEverythingBackAndShrinks) {
  auto pool = Pool(1, 5, true);
  for (int i = 0; i < 4; ++i) pool.GetObject();
  pool.GetActiveObjects()[1]->node().SetActive(false);
  int reset = 0;
  pool.ResetPool([&](Marker&) { ++reset; });
  EXPECT_EQ(reset, 3);
  EXPECT_FALSE(pool.AnyActive());
  pool.Shrink();
  EXPECT_EQ(board.childCount(), 1);
}

TEST_F(ObjectPoolTest, HandsOutTheRequestedKind) {
  // The count is static and the fixture has already built a template, so it is cleared before the
  // pool makes its three spare copies, which must not be enabled yet.
  GemMarker::enabled = 0;
  ObjectPool<Marker> pool({{gem, board, 3, 3}, {plain, board, 0, 3}});
  EXPECT_EQ(GemMarker::enabled, 0);
  EXPECT_EQ(dynamic_cast<GemMarker*>(pool.GetObject()), nullptr);
  EXPECT_NE(pool.GetObject<GemMarker>(), nullptr);
  EXPECT_EQ(GemMarker::enabled, 1);

  EXPECT_EQ(Pool(1, 1, true).GetObject<GemMarker>(), nullptr);
}

}  // namespace
}  // namespace gems
