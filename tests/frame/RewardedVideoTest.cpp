/*
 * Checks buttons that show a rewarded video, first a plain one and then the free plays built on
 * such a button. The plain fixture turns its callbacks into words of one string, so a test
 * compares outcome and order at once. The free plays are tested through their texts, the earned
 * events and the stored usage, while the clock is moved by frames or by time spent away.
 */
#include "frame/PanelTest.h"
#include "frame/controls/RewardedPlayButton.h"
#include "frame/stakes/FreePlay.h"
#include "platform/services/AdvertSdk.h"
#include "shell/config/RemoteConfigManager.h"
#include "ui/animations/ComeAndGo.h"
#include "ui/menus/UserInterface.h"

namespace gems {
namespace {

// --- Any button that shows a video

struct VideoButton : PanelTest {
  BaseRewardedVideoBtn& video =
      AddRewardedVideo(Video(root, Place::Center({}, {500, 130}), "Watch"), AdPlaces::store_rewarded_video);
  Button& button = *video.Get<Button>();
  std::string story;

  VideoButton() {
    video.VideoCompleted.Add(video, [this](const RewardedVideoShowCompleteArgs&) { story += "watched "; });
    video.VideoFailed.Add(video, [this](const RewardedVideoShowCompleteArgs&) { story += "failed "; });
    video.VideoLoadCompleted.Add(video, [this](const RewardedVideoLoadCompleteArgs& load) {
      story += load.IsSuccess() ? "loaded " : "missing ";
    });
    video.RequestEnded.Add(video, [this] { story += "over "; });
  }
};

TEST_F(VideoButton, TellsHowTheVideoEndedAndCanBePressedAgain) {
  const struct {
    AdvertTrouble trouble;
    const char* story;
  } kCases[] = {{AdvertTrouble::NoFill, "missing over "},
                {AdvertTrouble::None, "loaded watched over "},
                {AdvertTrouble::Close, "failed over "}};  // the next one was loaded ahead
  // All cases use the same button, one after the other, so each also proves that the previous
  // ending left it usable. The order matters: the second case leaves a loaded video behind, which
  // is why the third has no \"loaded\" in its story.
  for (const auto& [trouble, expected] : kCases) {
    ServiceSwitches::Get().adverts = trouble;
    story.clear();
    Tap(button);
    EXPECT_FALSE(button.interactable);
    EXPECT_TRUE(video.loadingObj->active());
    WatchVideo();
    EXPECT_EQ(story, expected);
    EXPECT_TRUE(button.interactable);
    EXPECT_FALSE(video.loadingObj->active());
  }
}

TEST_F(VideoButton, ForgetsTheVideoWhenItLeavesTheScreen) {
  Tap(button);
  button.node().SetActive(false);
  WatchVideo();
  button.node().SetActive(true);
  WatchVideo();
  // Only the end of the request is reported, neither a result nor a load, and returning to the
  // screen does not start the video again.
  EXPECT_EQ(story, "over ");
  EXPECT_TRUE(button.interactable);
}

TEST_F(VideoButton, GivesUpWithoutAConnectionSinceTheStart) {
  ServiceSwitches::Get().offline = true;
  Tap(button);
  // The button waits a while for a connection before it gives up: nothing is told after 9 seconds,
  // and by 11 the request has ended as a failed load.
  Wait(9);
  EXPECT_EQ(story, "");
  Wait(2);
  EXPECT_EQ(story, "missing over ");
  EXPECT_TRUE(button.interactable);
}

// The player has been paid otherwise, or leaves: he must not sit through a video for nothing.
TEST_F(VideoButton, AVideoThatWasGivenUpWaitsForTheNextPress) {
  auto& screen = button.node().Add<UserInterface>();
  ComeAndGo(screen);
  // The first way ends the request alone, the second hides the whole screen the button is on.
  const std::function<void()> kWaysToGiveUp[] = {[&] { video.Withdraw(); }, [&] { screen.Hide().Forget(); }};
  for (const auto& giveUp : kWaysToGiveUp) {
    ServiceSwitches::Get().adverts = AdvertTrouble::NoFill;
    Tap(button);
    Wait(1);  // none is there
    ServiceSwitches::Get().adverts = AdvertTrouble::None;
    Tap(button);
    // Short enough that the second request is still on its way when it is given up; the check
    // below finds no video showing.
    Wait(0.15);
    giveUp();
    Wait(1);
    EXPECT_EQ(AdvertSdk::Get().showing(), nullptr);

    // From here no new video can be had. The story below therefore has no \"loaded\": the press is
    // served by the video that came in after it had been given up.
    ServiceSwitches::Get().adverts = AdvertTrouble::NoFill;
    screen.Show();
    Wait(0.5);
    story.clear();
    Tap(button);
    WatchVideo();
    EXPECT_EQ(story, "watched over ");
  }
}

// Such as the next one for the free play in the lobby.
TEST_F(VideoButton, AVideoForAnotherButtonDoesNotEndTheOneThatIsWatched) {
  Tap(button);
  Wait(1);
  ASSERT_NE(AdvertSdk::Get().showing(), nullptr);
  // Asks for a load at another place while the first video runs; its result must not add a word to
  // this button's story.
  AdMedian::Instance().LoadRewardedVideo(NameOf(AdPlaces::main_lobby_free_play));
  WatchVideo();
  EXPECT_EQ(story, "loaded watched over ");
}

// --- Free plays

struct FreePlays : PanelTest {
  Ear<RewardedPlayEarnedEvent, int64_t> earned{&RewardedPlayEarnedEvent::BetAmount};
  Ref<RewardedPlayButton> plays;

