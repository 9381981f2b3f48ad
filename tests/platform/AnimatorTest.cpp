/*
 * Drives an Animator by hand, frame by frame, and checks which state it is in, what pose the node
 * has and which calls were made. Build makes a hen with four states whose clips move it, scale it
 * and add words to a common story. A test sets triggers or bools, calls Frame to let time pass,
 * and reads the story, which is emptied by reading. Triggers take effect in the next Frame, while
 * Play and Reset change the pose at once.
 */
#include "platform/animator/Animator.h"

#include <gtest/gtest.h>

#include "platform/app/Clock.h"
#include "platform/base/Log.h"
#include "platform/objects/Scene.h"

namespace gems {
namespace {

struct AnimatorTest : testing::Test {
  Clock clock{0};
  Scene scene;
  Node* hen = nullptr;
  Ref<Animator> animator;
  std::string story;

  // The listener in the last test refers to a local string of that test, so it must not stay in
  // place for the tests that follow.
  ~AnimatorTest() override { SetLogListener({}); }

  // The word is captured by value because the call is made long after Tell has returned.
  OwnedCall Tell(std::string what) {
    return [this, what] { story += what + " "; };
  }
  // Taking the text out empties it, so each check sees what has happened since the one before.
  std::string Story() { return std::exchange(story, {}); }

  // A smith: hits when asked, then rejoices or weeps, then idles again.
  void Build() {
    hen = &scene.root().Build("Hen", [this](Node& node) {
      Clip idle(1s), hit(0.2s), success(0.3s), fail(0.1s);
      // Linear easing keeps the poses easy to work out: the scale grows by 1 per second in the
      // first half, so it is 1.25 after 0.25 s.
      idle.Scale(node, {{0s, {1, 1}}, {0.5s, {1.5f, 1.5f}, Ease::Linear}, {1s, {1, 1}, Ease::Linear}})
          .Repeat();
      hit.Move(node, {{0s, {0, 0}}, {0.2s, {40, 0}, Ease::Linear}});
      hit.Call(0s, Tell("swing")).Call(0.1s, Tell("impact")).Call(0.2s, Tell("end"));
      success.Call(0s, Tell("hooray"));
      fail.Call(0s, Tell("ouch"));
      // Idle comes first and is where the hen begins. In Hit the way to Success has to stand
      // before the one to Fail, which has no condition and would fit as well.
      node.Add<Animator>()
          .AddState("Idle", idle, {{.to = "Hit", .trigger = "Hit"}})
          .AddState("Hit", hit,
                    {{.to = "Success", .when = "IsSuccess", .atEnd = true}, {.to = "Fail", .atEnd = true}})
          .AddState("Success", success,
                    {{.to = "Idle", .atEnd = true}, {.to = "Hit", .trigger = "Hit", .atEnd = true}})
          .AddState("Fail", fail, {{.to = "Idle", .atEnd = true}})
          .AddFromAny({.to = "Idle", .trigger = "Idle"});
    });
    animator = hen->Get<Animator>();
  }

