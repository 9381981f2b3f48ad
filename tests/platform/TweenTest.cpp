/*
 * Plays tweens, sequences, eases and curves and compares them with numbers worked out by hand. A
 * static call starts a tween and returns a handle; from then on Tweens::Update moves the node,
 * field or setter it was given and makes the registered calls. Sequences lay tweens, calls and
 * waits out on one timeline and can be handled as tweens themselves. Callbacks leave words in the
 * fixture's story, so their order is checked along with the values.
 */
#include <gtest/gtest.h>

#include "platform/app/Clock.h"
#include "platform/base/Log.h"
#include "platform/canvas/Text.h"
#include "platform/objects/Scene.h"
#include "platform/tasks/Scheduler.h"
#include "platform/tasks/Waits.h"
#include "platform/tween/Sequence.h"
#include "platform/tween/Tweens.h"

namespace gems {
namespace {

struct Badge : Component {
  float angle = 0;
  int64_t shown = 0;
  int shows = 0;
  void ShowAmount(int64_t amount) { shown = amount; }
  void Show() { ++shows; }
};

struct TweenTest : testing::Test {
  Clock clock{0};
  Scheduler scheduler;
  Scene scene;
  Tweens tweens;
  Node& node = scene.root().AddChild("Node");
  Ref<Badge> badge = node.Add<Badge>();
  std::string story;

  // Some listeners write to locals of a test body, which are gone by now. The scene and the tweens
  // are destroyed after this and must not reach them.
  ~TweenTest() override { SetLogListener({}); }

