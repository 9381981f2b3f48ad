/*
 * Checks the effects for slots, gems and praise: how long they last, where they stand and when
 * they go back to their pool. A test spawns an effect from a VFXSpawner, sets it up, plays it and
 * lets the engine run through Wait. Many runs are repeated with frames of different length,
 * because the result must not depend on the frame rate. Whether a spawner is still playing tells
 * if its effects have ended.
 */
#include <gtest/gtest.h>

#include "foundation/components/ServiceManager.h"
#include "platform/app/Engine.h"
#include "platform/canvas/Canvas.h"
#include "ui/effects/AnimationVFX.h"
#include "ui/effects/BubbleVFX.h"
#include "ui/effects/GemFlight.h"
#include "ui/effects/SlotVFX.h"
#include "ui/effects/VFXSpawner.h"
#include "ui/feedback/IFeedbackProvider.h"
#include "ui/theme/Meters.h"

namespace gems {
namespace {

struct EffectsTest : testing::Test {
  Engine engine{{}};
  Node& root = engine.scene.root();
  // The length of a frame in seconds, which tests change to try other frame rates.
  double frame = 0.01;

  void Wait(double seconds) {
    // The last frame is cut to what remains, so the time that passes is exact at any rate: 0.25 s
    // in frames of 1/30 s is seven whole ones and a half.
    for (; seconds > 1e-6; seconds -= frame) engine.Frame(std::min(frame, seconds));
  }
  Node& AddTarget(Vec2 world) {
    Node& target = root.AddChild("Target");
    target.SetWorldPosition(world);
    return target;
  }
};

bool Near(Vec2 a, Vec2 b, float by = 0.01f) { return Distance(a, b) < by; }

// ---------------------------------------------------------------- slots

struct SlotEffectsTest : EffectsTest {
  VFXSpawner& spawner = AddSlotVFXSpawner(root);
  // One effect serves the whole test and is set up again for each run, so whatever a run leaves
  // behind shows in the next.
  SlotVFX& effect = *spawner.Spawn<SlotVFX>();