  // The clock moves first, so that both passes over the scene see the new time.
  void Frame(double seconds = 0.1) {
    clock.Advance(seconds);
    scene.Update();
    scene.LateUpdate();
  }
};

TEST_F(AnimatorTest, PlaysFromTriggerToTriggerAndOnByItself) {
  Build();
  Frame(0.25);
  EXPECT_FLOAT_EQ(hen->scale().x, 1.25f);
  animator->SetBool("IsSuccess", true);
  animator->Trigger("Hit");
  Frame();
  EXPECT_EQ(animator->state(), "Hit");
  EXPECT_FLOAT_EQ(animator->length().count(), 0.2f) << "known one frame after the trigger";
  // Half of the 0.2 s blow is over, so half of the 40 units are done. The call at 0.1 s falls
  // exactly on this frame and is made in it.
  EXPECT_FLOAT_EQ(hen->anchoredPosition().x, 20);
  EXPECT_EQ(hen->scale().x, 1) << "the idle pose is gone";
  EXPECT_EQ(Story(), "swing impact ");
  Frame();
  EXPECT_EQ(animator->state(), "Success");
  EXPECT_EQ(hen->anchoredPosition().x, 0) << "and so is the blow";
  EXPECT_EQ(Story(), "end hooray ");
  animator->SetBool("IsSuccess", false);
  Frame(0.3);
  EXPECT_EQ(animator->state(), "Idle");
}

TEST_F(AnimatorTest, ALongFrameMakesAllCallsItPassesInOrder) {
  Build();
  animator->Trigger("Hit");
  // 0.33 s cover all of Hit (0.2), all of Fail (0.1) and 0.03 of Idle, where the scale has reached
  // 1.03. IsSuccess was not set, so the blow ends in Fail.
  Frame(0.33);
  EXPECT_EQ(Story(), "swing impact end ouch ");
  EXPECT_EQ(animator->state(), "Idle");
  EXPECT_NEAR(hen->scale().x, 1.03f, 1e-4f) << "what is left of the frame belongs to the next state";

  Clip tick(0.1s);
  tick.Call(0.05s, Tell("tick")).Repeat();
  animator->ReplaceClips(tick);
  // Three laps of 0.1 s, with one tick in the middle of each.
  Frame(0.3);
  EXPECT_EQ(Story(), "tick tick tick ");
}

TEST_F(AnimatorTest, ATriggerWaitsUntilATransitionTakesIt) {
  Build();
  animator->SetBool("IsSuccess", true);
  animator->Trigger("Hit");
  Frame();
  // Hit has no transition for this trigger, so it stays set through the rest of Hit and the whole
  // of Success, and then leads to Hit instead of leaving the hen in Idle.
  animator->Trigger("Hit");
  Frame();
  EXPECT_EQ(animator->state(), "Success") << "no way leads from Hit to Hit";
  Frame(0.3);
  EXPECT_EQ(animator->state(), "Hit");

  // Two in one call.
  animator->Trigger("Idle");
  animator->Trigger("Hit");
  Frame(0.01);
  EXPECT_EQ(animator->state(), "Idle");
  Frame(0.01);
  EXPECT_EQ(animator->state(), "Hit");

  animator->Trigger("Idle");
  animator->ResetTrigger("Idle");
  Frame(0.01);
  EXPECT_EQ(animator->state(), "Hit");
}

TEST_F(AnimatorTest, BeginsAnewWhenItIsSwitchedOnAndIgnoresTriggersBefore) {
  Build();
  animator->Trigger("Hit");
  Frame();
  // Switching off puts the node back at once, without a frame. The trigger set while it is off is
  // forgotten, so it begins in Idle and stays there.
  hen->SetActive(false);
  EXPECT_EQ(hen->anchoredPosition().x, 0);
  animator->Trigger("Hit");
  hen->SetActive(true);
  Frame();
  EXPECT_EQ(animator->state(), "Idle");
}

TEST_F(AnimatorTest, APoseCanBeShownAtOnceAndHeld) {
  Build();
  animator->speed = 0;
  // The second argument is a share of the clip: a quarter of the way to 40 is 10. With speed 0 the
  // next frame leaves it there.
  animator->Play("Hit", 0.25f);
  EXPECT_FLOAT_EQ(hen->anchoredPosition().x, 10);
  Frame();
  EXPECT_FLOAT_EQ(hen->anchoredPosition().x, 10);
  animator->Reset();
  EXPECT_EQ(hen->anchoredPosition().x, 0);
  EXPECT_EQ(animator->state(), "Idle");
}

TEST_F(AnimatorTest, ACallMaySwitchOffDestroyOrRestartWhatItIsPartOf) {
  scene.root().Build("Spark", [this](Node& node) {
    Clip spark(0.2s);
    // Both calls are due at the same time. The first one switches its own node off, so the second
    // must be dropped although the frame has passed it too.
    spark.Call(0.1s, {node, [&node] { node.SetActive(false); }}).Call(0.1s, Tell("no"));
    node.Add<Animator>().AddState("Play", spark);
  });
  scene.root().Build("Doomed", [this](Node& node) {
    Clip last(0.1s);
    // The same with a node that is destroyed while its clip is still being played.
    last.Call(0.1s, {node, [&node] { node.Destroy(); }}).Call(0.1s, Tell("no"));
    node.Add<Animator>().AddState("Play", last);
  });
  Frame(0.3);
  EXPECT_EQ(Story(), "");
  EXPECT_FALSE(scene.root().Child("Spark")->active());
  EXPECT_FALSE(scene.root().Child("Doomed"));
}

TEST_F(AnimatorTest, UnknownNamesAreNamed) {
  Build();
  // Gives the text of the error, or an empty string if nothing was thrown.
  const auto errorOf = [](auto run) {
    try {
      run();
    } catch (const std::exception& error) {
      return std::string(error.what());
    }
    return std::string();
  };
  // States and parameters are checked by one list: Hit is both, IsSuccess is a bool.
  EXPECT_EQ(errorOf([&] { animator->Require({"Hit", "IsSuccess", "Fail", "Idle"}); }), "");
  EXPECT_NE(errorOf([&] { animator->Require({"Hit", "Dance"}); }).find("'Hen' has no"), std::string::npos);
  EXPECT_NE(errorOf([&] { animator->Trigger("Dance"); }).find("\"Dance\""), std::string::npos);
  EXPECT_NE(errorOf([&] { animator->Play("Dance"); }).find("\"Dance\""), std::string::npos);

  std::string logged;
  SetLogListener([&](LogLevel, std::string_view text) { logged = text; });
  scene.root().Build("Broken", [](Node& node) {
    // The target is missing from the states. The mistake is logged during Build, before any
    // trigger is set.
    node.Add<Animator>().AddState("Idle", Clip(1s), {{.to = "Nowhere", .trigger = "Go"}});
  });
  EXPECT_NE(logged.find("Nowhere"), std::string::npos) << "found when the template is built";
}

}  // namespace
}  // namespace gems