  // Waits resume before the tweens are updated, so a tween started by a resumed coroutine still
  // gets its update in the same frame.
  void Frame(double seconds = 0.1) {
    clock.Advance(seconds);
    scheduler.RunDue();
    tweens.Update();
  }
  void Frames(int count, double seconds = 0.1) {
    for (int i = 0; i < count; ++i) Frame(seconds);
  }
  OwnedCall Tell(std::string what) {
    return [this, what] { story += what + " "; };
  }
  std::string Story() { return std::exchange(story, {}); }
  float x() const { return node.anchoredPosition().x; }
};

// --- One tween

TEST_F(TweenTest, BeginsAtTheValueItFindsWhenItFirstRunsAndEndsExactlyAtTheOther) {
  Tween::MoveX(node, 0.7f, 0.3s, Ease::Linear).Delay(0.2s).OnStart(Tell("start")).OnComplete(Tell("end"));
  Frame();
  node.SetAnchoredX(0.1f);
  // The delay uses up 0.2 s, so 0.1 s of the move's 0.3 s has passed after these frames. It set
  // out from the 0.1 it found: 0.1 + 0.6 / 3 = 0.3.
  Frames(2);
  EXPECT_FLOAT_EQ(x(), 0.3f);
  EXPECT_EQ(Story(), "start ");
  Frames(2);
  EXPECT_EQ(x(), 0.7f);
  EXPECT_EQ(Story(), "end ");
  EXPECT_EQ(tweens.count(), 0);
}

TEST_F(TweenTest, LastsAsManyFramesAsItsTimeHolds) {
  // These are 12, 21, 1440 and 9 frames. Sums of 1 / 60 or 1 / 144 are not exact in binary, so a
  // rounding error must not cost a tween an extra frame.
  for (const auto& [rate, seconds] : {std::pair{60, 0.2f}, {60, 0.35f}, {144, 10.0f}, {30, 0.3f}}) {
    const Tween tween = Tween::MoveX(node, 1, Seconds(seconds));
    int frames = 0;
    for (; tween.active(); ++frames) Frame(1.0 / rate);
    EXPECT_EQ(frames, std::lround(seconds * float(rate))) << rate;
  }
}

TEST_F(TweenTest, NothingEndsInsideTheCallThatStartsIt) {
  const Tween tween = Tween::MoveX(node, 5, 0s).OnComplete({badge, &Badge::Show});
  Tween::After(0s, {badge, &Badge::Show});
  EXPECT_TRUE(tween.active());
  EXPECT_EQ(badge->shows, 0);
  Frame();
  EXPECT_EQ(badge->shows, 2);
  EXPECT_EQ(x(), 5);
}

TEST_F(TweenTest, OfTwoTweensOfOneValueTheLaterOneWins) {
  Tween::MoveX(node, 100, 1s);
  Tween::MoveX(node, -100, 0.2s, Ease::Linear);
  Frame();
  EXPECT_LT(x(), 0);
  Frames(2);
  EXPECT_GT(x(), 0) << "and the earlier one goes on after it";
}

TEST_F(TweenTest, TheGameClockCanStandStillWhileTheOtherGoesOn) {
  clock.timeScale = 0;
  Tween::MoveX(node, 10, 0.2s);
  Tween::MoveY(node, 10, 0.2s).Unscaled();
  Frames(2);
  EXPECT_EQ(node.anchoredPosition(), (Vec2{0, 10}));
}

TEST_F(TweenTest, RepeatsFromTheStartBackAndForthOrOnward) {
  struct Row {
    Loop loop;
    float after3Frames, atTheEnd;
  };
  // At 0.3 s the second pass of 0.2 s is half done: 5 from the start, 5 on the way back, or 10 + 5
  // onward. The third pass back and forth goes forward again and so ends at 10.
  for (const Row& row : {Row{Loop::Restart, 5, 10}, {Loop::BackAndForth, 5, 10}, {Loop::Onward, 15, 30}}) {
    node.SetAnchoredX(0);
    Tween::MoveX(node, 10, 0.2s, Ease::Linear)
        .Loops(3, row.loop)
        .OnPass(Tell("pass"))
        .OnComplete(Tell("end"));
    Frames(3);
    EXPECT_FLOAT_EQ(x(), row.after3Frames);
    Frames(3);
    EXPECT_FLOAT_EQ(x(), row.atTheEnd);
    EXPECT_EQ(Story(), "pass pass pass end ");
  }
}

TEST_F(TweenTest, ALongFrameMakesUpForAllPassesItHoldsAndKeepsTheRest) {
  Tween::MoveX(node, 10, 0.1s, Ease::Linear).Loops(kEndless).OnPass(Tell("pass"));
  Frame(0.25);
  EXPECT_FLOAT_EQ(x(), 5);
  EXPECT_EQ(Story(), "pass pass ");
}

TEST_F(TweenTest, TurnsTheShortWayOrThroughTheWholeDifference) {
  struct Row {
    float from, to, halfway;
    bool whole;
  };
  // From 350 to 10 the short way is 20 degrees up through 360, which is not wrapped to 0; the
  // whole difference goes down through 180. At the end the angle is exactly the target, 10 and not
  // 370.
  for (const Row& row :
       {Row{350, 10, 360, false}, {10, 350, 0, false}, {0, 360, 180, true}, {350, 10, 180, true}}) {
    node.SetRotation(row.from);
    row.whole ? Tween::Turn(node, row.to, 0.2s, Ease::Linear)
              : Tween::Rotate(node, row.to, 0.2s, Ease::Linear);
    Frame();
    EXPECT_FLOAT_EQ(node.rotation().z, row.halfway);
    Frame();
    EXPECT_EQ(node.rotation().z, row.to);
  }
}

TEST_F(TweenTest, FromRelativeAndSpeed) {
  Tween::MoveX(node, 10, 0.2s, Ease::Linear).From(100).Relative();
  EXPECT_EQ(x(), 100) << "nothing flashes at the old place before the first frame";
  Frames(2);
  EXPECT_EQ(x(), 110);
  // The speed replaces the given length: 60 units from 110 to 50 at 200 a second take 0.3 s, so
  // one frame covers 20 of them.
  Tween::MoveX(node, 50, 0s, Ease::Linear).Speed(200);
  Frame();
  EXPECT_FLOAT_EQ(x(), 90);
}

TEST_F(TweenTest, ChangesFieldsAndCountsLargeAmountsExactly) {
  Tween::To(badge, &Badge::angle, 40, 0.2s, Ease::Linear);
  // This is 2 to the power of 53 plus one, the first whole number that a double cannot hold, so
  // the last value shown must not have passed through one.
  const int64_t fortune = 9'007'199'254'740'993;
  Tween::Count(badge, 1, fortune, 0.2s);
  Frame();
  EXPECT_FLOAT_EQ(badge->angle, 20);
  EXPECT_LT(badge->shown, fortune);
  Frame();
  EXPECT_EQ(badge->shown, fortune);
}

TEST_F(TweenTest, PunchesAndShakesComeToRestExactlyWhereTheyBegan) {
  node.SetAnchoredPosition({0.1f, 0.7f});
  node.SetScale(1.1f);
  Tween::PunchScale(node, 0.5f, 0.4s, {.vibrato = 3, .elasticity = 0.5f});
  Tween::ShakePosition(node, 0.4s, {.strength = 8});
  float widest = 0, narrowest = 9, farthest = 0;
  for (int i = 0; i < 24; ++i) {
    Frame(1.0 / 60);
    widest = std::max(widest, node.scale().x);
    narrowest = std::min(narrowest, node.scale().x);
    farthest = std::max(farthest, Distance(node.anchoredPosition(), {0.1f, 0.7f}));
  }
  EXPECT_NEAR(widest, 1.6f, 0.02f);
  EXPECT_LT(narrowest, 1.0f);
  EXPECT_GT(narrowest, 0.85f);
  EXPECT_GT(farthest, 4);
  EXPECT_LE(farthest, 8.01f);
  // Compared exactly: 0.1, 0.7 and 1.1 have no exact binary form, so adding offsets and taking
  // them off again could miss them by a little. The starting values themselves have to be put
  // back.
  EXPECT_EQ(node.scale(), (Vec2{1.1f, 1.1f}));
  EXPECT_EQ(node.anchoredPosition(), (Vec2{0.1f, 0.7f}));
}

TEST_F(TweenTest, WalksAPathAtOneSpeedAndTellsEveryPointItPasses) {
  const auto tell = [this](int point) { story += std::to_string(point) + " "; };
  // The path is 10 + 30 = 40 units long, so each frame covers 10, whichever leg it is on. The
  // first frame lands on the second point, and points 0 and 1 are told together.
  Tween::LocalPath(node, {{0, 0}, {10, 0}, {10, 30}}, 0.4s, Ease::Linear, tell);
  Frame();
  EXPECT_EQ(node.LocalPosition(), (Vec2{10, 0}));
  EXPECT_EQ(Story(), "0 1 ");
  Frame();
  EXPECT_EQ(node.LocalPosition(), (Vec2{10, 10}));
  Frames(2);
  EXPECT_EQ(node.LocalPosition(), (Vec2{10, 30}));
  EXPECT_EQ(Story(), "2 ");
}

TEST_F(TweenTest, TypesATextLetterByLetterAndCountsNoTags) {
  Text& text = node.Add<Text>("before");
  // Without the tags there are five characters at 0.1 s each. The text is there in full early on,
  // and firstCharacters limits how much of it shows.
  Tween::Type(text, "<b>gems</b>!", 0.1s);
  Frames(2);
  EXPECT_EQ(text.text(), "<b>gems</b>!");
  EXPECT_EQ(text.paint.firstCharacters, 2);
  Frames(3);
  EXPECT_EQ(text.paint.firstCharacters, -1) << "all";
}

// --- Endings

TEST_F(TweenTest, KillLeavesThingsAsTheyAreAndCompleteRunsWhatIsPending) {
  const Tween killed =
      Tween::MoveX(node, 10, 0.2s, Ease::Linear).OnComplete(Tell("no")).OnKill(Tell("killed"));
  Frame();
  killed.Kill();
  EXPECT_EQ(x(), 5);
  EXPECT_EQ(Story(), "killed ");

  const Tween completed = Tween::MoveX(node, 50, 9s).Delay(1s).OnStart(Tell("start")).OnComplete(Tell("end"));
  completed.Complete();
  EXPECT_EQ(x(), 50);
  EXPECT_EQ(Story(), "start end ");
  Frame();
  completed.Complete();
  killed.Kill();
  EXPECT_EQ(Story(), "") << "stale handles do nothing";
}

TEST_F(TweenTest, AnEndlessPulseIsCompletedAtRest) {
  const Tween pulse = Tween::Scale(node, 2, 0.2s, Ease::Linear).Loops(kEndless, Loop::BackAndForth);
  Frame();
  // Endless passes have no last one, so Complete settles at 1, where a pass there and back ends.
  pulse.Complete();
  EXPECT_EQ(node.scale().x, 1);
  EXPECT_FALSE(pulse.active());
}

TEST_F(TweenTest, AreFoundByTheirObjectOrIdAlsoInsideARunningSequence) {
  Sequence both;
  both.Append(Tween::MoveX(node, 10, 0.4s, Ease::Linear)).Join(Tween::To(badge, &Badge::angle, 10, 0.4s));
  both.Append(Tween::MoveX(node, 100, 0.1s));
  both.OnComplete(Tell("end"));
  Frame();
  // Ends the node's running step at x = 2.5, but leaves the timeline alone, and with it the later
  // step on the same node.
  KillTweens(node);
  Frames(3);
  EXPECT_EQ(x(), 2.5f) << "the step that ran has ended";
  EXPECT_EQ(badge->angle, 10) << "the others go on";
  Frame();
  EXPECT_EQ(x(), 100);
  EXPECT_EQ(Story(), "end ");

  Tween::MoveY(node, 20, 1s).Id(*badge);
  CompleteTweens(badge);
  EXPECT_EQ(node.anchoredPosition(), (Vec2{100, 20}));
}

TEST_F(TweenTest, EndsQuietlyWithItsObjectAndWithANodeItIsTiedTo) {
  Node& other = scene.root().AddChild("Other");
  Tween::MoveX(other, 10, 0.2s).OnComplete(Tell("no")).OnKill(Tell("no"));
  const Tween tied = Tween::MoveX(node, 10, 0.2s).EndWith(other);
  other.SetActive(false);
  other.SetActive(true);
  EXPECT_FALSE(tied.active()) << "although it is on again, as things from pools are";
  other.Destroy();
  Frames(3);
  EXPECT_EQ(Story(), "");
  EXPECT_EQ(x(), 0);
  EXPECT_EQ(tweens.count(), 0);
}

TEST_F(TweenTest, CallbacksMayStartKillDestroyAndThrow) {
  std::string error;
  SetLogListener([&](LogLevel, std::string_view text) { error = text; });
  Node& victim = scene.root().AddChild("Victim");
  Tween later;
  // Pulls away another tween, the running one and its target during the update. The new tween must
  // still start, and the exception must reach the log without stopping the frame.
  Tween::MoveX(victim, 10, 0.2s).OnUpdate([&] {
    later.Kill();
    KillTweens(victim);
    victim.Destroy();
    Tween::MoveX(node, 7, 0.1s).OnComplete({badge, [this] { badge->node().Remove(*badge); }});
    throw std::runtime_error("oops");
  });
  later = Tween::MoveY(node, 10, 1s);
  Frame();
  EXPECT_NE(error.find("oops"), std::string::npos);
  EXPECT_EQ(node.anchoredPosition(), (Vec2{0, 0}));
  Frame();
  EXPECT_EQ(x(), 7);
  EXPECT_FALSE(badge);
}

TEST_F(TweenTest, WhoeverWaitsForABrokenTweenIsNotLeftWaiting) {
  int errors = 0;
  SetLogListener([&](LogLevel, std::string_view) { ++errors; });
  // The setter throws at once. One logged error in three frames is expected, while the tween's
  // time runs on to its completion.
  Tween::Value(node, 0, 1, 0.3s, Ease::Linear, [](float) {
    throw std::runtime_error("oops");
  }).OnComplete(Tell("end"));
  Frames(3);
  EXPECT_EQ(Story(), "end ");
  EXPECT_EQ(errors, 1);
}

// Await returns normally after a completion, a kill or the loss of the target, and throws
// OperationCancelled when the token is cancelled.
Task<> Follow(Tween tween, CancellationToken token, std::string* story) {
  try {
    co_await tween.Await(token);
    *story += "on ";
  } catch (const OperationCancelled&) {
    *story += "cancelled ";
  }
}

TEST_F(TweenTest, WaitingGoesOnHoweverItEndedAndOnlyATokenCancels) {
  CancellationSource source;
  Node& other = scene.root().AddChild("Other");
  const Tween killed = Tween::MoveX(node, 10, 1s);
  Follow(killed, source.token(), &story).Forget();
  Follow(Tween::MoveX(other, 10, 1s), source.token(), &story).Forget();
  killed.Kill();
  other.Destroy();
  EXPECT_EQ(Story(), "") << "never inside the call";
  Frame();
  EXPECT_EQ(Story(), "on on ");

  // Cancelled by an earlier tween of the same frame, in which the later one would have ended.
  Tween::After(0.1s, [&] { source.Cancel(); });
  // Started second and so updated second: by then the token is cancelled, and the tween must
  // neither write its 10 nor call OnComplete in that frame.
  Follow(Tween::MoveX(node, 10, 0.1s).OnComplete(Tell("no")), source.token(), &story).Forget();
  Frames(2);
  EXPECT_EQ(Story(), "cancelled ");
  EXPECT_EQ(x(), 0);
}

TEST_F(TweenTest, AWaitLastsAsLongAsTheTween) {
  const auto play = [](Ref<Node> node, double* time) -> Task<> {
    co_await NextFrame();
    const double start = Clock::Get().ExactTime();
    // Six frames for each tween make 30 frames, or 0.5 s; an idle frame after each would add 5 /
    // 60 s. The first move goes from 0 to 0 and still takes its time.
    for (int i = 0; i < 5; ++i) co_await Tween::MoveX(node, float(i), 0.1s).Await();
    *time = Clock::Get().ExactTime() - start;
  };
  double time = 0;
  play(node, &time).Forget();
  Frames(40, 1.0 / 60);
  EXPECT_NEAR(time, 0.5, 1e-6) << "no frame is lost between one and the next";
}

// --- Sequences

TEST_F(TweenTest, StepsFollowEachOtherJoinAndWait) {
  Sequence sequence;
  sequence.Call(Tell("a")).Append(Tween::MoveX(node, 10, 0.2s, Ease::Linear).OnComplete(Tell("moved")));
  // Join starts together with the step before it, and the wait follows the longer of the two, so b
  // falls at 0.2 + 0.1 = 0.3 s. CallAt counts from the start of the sequence instead.
  sequence.Join(Tween::MoveY(node, 10, 0.1s)).Wait(0.1s).Call(Tell("b"));
  sequence.CallAt(0.1s, Tell("early"));
  sequence.OnComplete(Tell("end"));
  EXPECT_FLOAT_EQ(sequence.length().count(), 0.3f);
  Frame();
  EXPECT_EQ(node.anchoredPosition(), (Vec2{5, 10}));
  EXPECT_EQ(Story(), "a early ");
  Frame();
  EXPECT_EQ(Story(), "moved ");
  Frame();
  EXPECT_EQ(Story(), "b end ");
}

TEST_F(TweenTest, OneFrameOrManyLeadToTheSameEndAndTheSameCalls) {
  // The sequence lasts 0.6 s, so the longest frame ends four of its five moves in one update. They
  // still have to take effect in the order of their times for x to rest at 50.
  for (const double frame : {1.0 / 144, 1.0 / 60, 0.3}) {
    node.SetAnchoredPosition({});
    Sequence sequence;
    // Off to the side at once, and back from there, whatever the length of a frame.
    sequence.Append(Tween::MoveX(node, -300, 0.01s, Ease::AtOnce).Relative());
    sequence.Join(Tween::MoveX(node, 300, 0.2s).Relative());
    sequence.Insert(0.1s, Tween::MoveY(node, 5, 0.5s));
    sequence.Insert(0.05s, Tween::MoveY(node, 9, 0.1s).OnComplete(Tell("inserted")));
    sequence.Insert(0.15s, Tween::MoveX(node, 50, 0.1s).OnStart(Tell("start")).OnComplete(Tell("x")));
    sequence.OnComplete(Tell("end"));
    while (sequence.active()) Frame(frame);
    EXPECT_EQ(node.anchoredPosition(), (Vec2{50, 5})) << frame;
    EXPECT_EQ(Story(), "inserted start x end ");
  }
}

TEST_F(TweenTest, RewindUndoesTheLastStepFirst) {
  node.SetAnchoredX(3);
  Sequence inner;
  inner.Append(Tween::MoveX(node, 100, 0.01s, Ease::AtOnce)).Append(Tween::MoveX(node, 50, 0.19s));
  // Undone backwards, the second step puts x back to 100 and the first then to 3. The other way
  // round x would be left at 100.
  inner.OnComplete([inner] { inner.Rewind(); });
  Sequence outer;
  outer.Append(inner).OnComplete(Tell("end"));
  Frame();
  EXPECT_GT(x(), 50);
  Frame();
  EXPECT_EQ(x(), 3);
  EXPECT_EQ(Story(), "end ");

  const Tween tween = Tween::MoveX(node, 13, 0.2s, Ease::Linear);
  Frame();
  tween.Rewind();
  EXPECT_EQ(x(), 3);
  Frames(2);
  EXPECT_EQ(x(), 13);
}

TEST_F(TweenTest, SequencesRepeatInAllThreeWays) {
  struct Row {
    Loop loop;
    float atTheEnd;
    const char* story;
  };
  // Each pass goes from its start to 10 and then to 4. At 0.3 s x is at the turning point, which
  // is 14 onward because the second pass began at 4. Back and forth, the second pass runs in
  // reverse and skips the call, which leaves two.
  for (const Row& row : {Row{Loop::Restart, 4, "call call call "}, Row{Loop::BackAndForth, 4, "call call "},
                         Row{Loop::Onward, 12, "call call call "}}) {
    node.SetAnchoredX(0);
    Sequence sequence;
    sequence.Append(Tween::MoveX(node, 10, 0.1s)).Call(Tell("call")).Append(Tween::MoveX(node, 4, 0.1s));
    sequence.Loops(3, row.loop);
    Frames(3);
    EXPECT_EQ(x(), row.loop == Loop::Onward ? 14 : 10);
    Frames(3);
    EXPECT_FLOAT_EQ(x(), row.atTheEnd);
    EXPECT_EQ(Story(), row.story) << "on the way back nothing is called";
  }
}

TEST_F(TweenTest, CompletingASequenceFromInsideRunsEachStepOnceAndInOrder) {
  Sequence inner;
  inner.Call(Tell("1")).Append(Tween::MoveX(node, 10, 0.5s).OnComplete(Tell("2")));
  Sequence outer;
  const Tween whole = outer;
  outer.Call({badge, [&] {
                story += "first ";
                // Completes the sequence from within its own first step: the rest, end included,
                // runs inside this call, so "done" comes last and the next frame has nothing to
                // repeat.
                whole.Complete();
                story += "done ";
              }});
  outer.Append(inner).Call(Tell("3")).OnComplete(Tell("end"));
  Frames(2);
  EXPECT_EQ(Story(), "first 1 2 3 end done ");
  EXPECT_EQ(x(), 10);
}

TEST_F(TweenTest, AnEmptySequenceCompletesToo) {
  Sequence().OnComplete(Tell("end"));
  Frame();
  EXPECT_EQ(Story(), "end ");
}

// --- Eases

TEST(Ease, AllLeadFromStartToEndWithoutAJump) {
  // The kinds from InFlash on are left out, since a flash need not end at 1: Flash with 2 is back
  // at 0, as the next test shows.
  for (int kind = Ease::Linear; kind < Ease::InFlash; ++kind) {
    const Ease ease(static_cast<Ease::Kind>(kind));
    EXPECT_EQ(ease(0), 0) << kind;
    EXPECT_EQ(ease(1), 1) << kind;
    for (float t = 0.01f, last = 0; t < 1; t += 0.01f) {
      EXPECT_LT(std::abs(ease(t) - last), 0.25f) << "a jump in " << kind << " at " << t;
      last = ease(t);
    }
  }
}

TEST(Ease, KnownValues) {
  struct Row {
    Ease ease;
    float time, value;
  };
  // The first row is the default ease: 1 - 0.5 squared = 0.75. OutBack with no overshoot is a
  // plain cubic, 1 - 0.5 cubed = 0.875.
  for (const Row& row : {Row{{}, 0.5f, 0.75f},
                         {Ease::InCubic, 0.5f, 0.125f},
                         {Ease::InOutSine, 0.25f, 0.146447f},
                         {Ease::OutBounce, 0.5f, 0.765625f},
                         {{Ease::OutBack, 0}, 0.5f, 0.875f},
                         {{Ease::Flash, 2}, 0.5f, 1},
                         {{Ease::Flash, 2}, 1, 0}}) {
    EXPECT_NEAR(row.ease(row.time), row.value, 1e-5f);
  }
  float highest = 0;
  for (float t = 0; t < 1; t += 0.001f) highest = std::max(highest, Ease(Ease::OutBack)(t));
  EXPECT_NEAR(highest, 1.1f, 0.001f);
}

TEST(Curve, IsStraightWhereSlopesAgreeAndLevelOutside) {
  // The last stretch rises from 0.5 to 1, so its middle is 0.75. At 0.5 the curve is halfway
  // between 0.25 and 0.5, which gives the 0.375 read through Ease.
  const Curve curve = Curve::Straight({{0, 0}, {1.0f / 3, 0.25f}, {2.0f / 3, 0.5f}, {1, 1}});
  EXPECT_FLOAT_EQ(curve.At(5.0f / 6), 0.75f);
  EXPECT_EQ(curve.At(-1), 0);
  EXPECT_EQ(curve.At(2), 1);
  EXPECT_FLOAT_EQ(Curve::SlowAtBothEnds().At(0.25f), 0.15625f);
  EXPECT_FLOAT_EQ(Ease(curve)(0.5f), 0.375f);
}

}  // namespace
}  // namespace gems
