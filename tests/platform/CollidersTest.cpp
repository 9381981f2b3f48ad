/*
 * Puts circle colliders on the nodes of a scene and steps the contacts by hand, to test how moves
 * of a node turn into collision messages. Circle builds a node with a collider and a Peg, which
 * counts its messages, keeps the last normal and can destroy whoever touched it. A move is swept
 * from where the previous step saw the chip, so both tests step once before they move it.
 */
#include <gtest/gtest.h>

#include "platform/app/Clock.h"
#include "platform/contacts/Colliders.h"
#include "platform/tasks/Scheduler.h"

namespace gems {
namespace {

struct Peg : Component, ICollisionListener {
  int hits = 0;
  Vec2 normal;
  bool fragile = false;
  void OnCollisionEnter(const Touching& touching) override {
    ++hits;
    normal = touching.normal;
    if (fragile) touching.other.node().Destroy();
  }
};

struct CollidersTest : testing::Test {
  Clock clock{0};
  Scheduler scheduler;
  Contacts contacts;
  Scene scene;

  Collider& Circle(Vec2 at, float radius, Motion motion) {
    Node& node = scene.root().Build("Circle", [=](Node& circle) {
      circle.SetAnchoredPosition(at);
      auto& collider = circle.Add<CircleCollider>();
      collider.radius = radius;
      collider.motion = motion;
      circle.Add<Peg>();
    });
    return *node.Get<CircleCollider>();
  }
  void Step() { contacts.FixedStep(0.02s); }
};

TEST_F(CollidersTest, AMoveBetweenTwoStepsIsSweptAndATeleportIsNot) {
  Peg& peg = *Circle({0, 0}, 10, Motion::Fixed).Get<Peg>();
  Collider& chip = Circle({-200, 5}, 10, Motion::Moved);
  Step();
  chip.node().SetAnchoredPosition({200, 5});
  Step();
  EXPECT_EQ(peg.hits, 1);
  EXPECT_GT(peg.normal.x, 0.9f);  // from the chip, which came from the left
  chip.node().SetAnchoredPosition({-200, 5});
  chip.Teleport();
  Step();
  EXPECT_EQ(peg.hits, 1);
  // Switched on at 200 and moved back before a step has seen it there, the chip has no way behind
  // it that could cross the peg.
  chip.node().SetActive(false);
  chip.node().SetAnchoredPosition({200, 5});
  chip.node().SetActive(true);
  chip.node().SetAnchoredPosition({-200, 5});
  Step();
  EXPECT_EQ(peg.hits, 1);
}

TEST_F(CollidersTest, WhoIsDestroyedByTheFirstContactMeetsNobodyElse) {
  Peg& first = *Circle({-50, 0}, 10, Motion::Fixed).Get<Peg>();
  Peg& second = *Circle({50, 0}, 10, Motion::Fixed).Get<Peg>();
  first.fragile = true;
  // A Ref turns false when its collider goes away with the node, where a plain reference would
  // dangle.
  Ref<Collider> chip = Circle({-200, 0}, 10, Motion::Moved);
  Step();
  chip->node().SetAnchoredPosition({200, 0});
  Step();
  EXPECT_FALSE(chip);
  EXPECT_EQ(first.hits, 1);
  EXPECT_EQ(second.hits, 0);
}

}  // namespace
}  // namespace gems