  SlotVFX& Set(EffectType type, std::string text = "+500", Vec2 at = {}) {
    return effect.Setup({.type = type, .text = std::move(text), .color = Warm::Main, .at = at});
  }
  Node& text() { return effect.displayText->node(); }
  // The looks are ordered by the number of the type, so the type must be one that has a look.
  Node& shine(EffectType type) { return *effect.looks[static_cast<size_t>(type)].winObject; }
  // Where everything is and how it looks, but for what is set anew for each run.
  std::string Pose() {
    // As text, two poses compare in one step, and a failure shows both. Three decimals hide tiny
    // differences in places, scales and turns, while the alphas are compared as they are.
    std::string pose;
    std::vector<Node*> parts{&text()};
    for (const auto& look : effect.looks) parts.push_back(look.winObject.get());
    for (Node* part : parts) {
      pose += fmt::format("{:.3f} {:.3f} {:.3f} {:.3f}, ", part->LocalPosition().x, part->LocalPosition().y,
                          part->scale().x, part->rotation().z);
    }
    return pose + fmt::format("{} {}", effect.displayText->color.a, effect.canvasGroup->alpha);
  }
};

TEST_F(SlotEffectsTest, AWinLastsItsTimeAndLeavesEverythingInPlaceAtAnyFrameRate) {
  const struct {
    EffectType type;
    double length;
  } kWins[] = {{EffectType::Default, 1.05},
               {EffectType::SlotSmallWin, 1},
               {EffectType::SlotMediumWin, 0.91},
               {EffectType::SlotBigWin, 2.15}};
  for (const auto& [type, length] : kWins) {
    Set(type).Play();
    // Taken right after Play, before a frame has passed. Each later run has to leave everything in
    // this pose again.
    const std::string rest = Pose();
    Wait(3);
    for (const double step : {1 / 30.0, 1 / 60.0, 0.001, 0.001}) {
      SCOPED_TRACE(fmt::format("type {}, frames of {}", static_cast<int>(type), step));
      frame = step;
      Set(type).Play();
      // Still playing 0.05 s before the end and over at most one frame after it: a big win plays
      // at 2.1 s and is gone at 2.15 s plus a frame.
      Wait(length - 0.05);
      EXPECT_TRUE(spawner.IsPlaying());
      Wait(0.05 + step);
      EXPECT_FALSE(spawner.IsPlaying());
      EXPECT_FALSE(effect.node().active());
      EXPECT_EQ(Pose(), rest);
    }
  }
}

TEST_F(SlotEffectsTest, OnlyAGainTurnsGold) {
  for (const bool isGain : {true, false}) {
    effect.Setup({.type = EffectType::SlotMediumWin, .text = "10", .isGain = isGain}).Play();
    // The colour is read at 0.6 s, while the medium win of 0.91 s is still running, and the wait
    // below lets it end before the next one.
    Wait(0.6);
    EXPECT_EQ(effect.displayText->color == Warm::Light, isGain);
    Wait(1);
  }
}

TEST_F(SlotEffectsTest, TheTwoHalvesOfAMediumWinMeetAtAnyFrameRate) {
  for (const double step : {1 / 30.0, 1 / 144.0, 0.001}) {
    frame = step;
    Set(EffectType::SlotMediumWin).Play();
    // Wait is exact, so each frame rate is looked at in the same moment, 0.25 s, when text and
    // shine have to stand in one place.
    Wait(0.25);
    EXPECT_TRUE(Near(text().LocalPosition(), shine(EffectType::SlotMediumWin).LocalPosition())) << step;
    EXPECT_GT(effect.displayText->color.a, 0.7f);
    Wait(2);
  }
}

TEST_F(SlotEffectsTest, AnAmountStaysOnTheScreenWhereverItWasWon) {
  engine.screen.Resize(540, 960);
  for (const EffectType type : {EffectType::Default, EffectType::SlotSmallWin, EffectType::SlotBigWin}) {
    for (const char* amount : {"+5", "+2.000", "+9.999.999.999"}) {
      for (const float x : {-2.7f, 0.0f, 2.7f}) {
        Set(type, amount, {x, 0}).Play();
        // Inside each of the three runs, the shortest of which lasts 1 s.
        Wait(0.7);
        const float half =
            effect.displayText->Layout().size().x / 2 * text().ToCanvas().Direction({1, 0}).Length();
        const float middle = (text().ToCanvas() * Vec2{}).x;
        // Places on the canvas count from its middle, so the far end of the amount may lie at most
        // 540 from there.
        EXPECT_LE(std::abs(middle) + half, 540) << amount << " at " << x;
        // An amount won at the side may be pushed inwards but not all the way to the middle, and
        // the next check keeps it on the side where it was won.
        EXPECT_EQ(x == 0, Near(effect.node().WorldPosition() * Vec2{1, 0}, {})) << amount << " at " << x;
        EXPECT_GE(middle * x, 0);
        Wait(2);
      }
    }
  }
}

TEST_F(SlotEffectsTest, WhatIsNoWinOfASlotIsNotShown) {
  // These numbers have no look to show, so they must neither start an effect nor be used as an
  // index.
  for (const int type : {-1, 4, 7}) {
    Set(static_cast<EffectType>(type)).Play();
    EXPECT_FALSE(effect.node().active()) << type;
  }
}

// Notes the name of the clip fed last and passes over the other calls. Each method returns the
// provider itself, as the interface chains its calls.
struct HeardClips : Object, IFeedbackProvider {
  std::string last;

