/*
 * Plays sounds, music, vibrations and toasts through the feedback provider and reads back what the
 * engine holds. Heard describes the sounds playing now as one string, Felt takes the vibrations
 * since it was last called, and Shown names the toast in view. Settings change through an event,
 * so the way from player data to silence is covered too. Toasts run on the engine's clock, and
 * their tests follow a timeline in which each wait adds to the ones before.
 */
#include <gtest/gtest.h>

#include "foundation/events/EconomyEvents.h"
#include "platform/app/Engine.h"
#include "platform/canvas/HitTest.h"
#include "services/feedback/FeedbackManager.h"
#include "services/notifications/InGameNotification.h"
#include "shell/profile/AccountViewModel.h"
#include "ui/theme/Blocks.h"

namespace gems {
namespace {

// The engine comes first because root refers into its scene.
struct FeedbackTest : testing::Test {
  Engine engine{{}};
  AppContext context;
  Owned<AccountViewModel> account = Owned<AccountViewModel>::Make();
  Node& root = engine.scene.root();

  // The account is in the context and initialised before the manager is built, so the manager
  // finds player data from the start.
  void SetUp() override {
    context.account = account.get();
    account->InitializeAccount();
    root.Build("Feedback", BuildFeedbackManager);
  }

  IFeedbackProvider& provider() { return FeedbackManager::Provider(); }
  void Wait(double seconds) {
    for (; seconds > 1e-6; seconds -= 0.02) engine.Frame(0.02);
  }
  static void Switch(const char* setting, bool on) { Raise(PlayerDataUpdateRequestEvent{setting, on}); }
  // "TickLight 0.49, MusicLoop 0.35 loop"
  std::string Heard() const {
    std::string all;
    for (const auto& [id, clip, how, position] : engine.audio.sounds())
      all += fmt::format("{}{} {:.2f}{}", all.empty() ? "" : ", ", clip->name, how.volume,
                         how.loop ? " loop" : "");
    return all;
  }
  // Empties the list as it reads it, so each call tells only what was felt since the last one.
  std::vector<HapticPreset> Felt() { return std::exchange(engine.haptics.presets, {}); }
};

TEST_F(FeedbackTest, EachWayToPlayHasItsVolume) {
  const AudioClip* pop = engine.audio.Clip("Pop");
  // An asked volume is heard squared: 0.4 gives 0.16 and 0.5 gives 0.25. It replaces the
  // feedback's own volume, here 0.64 for Rustle. Zero counts as a volume, not as none given, and
  // music asked for twice plays once.
  const struct {
    std::function<void()> play;
    const char* heard;
  } kCases[] = {
      {[&] { provider().Feed(Feedback::Shuffle); }, "Rustle 0.64"},
      {[&] { provider().Feed(Feedback::Shuffle, {.volume = 0.4f}); }, "Rustle 0.16"},
      {[&] { provider().Feed(Feedback::FishingRodReeling, {.loop = true}); }, "ReelRatchetLoop 0.50 loop"},
      {[&] { provider().Feed(pop, {.volume = 0.5f}); }, "Pop 0.25"},
      {[&] { provider().Feed(pop, {.volume = 0}); }, "Pop 0.00"},
      {[&] { provider().FeedBackgroundMusic().FeedBackgroundMusic(); }, "MusicLoop 0.35 loop"},
  };
  for (const auto& [play, heard] : kCases) {
    play();
    EXPECT_EQ(Heard(), heard);
    // No frames run here, so a sound of this case would still be listed in the next one.
    provider().StopAll();
  }
}

TEST_F(FeedbackTest, TheSwitchesDecideWhatIsHeardAndFelt) {
  provider().FeedBackgroundMusic().Feed(Feedback::Success);
  EXPECT_EQ(Heard(), "MusicLoop 0.35 loop, Fanfare 1.00");
  EXPECT_EQ(Felt(), std::vector{HapticPreset::Success});

  // Ends what is playing, music included, but leaves vibration alone.
  Switch(PlayerDataKeys::SoundSetting, false);
  EXPECT_EQ(Heard(), "");
  provider().Feed(Feedback::Success);
  EXPECT_EQ(Heard(), "");
  EXPECT_EQ(Felt(), std::vector{HapticPreset::Success});

  Switch(PlayerDataKeys::VibrationSetting, false);
  Switch(PlayerDataKeys::SoundSetting, true);
  provider().Feed(Feedback::Success).Feed(HapticPreset::SoftImpact);
  // The music comes back by itself. The single fanfare is the new one; the one asked for during
  // the silence is not made up for.
  EXPECT_EQ(Heard(), "MusicLoop 0.35 loop, Fanfare 1.00");
  EXPECT_TRUE(Felt().empty());
}

TEST_F(FeedbackTest, AnotherPieceOfMusicStaysUntilTheNextOne) {
  const AudioClip* hum = engine.audio.Clip("HumLoop");
  // Another piece takes the place of the usual music, and asking for it again does not start a
  // second loop.
  provider().FeedBackgroundMusic().FeedBackgroundMusic(hum).FeedBackgroundMusic(hum);
  EXPECT_EQ(Heard(), "HumLoop 0.35 loop");
  Switch(PlayerDataKeys::SoundSetting, false);
  Switch(PlayerDataKeys::SoundSetting, true);
  EXPECT_EQ(Heard(), "HumLoop 0.35 loop");
  provider().FeedBackgroundMusic();
  EXPECT_EQ(Heard(), "MusicLoop 0.35 loop");

  Switch(PlayerDataKeys::SoundSetting, false);
  provider().FeedBackgroundMusic(hum);
  Switch(PlayerDataKeys::SoundSetting, true);
  EXPECT_EQ(Heard(), "HumLoop 0.35 loop") << "asked for while it was quiet";
}

TEST_F(FeedbackTest, StopEndsLoopsOnly) {
  const AudioClip* reel = engine.audio.Clip("ReelRatchetLoop");
  provider().Feed(reel).Feed(reel, {.loop = true}).FeedBackgroundMusic();
  // Named by feedback, the stop finds the loop that was started by clip. The single play of the
  // same clip goes on, and so does the music, a loop of another clip.
  provider().Stop(Feedback::FishingRodReeling);
  EXPECT_EQ(Heard(), "ReelRatchetLoop 1.00, MusicLoop 0.35 loop");
}

TEST_F(FeedbackTest, EveryTouchIsHeardAndFelt) {
  Primary(root, Place::Center({}, {500, 132}), "Play");
  Wait(0.02);
  // The touch lands in the middle of the button. Sound and vibration come with the finger going
  // down; no release is needed.
  engine.touch.Down(0, {});
  Wait(0.02);
  EXPECT_EQ(Heard(), "TickLight 0.49");
  EXPECT_EQ(Felt(), std::vector{HapticPreset::LightImpact});
}

// ---------------------------------------------------------------- notifications

struct NotificationTest : FeedbackTest {
  using Toast = InGameNotification;