  // Plays worth 100, 200 and 300, and from 10,000 gems on 250, 300 and 350; an hour later they are back.
  FreePlays() {
    RemoteConfigManager::InitializeAsync().Forget();
    Wait(1);
    Restart();
  }
  // Builds the button anew, as after a restart of the app, while the account and its stored usage
  // stay.
  void Restart() {
    if (plays) plays->node().Destroy();
    root.Build("Plays", [this](Node& node) { plays = FreePlayButton(node, Place::Center({}, {400, 160})); });
    Wait(0.1);
  }
  void Earn() {
    Tap(*plays->rewardedVideoComp);
    WatchVideo();
  }
  std::string Fee() { return plays->feeText->text(); }
  void Grant(int64_t gems) { Raise(GemPurchasedEvent{.Items = {{ProductType::Gem, gems}}}); }
};

TEST_F(FreePlays, AreWorthMoreEachTimeAndComeBackAfterAnHour) {
  EXPECT_EQ(Fee(), "<sprite name=\"gem\">100");
  Earn();
  EXPECT_EQ(Fee(), "<sprite name=\"gem\">200");
  EXPECT_EQ(account->RewardedPlayUsage().RemainingUsageCount, 2);
  Earn();
  Earn();
  EXPECT_EQ(earned.heard, (std::vector<int64_t>{100, 200, 300}));
  EXPECT_EQ(Fee(), "<sprite name=\"gem\">100");
  Earn();
  EXPECT_EQ(earned.heard.size(), 3u) << "there is none left";

  // The wait goes on while the app is closed.
  engine.Away(600);
  Restart();
  // Of the 3600 seconds, 600 went by while away and some more during the fourth press, so the rest
  // is just under 50 minutes.
  EXPECT_EQ(plays->noteText->text().substr(0, 5), "00:49");
  engine.Away(3000);
  Wait(0.1);
  EXPECT_EQ(plays->noteText->text(), "Free play");
  Earn();
  EXPECT_EQ(earned.heard.back(), 100);
}

TEST_F(FreePlays, GoWithTheBalanceExceptDuringTheWait) {
  Earn();
  Grant(10'000);
  // The change of list starts it from its first bet: 250, not the 300 that would follow one used
  // play.
  EXPECT_EQ(Fee(), "<sprite name=\"gem\">250");
  for (int i = 0; i < 3; ++i) Earn();
  Raise(GemSpentEvent{.Items = {{ProductType::Gem, 10'000}}});
  EXPECT_NE(plays->noteText->text(), "Free play");
  // The three plays of the upper list are used up, so the wait is on. The lower balance takes
  // effect only when it ends, and 250 turns into 100.
  EXPECT_EQ(Fee(), "<sprite name=\"gem\">250");
  engine.Away(3600);
  Wait(0.1);
  EXPECT_EQ(Fee(), "<sprite name=\"gem\">100");
}

TEST_F(FreePlays, NeitherAShorterListNorAClockThatWasSetBackLocksThem) {
  // The first usage has 9 plays left though the list holds three. The second has none left and was
  // last used at 1,800,000,000,000, later than the engine's start at 1,700,000,000,000, so
  // counting from it would lock the plays far longer than an hour.
  for (
      const char* usage :
      {R"({"latest_segment_index": 0, "remaining_usage_count": 9})",
       R"({"latest_segment_index": 0, "remaining_usage_count": 0, "last_usage_timestamp": 1800000000000})"}) {
    Store("rpru", Json::Parse(usage));
    Restart();
    EXPECT_EQ(Fee(), "<sprite name=\"gem\">100");
    EXPECT_EQ(plays->noteText->text(), "Free play") << usage;
  }
}

TEST_F(FreePlays, OfTwoTheBetterOneIsKept) {
  FreePlay::Keep(300, 5);
  // The lower offer changes neither value: bet and chips stay the pair that was kept first.
  FreePlay::Keep(100, 2);
  EXPECT_EQ(FreePlay::Bet(), 300);
  EXPECT_EQ(FreePlay::Chips(), 5);
}

}  // namespace
}  // namespace gems