  // The comma stores the name first and then gives the provider as the result. The clip must not
  // be null.
  IFeedbackProvider& Feed(const AudioClip* clip, Playback) override { return last = clip->name, *this; }
  IFeedbackProvider& Feed(Feedback, Variation) override { return *this; }
  IFeedbackProvider& Feed(HapticPreset) override { return *this; }
  IFeedbackProvider& FeedBackgroundMusic(const AudioClip*) override { return *this; }
  IFeedbackProvider& Stop(Feedback) override { return *this; }
  IFeedbackProvider& Stop(const AudioClip*) override { return *this; }
  IFeedbackProvider& StopAll() override { return *this; }
};

TEST_F(SlotEffectsTest, EachWinHasItsChime) {
  const auto provider = Owned<HeardClips>::Make();
  ServiceManager::Register<IFeedbackProvider>(*provider);
  const auto heard = [&](EffectType type) {
    // Cleared before each effect, so an empty name means that nothing was played and not that the
    // last clip is still noted.
    provider->last.clear();
    spawner.PlaySoundForEffect(type);
    return provider->last;
  };
  EXPECT_EQ(heard(EffectType::SlotMediumWin), "WinChime2");
  EXPECT_EQ(heard(EffectType::Default), "");
  // The general sounds are the fallback: Default, which has no chime of its own, now plays them,
  // while a big win keeps its own.
  spawner.sounds = {engine.audio.Clip("Pop")};
  EXPECT_EQ(heard(EffectType::Default), "Pop");
  EXPECT_EQ(heard(EffectType::SlotBigWin), "WinChime3");
  // The chime of the big win is the last in the list. Without it the big win falls back to the
  // general sound too.
  spawner.effectSounds.pop_back();
  EXPECT_EQ(heard(EffectType::SlotBigWin), "Pop");
}

// ---------------------------------------------------------------- gems

struct GemEffectsTest : EffectsTest {
  VFXSpawner& spawner = AddVFXSpawner(root, BuildGemVFX);
  Node& target = AddTarget({2, -1});
};

TEST_F(GemEffectsTest, AGemReachesItsTargetAtAnyFrameRate) {
  const struct {
    GemAttractMode mode;
    double length;
  } kWays[] = {{GemAttractMode::Reactive, 1}, {GemAttractMode::Arc, 0.84}, {GemAttractMode::Direct, 0.5}};
  // Each way has a fixed length. The gem has not arrived 0.04 s before it, and one frame after it
  // has arrived exactly once.
  for (const auto& [mode, length] : kWays) {
    for (const double step : {1 / 30.0, 1 / 60.0, 0.001, 0.001}) {
      frame = step;
      int arrived = 0;
      GemVFX& gem = *spawner.Spawn<GemVFX>();
      gem.SetupAttract({.attractor = target, .mode = mode, .onArrival = [&] { ++arrived; }}).Play();
      Wait(length - 0.04);
      EXPECT_EQ(arrived, 0);
      Wait(0.04 + step);
      EXPECT_EQ(arrived, 1);
      // The hidden gem stays at its target, so the place can still be read.
      EXPECT_TRUE(Near(gem.node().WorldPosition(), {2, -1}));
      EXPECT_FALSE(gem.node().active());
    }
  }
}

TEST_F(GemEffectsTest, TheArcRisesOverBothEnds) {
  GemVFX& gem = *spawner.Spawn<GemVFX>();
  gem.SetupAttract({.attractor = target, .mode = GemAttractMode::Arc}).Play();
  // About half of the 0.84 s, where the gem stands at 0.3, over the target's height of -1 and over
  // 0.
  Wait(0.43);
  EXPECT_TRUE(Near(gem.node().WorldPosition(), {0.85f, 0.3f}));
}

TEST_F(GemEffectsTest, ABurstSendsOneGemAfterTheOther) {
  const Task<> burst = spawner.PlayAttractBurstAsync(
      {.attractor = target, .count = 8, .interval = 0.04s, .mode = GemAttractMode::Arc});
  // The burst waits out the interval after its last gem too: 8 * 0.04 s = 0.32 s, so at 0.31 s it
  // is not yet done.
  Wait(0.31);
  EXPECT_FALSE(burst.completed());
  Wait(0.01);
  EXPECT_TRUE(burst.completed());
  // The last gem starts at 7 * 0.04 = 0.28 s and flies for 0.84 s, until 1.12 s. So the spawner
  // still plays at 1.1 s and is done at 1.14 s.
  Wait(0.78);
  EXPECT_TRUE(spawner.IsPlaying());
  Wait(0.04);
  EXPECT_FALSE(spawner.IsPlaying());

  // A count below one completes at once but still sends a gem, as the next check shows.
  EXPECT_TRUE(spawner.PlayAttractBurstAsync({.attractor = target, .count = -1}).completed());
  EXPECT_TRUE(spawner.IsPlaying());
}

TEST_F(GemEffectsTest, ABurstEndsQuietlyWithItsTargetOrItsScreen) {
  Node& other = AddTarget({});
  // 50 gems at 0.1 s would take 5 s, so both bursts are still under way when their target or
  // spawner goes.
  const Task<> first = spawner.PlayAttractBurstAsync({.attractor = other, .count = 50, .interval = 0.1s});
  const Task<> second = spawner.PlayAttractBurstAsync({.attractor = target, .count = 50, .interval = 0.1s});
  Wait(0.25);
  other.Destroy();
  // Long enough for the next gem to fall due, which is when a burst can notice that its target is
  // gone. It then succeeds instead of failing, and the other goes on.
  Wait(0.1);
  EXPECT_EQ(first.status(), TaskStatus::Succeeded);
  EXPECT_FALSE(second.completed());
  spawner.node().Destroy();
  Wait(0.1);
  EXPECT_EQ(second.status(), TaskStatus::Succeeded);
}

TEST_F(EffectsTest, GemsFlyToTheBalanceInFront) {
  // The popup has a canvas of its own in front of the root's balance, so there are two balances to
  // choose from.
  Node &button = AddTarget({0, -4}), &popup = root.AddChild("Popup", Stretch{});
  popup.Add<Canvas>("Popup");
  const Ref<Node> covering = Balance(popup, Place::Center({300, 500}, {440, 104})).node,
                  home = Balance(root, Place::Center({-300, 500}, {440, 104})).node;
  const auto arriveAt = [&](const Ref<Node>& balance) {
    FlyGemsToBalance(button);
    // Just before the gems are done. One of them within 0.2 of the balance's own gem is enough, as
    // they fly one behind the other.
    Wait(0.59);
    const Vec2 gem = balance->Get<GemHome>()->gem->WorldPosition();
    const auto flying = root.GetAllInChildren<GemVFX>();
    const bool arrives =
        std::ranges::any_of(flying, [&](GemVFX* it) { return Near(it->node().WorldPosition(), gem, 0.2f); });
    // By now each gem must be hidden again, so that none is left over for the second call.
    Wait(1);
    return arrives && root.GetAllInChildren<GemVFX>().empty();
  };
  EXPECT_TRUE(arriveAt(covering));
  popup.SetActive(false);
  EXPECT_TRUE(arriveAt(home));
}

// With a hundred in the air the next one is the oldest, which arrives early.
TEST_F(GemEffectsTest, EveryGemArrivesOnceAlsoWhenThereAreTooMany) {
  std::vector<int> arrivals(101);
  for (int i = 0; i < 101; ++i) {
    // Holds for the first hundred spawns: the oldest gem is still on its way until the pool is
    // full.
    EXPECT_EQ(arrivals[0], 0);
    spawner.Spawn<GemVFX>()
        ->SetupAttract({.attractor = target, .onArrival = [&, i] { ++arrivals[i]; }})
        .Play();
  }
  // The spawn of the 101st took the oldest gem, which had to report its arrival at once, with no
  // frame run since.
  EXPECT_EQ(arrivals[0], 1);
  Wait(0.5);
  EXPECT_TRUE(spawner.IsPlaying());
  Wait(0.6);
  // The first gem's node now flies for the last one, and its old callback must not be called a
  // second time.
  EXPECT_EQ(arrivals, std::vector<int>(101, 1));
  EXPECT_FALSE(spawner.IsPlaying());
}

TEST_F(GemEffectsTest, APopupShowsItsAmountUntilItIsGone) {
  GemVFX& gem = *spawner.Spawn<GemVFX>();
  gem.SetupRewardPopup({.text = "+500", .color = Warm::Light}).Play();
  Wait(0.5);
  EXPECT_EQ(gem.displayText->text(), "+500");
  EXPECT_EQ(gem.node().scale(), (Vec2{1, 1}));
  Wait(0.6);
  EXPECT_FALSE(gem.node().active());
  // The same gem is used for another purpose, so the amount from the popup has to be cleared.
  gem.SetupAttract({.attractor = target}).Play();
  EXPECT_EQ(gem.displayText->text(), "");
}

// ---------------------------------------------------------------- others

TEST_F(EffectsTest, PraiseGrowsWithThePhase) {
  VFXSpawner& spawner = AddVFXSpawner(root, BuildBubbleVFX);
  // The prefab has no GemVFX, so asking for one gives nothing.
  EXPECT_FALSE(spawner.Spawn<GemVFX>());
  const struct {
    int phase;
    const char* text;
  } kCases[] = {{-3, "Nice!"}, {1, "Great!"}, {7, "Amazing!"}};
  // The phase is held to the ends of the list: -3 gives the first praise and 7 the last.
  for (const auto& [phase, text] : kCases) {
    BubbleVFX& praise = *spawner.Spawn<BubbleVFX>();
    praise.Setup({.phaseIndex = phase, .scale = 1.5f}).Play();
    Wait(0.74);
    EXPECT_EQ(praise.feedbackText->text(), text);
    EXPECT_NEAR(praise.node().scale().x, 1.5f, 0.01f);
    EXPECT_NEAR(praise.node().WorldPosition().y, 0, 0.01f);
    Wait(0.22);
    EXPECT_FALSE(spawner.IsPlaying());
  }
}

void BuildSpark(Node& node) {
  auto& effect = node.Add<AnimationVFX>();
  Clip clip(0.3s);
  clip.Call(0.3s, {effect, &VFX::HideAndComplete});
  node.Add<Animator>().AddState("Idle", {}, {{.to = "Play", .trigger = "Play"}}).AddState("Play", clip);
}

TEST_F(EffectsTest, AnAnimatedEffectGoesBackToItsPoolEachTime) {
  VFXSpawner& spawner = AddVFXSpawner(root, BuildSpark);
  // The second run shows that the animator starts again, although the effect was hidden in the
  // middle of its Play state.
  for (int i = 0; i < 2; ++i) {
    spawner.Spawn<AnimationVFX>()->Play();
    Wait(0.2);
    EXPECT_TRUE(spawner.IsPlaying());
    Wait(0.2);
    EXPECT_FALSE(spawner.IsPlaying());
  }
}

}  // namespace
}  // namespace gems
