/*
 * Plays the animations of the interface on a real engine and checks where nodes stand at chosen
 * moments. The fixture owns the engine and a node to animate. Its Wait runs the frames, and
 * nothing moves between two calls of it, so a test plays, waits and compares. The last test needs
 * no engine, as it checks curves as plain functions of time.
 */
#include <gtest/gtest.h>

#include "platform/app/Engine.h"
#include "platform/canvas/Text.h"
#include "ui/animations/AnimationPlayer.h"
#include "ui/animations/Animations.h"
#include "ui/animations/ComeAndGo.h"
#include "ui/animations/HandAnimationUtils.h"
#include "ui/animations/HoverInsideRectAnimation.h"
#include "ui/animations/LoopedGroupMoveAnimation.h"
#include "ui/animations/PerfectTextAnim.h"
#include "ui/animations/TweenUtils.h"

namespace gems {
namespace {

// The engine has to be declared first: members are initialized in the order of their declaration,
// and root and node come from its scene.
struct AnimationTest : testing::Test {
  Engine engine{{}};
  Node& root = engine.scene.root();
  Node& node = root.AddChild("Node", Place::Center({100, 50}, {80, 60}));

  void Wait(double seconds) {
    // Runs whole frames of 20 ms, so a time that is no multiple of that is rounded up. The small
    // bound keeps the rounding errors of the subtractions from adding a frame.
    for (; seconds > 1e-6; seconds -= 0.02) engine.Frame(0.02);
  }
  // In a node of its own, so that none moves another's.
  template <typename T>
  T& Timed(Seconds duration) {
    T& animation = root.AddChild("Animated").Add<T>();
    animation.duration = duration;
    return animation;
  }
};

TEST_F(AnimationTest, FlowItemsFollowOrGoBesideEachOther) {
  auto& a = Timed<ScaleAnimation>(0.5s);
  auto& b = Timed<ScaleAnimation>(0.2s);
  auto& c = Timed<ScaleAnimation>(0.3s);
  auto& d = Timed<ScaleAnimation>(1s);
  for (ScaleAnimation* animation : {&a, &b, &c, &d}) animation->to = {1, 1};
  // Join starts beside the item before it and Append after what came before. So a runs from 0 to
  // 0.5 s, b from 0 to 0.2 s, c from 0.5 to 0.8 s and d, beside c, from 0.5 to 1.5 s.
  a.flowItems = {{AnimationFlowItem::Join, b}, {AnimationFlowItem::Append, c}, {AnimationFlowItem::Join, d}};
  bool hasEnded = false;
  a.onComplete.Add(root, [&] { hasEnded = true; });

  a.Play();
  EXPECT_EQ(d.node().scale().x, 0) << "the start values are in place at once";
  Wait(0.2);
  // 0.2 s of 0.5 s is 0.4 of the way, as the scale grows evenly from 0 to 1.
  EXPECT_NEAR(a.node().scale().x, 0.4f, 1e-5f);
  EXPECT_EQ(b.node().scale().x, 1);
  Wait(0.3);
  EXPECT_NEAR(c.node().scale().x + d.node().scale().x, 0, 1e-5f);
  Wait(0.3);
  EXPECT_EQ(c.node().scale().x, 1);
  // At 0.8 s d has run for 0.3 s of its one second.
  EXPECT_NEAR(d.node().scale().x, 0.3f, 1e-5f);
  Wait(0.7);
  // The completion of a stands for the whole flow. Its own scaling was done at 0.5 s, but the
  // event waits for d, just past 1.5 s.
  EXPECT_FALSE(hasEnded);
  Wait(0.04);
  EXPECT_TRUE(hasEnded);
}

TEST_F(AnimationTest, MovesInAndOutAroundThePlaceThatTheTemplateGave) {
  struct Row {
    bool isIn, isRelative, keepY;
    Vec2 start, halfway, end;
  };
  // The template's place is (100, 50), and with the offset (-40, -30) the outer place is (60, 20).
  // Moving in goes from the outer place to the template's, moving out from the present place to
  // the outer one. Relative, moving in goes from the present place by the offset, (7, 7) to (-33,
  // -23), and moving out starts at the template's place. With keepY the height stays at 7.
  for (const Row& row : {Row{true, false, false, {60, 20}, {80, 35}, {100, 50}},
                         {true, true, false, {7, 7}, {-13, -8}, {-33, -23}},
                         {false, false, false, {7, 7}, {33.5f, 13.5f}, {60, 20}},
                         {false, true, false, {100, 50}, {80, 35}, {60, 20}},
                         {false, false, true, {7, 7}, {33.5f, 7}, {60, 7}}}) {
    Node& moved = root.AddChild("Moved", Place::Center({100, 50}, {80, 60}));
    auto& motion = moved.Add<MotionAnimation>();
    motion.duration = 0.2s;
    motion.fromAnchoredPosition = {-40, -30};
    motion.isIn = row.isIn;
    motion.isRelative = row.isRelative;
    motion.keepY = row.keepY;
    const auto expect = [&](Vec2 place) {
      EXPECT_LT(Distance(moved.anchoredPosition(), place), 0.01f)
          << row.isIn << row.isRelative << row.keepY << ": " << moved.anchoredPosition().x << ", "
          << moved.anchoredPosition().y;
    };
    // Away from the template's place, so that a motion that starts from the present place can be
    // told from one that starts from the template's.
    moved.SetAnchoredPosition({7, 7});
    motion.Play();
    expect(row.start);
    Wait(0.1);
    expect(row.halfway);
    Wait(0.1);
    expect(row.end);
  }
}

TEST_F(AnimationTest, AScreenComesFromBelowAndFadesOut) {
  Node& screen = root.Build("Screen", [](Node& node) {
    ComeAndGo(node.Add<BaseAnimatable>(), node.AddChild("Card", Place::Center({0, 10}, {800, 600})));
  });
  auto& animated = *screen.Get<BaseAnimatable>();
  const Node& card = *screen.Child("Card");
  const auto& group = *screen.Get<CanvasGroup>();

  // The second round shows that an entrance cut short leaves nothing behind: it begins again at
  // alpha 0 and 40 below the card's place, 10 - 40 = -30.
  for (int time = 0; time < 2; ++time) {
    animated.PlayInAnimationAsync({}).Forget();
    EXPECT_EQ(group.alpha, 0);
    EXPECT_EQ(card.anchoredPosition().y, -30);
    Wait(0.1);  // the player is quick
    // Leaving begins while the entrance may still be running, and has to end with the card at its
    // own place, ready for the next time.
    const Task<> out = animated.PlayOutAnimationAsync({});
    Wait(0.3);
    EXPECT_TRUE(out.completed());
    EXPECT_EQ(card.anchoredPosition().y, 10);
  }
}

TEST_F(AnimationTest, WhoeverWaitsForAnAnimationIsNotHeldBackByADestroyedNode) {
  auto& grow = Timed<ScaleAnimation>(0.2s);
  bool hasEnded = false;
  grow.onComplete.Add(root, [&] { hasEnded = true; });
  // The token is that of the root, which lives on. So it is the destroyed node and not the token
  // that ends the task, and onComplete stays silent because the animation did not reach its end.
  const Task<> playing = grow.Play(root.DestroyToken());
  Wait(0.1);
  grow.node().Destroy();
  Wait(0.2);
  EXPECT_TRUE(playing.completed());
  EXPECT_FALSE(hasEnded);
}

TEST_F(AnimationTest, AnEndlessDecorationPlaysOnceHoweverOftenItComesUp) {
  auto& turn = node.Add<LoopedRotateAnimation>();
  turn.duration = 1s;
  turn.to = {0, 0, 360};
  auto& player = node.Add<AnimationPlayer>();
  player.animations = {turn};
  // Each return of the node makes the player start anew. If the running turn were not ended or
  // kept, the tweens would pile up, one for each return.
  for (int i = 0; i < 5; ++i) {
    node.SetActive(false);
    node.SetActive(true);
    Wait(0.1);
  }
  EXPECT_EQ(engine.tweens.count(), 1);
}

TEST_F(AnimationTest, DriftingThingsKeepToTheirBands) {
  auto& drift = node.Add<LoopedGroupMoveAnimation>();
  // Play is called by hand below, once the references, times and items it needs are set.
  drift.playWhenEnabled = false;
  drift.startReference = root.AddChild("Start", Place::Center({-500, 0}, {}));
  drift.endReference = root.AddChild("End", Place::Center({500, 0}, {}));
  drift.staggerPerIndex = 0s;
  // Ranges with equal ends take the chance out of the times: one second for a move and 0.1 s of
  // delay.
  drift.moveDurationRange = {1, 1};
  drift.delayRange = {0.1f, 0.1f};
  for (int i = 0; i < 3; ++i) drift.items.emplace_back(root.AddChild("Cloud"));

  drift.Play();
  int starts = 0;
  for (int frame = 0; frame < 2000; ++frame) {
    Wait(0.02);
    for (int i = 0; i < 3; ++i) {
      const Vec2 at = drift.items[size_t(i)]->anchoredPosition();
      // A cloud stands at exactly -500 at its start, which is where its height is checked.
      if (at.x != -500) continue;
      ++starts;
      // Each cloud has a band 50 high: the first 0 to 50, the second 50 to 100, the third 100 to
      // 150.
      EXPECT_GE(at.y, 50.0f * float(i));
      EXPECT_LE(at.y, 50.0f * float(i + 1));
    }
  }
  // 2000 frames of 20 ms are 40 s, enough for some 36 rounds of 1.1 s for each of three clouds.
  // The bound shows that they keep coming back and that the bands were really checked.
  EXPECT_GT(starts, 90);
  Wait(0.5);
  drift.Stop();
  const Vec2 stopped = drift.items[0]->anchoredPosition();
  Wait(0.5);
  EXPECT_EQ(drift.items[0]->anchoredPosition(), stopped);
}

TEST_F(AnimationTest, AHandSlidesAndTaps) {
  using HandAnimationUtils::AnimType;
  struct Row {
    AnimType type;
    Seconds duration, delay, length;
    bool endsAtTarget;
  };
  const Vec2 from{-1, 0}, to{2, 1};
  // The length is that of the whole sequence and not simply duration plus delay: a slide of 4 s
  // with 0.5 s of delay takes 4.1 s.
  for (const Row& row : {Row{AnimType::Click, 2s, 0s, 3.12s, true},
                         {AnimType::Slide, 2.7s, 0s, 2.6s, false},
                         {AnimType::Slide, 4s, 0.5s, 4.1s, true}}) {
    const Sequence hand =
        HandAnimationUtils::Animate(row.type, node, from, to, row.duration, row.delay, true);
    EXPECT_NEAR(hand.length().count(), row.length.count(), 1e-4f);
    // Looks 0.04 s before the end and 0.04 s after it. The node is hidden after each row, so the
    // next Animate has to show it again.
    Wait(row.length.count() - 0.04);
    EXPECT_TRUE(node.active());
    Wait(0.08);
    EXPECT_FALSE(node.active());
    EXPECT_LT(Distance(node.WorldPosition(), row.endsAtTarget ? to : from), 0.001f);
  }
}

TEST_F(AnimationTest, PraiseStartsAnewEachTimeWhereverItWasBuilt) {
  for (bool isBuiltActive : {true, false}) {
    const BuildScope scope;
    Node& praise = root.AddChild("Praise", Place::Center({0, 40}, {400, 100}));
    auto& animation = praise.Add<PerfectTextAnim>();
    animation.text = praise.Add<Text>();
    praise.SetActive(isBuiltActive);
  }
  // The flag includes inactive nodes. Both texts are hidden before their first Play, even the one
  // built active, and would be missed without it.
  for (auto* animation : root.GetAllInChildren<PerfectTextAnim>(true)) {
    const Node& praise = animation->node();
    EXPECT_FALSE(praise.active());
    animation->Play("Perfect!");
    Wait(0.3);
    EXPECT_TRUE(praise.active());
    EXPECT_EQ(praise.anchoredPosition().y, 70);
    // Playing again in the middle puts the text back at 40 at once and starts its time anew. The
    // end of the first run would come within the next 1.02 s and must not hide it.
    animation->Play("Perfect again!");
    EXPECT_EQ(praise.anchoredPosition().y, 40);
    Wait(1.02);
    EXPECT_TRUE(praise.active());
    Wait(0.04);
    EXPECT_FALSE(praise.active());
  }
}

TEST_F(AnimationTest, HoversInsideItsBounds) {
  node.Add<HoverInsideRectAnimation>();
  // The inset is slightly under 10, which leaves room for rounding at the edge. The node's
  // position is checked, not its corners.
  const Rect room = Rect::FromCenter({}, root.Size()).Inset(9.99f);
  for (int i = 0; i < 20; ++i) {
    Wait(0.7);
    EXPECT_TRUE(room.Contains(node.anchoredPosition()));
  }
}

TEST(TweenUtils, ACurveThroughPointsAndBack) {
  // The points are divided by 4 and stand at equal distances in time after a start at 0: 0.25 at
  // 1/3, 0.5 at 2/3 and 1 at the end. At 5/6, halfway between the last two, the value is 0.75.
  const Curve curve = TweenUtils::GetCustomCurve({1, 2, 4}, 4);
  for (const auto& [time, value] :
       {std::pair{0.0f, 0.0f}, {1 / 3.0f, 0.25f}, {5 / 6.0f, 0.75f}, {1.0f, 1.0f}}) {
    EXPECT_NEAR(curve.At(time), value, 1e-6f);
    // The inverse gives the time at which the value is reached: 0.25 is at a third of 6 s, so 2 s.
    EXPECT_NEAR(TweenUtils::FindInverseEase(curve, value, 6s).count(), 6 * time, 1e-4f) << time;
  }
  EXPECT_NEAR(TweenUtils::FindInverseEase(Curve::Line(), 0.3f, 10s).count(), 3, 1e-4f);
}

}  // namespace
}  // namespace gems
