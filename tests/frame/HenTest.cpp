/*
 * Checks the hen's poses and movements frame by frame in a bare engine. Hops and flings move her
 * figure inside her node, while the node itself keeps its place, so StandUp can bring the figure
 * back to zero.
 */
#include "frame/characters/Hen.h"

#include <gtest/gtest.h>

#include "platform/app/Engine.h"

namespace gems {
namespace {

struct HenTest : testing::Test {
  Engine engine{{}};
  Hen& hen = AddHen(engine.scene.root(), {100, 50}, 0.5f, HenLook::Mint);

  void Wait(double seconds) {
    for (; seconds > 0.001; seconds -= 0.01) engine.Frame(0.01);
  }
};

TEST_F(HenTest, WhoWasHitInTheAirStaysDownUntilSheStandsUpOnHerPlace) {
  hen.Hop();
  Wait(0.1);
  EXPECT_GT(hen.figure->anchoredPosition().y, 60);
  hen.FlingAway({260, 0});
  Wait(1);
  EXPECT_EQ(hen.pose(), Hen::Pose::Hurt) << "the landing of the hop is off";
  // The hop from before must not pull her back: she stays where the fling took her.
  EXPECT_EQ(hen.figure->anchoredPosition(), (Vec2{260, 0}));
  EXPECT_TRUE(hen.feathers->IsFlying());

  hen.FlingAway({-260, 0});
  hen.StandUp();
  Wait(1);
  EXPECT_EQ(hen.pose(), Hen::Pose::Stand);
  // The second fling is still under way when StandUp is called, and must not win over it.
  EXPECT_EQ(hen.figure->anchoredPosition(), Vec2{});
  EXPECT_EQ(hen.figure->rotation(), Vec3{});
  EXPECT_EQ(hen.node().anchoredPosition(), (Vec2{100, 50}));
}

// The game's own turn of an arm is neither lost in the next pose nor added up.
TEST_F(HenTest, HangsThingsOnJointsThatPosesLeaveAlone) {
  const Node& hammer = Hang(*hen.nearWing, "art/paths/hammer", {20, 75}, {95, 292}).node();
  const Vec2 resting = hammer.WorldPosition();
  hen.nearWing->SetRotation(30);
  for (const Hen::Pose pose : {Hen::Pose::Run, Hen::Pose::Hurt, Hen::Pose::Stand}) {
    hen.SetPose(pose);
    Wait(0.5);
    EXPECT_EQ(hen.nearWing->rotation().z, 30);
  }
  hen.nearWing->SetRotation(0);
  // The body moves while she breathes, so the hammer is compared at the same point of the cycle.
  Wait(1.7);  // a whole breath
  EXPECT_NEAR(Distance(hammer.WorldPosition(), resting), 0, 0.01f);
}

}  // namespace
}  // namespace gems