  // The toast that is wholly on the screen.
  std::string Shown() {
    // A toast that is sliding in or out reaches past the edge at max.y and is skipped, so the
    // answer is empty between two toasts.
    for (Text* text : InGameNotification::Instance()->node().GetAllInChildren<Text>()) {
      if (text->node().parent()->RectIn(root).max.y <= root.LocalRect().max.y) return text->text();
    }
    return "";
  }
};

TEST_F(NotificationTest, ToastsShowOneAfterTheOtherTheImportantOnesFirst) {
  std::string left;
  const auto leaves = [&left](const char* name) { return [&left, name] { left += name; }; };
  // Shows as soon as it is added, or the higher priority of "second" would put that one in front.
  // What its callback throws must not stop the queue.
  Toast::AddNotification({.text = "first", .showComplete = [] { throw std::runtime_error("ignored"); }});
  Toast::AddNotification({.text = "third", .showTime = 2s, .showComplete = leaves("third ")});
  Toast::AddNotification({.text = "second", .priority = 2, .showComplete = leaves("second ")});
  Wait(0.5);
  EXPECT_EQ(Shown(), "first");
  // At 4.9 seconds the first toast still stands, at 6.0 the second has replaced it and at 11.5 the
  // third is up. Its shorter time of 2 seconds has it gone by 13.7.
  Wait(4.4);
  EXPECT_EQ(Shown(), "first");
  Wait(0.7);
  EXPECT_EQ(Heard(), "Pop 0.49");
  Wait(0.4);
  EXPECT_EQ(Shown(), "second");
  Wait(5.5);
  EXPECT_EQ(Shown(), "third");
  EXPECT_EQ(left, "second ");
  Wait(2.2);
  EXPECT_EQ(Shown(), "");
  EXPECT_EQ(left, "second third ");
}

TEST_F(NotificationTest, TheSameMessageIsNotShownTwice) {
  Toast::AddNotification({.text = "shows", .uniqueId = "a"});
  Toast::AddNotification({.text = "waits", .uniqueId = "b"});
  // A message whose id is on the screen is dropped, while one whose id still waits replaces the
  // waiting text. So "later" never shows and "newer" comes instead of "waits". Once an id has
  // left, it may show again.
  Toast::AddNotification({.text = "later", .uniqueId = "a"});
  Toast::AddNotification({.text = "newer", .uniqueId = "b"});
  Wait(1);
  EXPECT_EQ(Shown(), "shows");
  Wait(5);
  EXPECT_EQ(Shown(), "newer");
  Wait(5);
  EXPECT_EQ(Shown(), "");
  Toast::AddNotification({.text = "again", .uniqueId = "a"});
  Wait(0.5);
  EXPECT_EQ(Shown(), "again");
}

TEST_F(NotificationTest, AToastCanBeTakenBack) {
  std::string left;
  Toast::AddNotification({.text = "shows", .uniqueId = "a", .showComplete = [&] { left += "a"; }});
  Toast::AddNotification({.text = "waits", .uniqueId = "b", .showComplete = [&] { left += "b"; }});
  Toast::AddNotification({.text = "next"});
  Wait(1);
  // The waiting toast goes first, so that "next" follows when the shown one leaves. Only a toast
  // that was shown calls showComplete, hence just "a" in left.
  Toast::RemoveNotificationByUniqueId("b");
  Toast::RemoveNotificationByUniqueId("a");
  Toast::RemoveNotificationByUniqueId("unknown");
  Wait(1);
  EXPECT_EQ(Shown(), "next");
  EXPECT_EQ(left, "a");

  // So it can by the player, who may want what is behind it.
  const Vec2 there{0, root.LocalRect().max.y - 98};
  engine.touch.Down(0, there);
  engine.touch.Up(0, there);
  Wait(0.1);
  EXPECT_FALSE(HitTest(there)) << "it takes no more touches";
  Wait(0.5);
  EXPECT_EQ(Shown(), "");
}

}  // namespace
}  // namespace gems
