/*
 * Drives the platform services against an engine that is stepped frame by frame, with a clock that
 * begins at a fixed time. The base fixture builds the engine over a folder, and building it again
 * over the same folder plays a restart of the app. Text commands change the world around the
 * services, such as the connection or the outcome of a purchase. Listeners write their notices
 * into one list, which the tests compare and empty. Tasks are awaited by running frames, and
 * dialogs are answered by a tap or by the index of a button.
 */
#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>

#include "TestFolder.h"
#include "platform/app/Engine.h"
#include "platform/services/AdvertSdk.h"
#include "platform/services/AnalyticsService.h"
#include "platform/services/AttributionService.h"
#include "platform/services/CloudAccounts.h"
#include "platform/services/CloudLeaderboards.h"
#include "platform/services/CrashReports.h"
#include "platform/services/Device.h"
#include "platform/services/GamesService.h"
#include "platform/services/Links.h"
#include "platform/services/Permissions.h"
#include "platform/services/PhoneDialogs.h"
#include "platform/services/PurchaseService.h"
#include "platform/services/PushService.h"
#include "platform/services/RemoteConfigService.h"
#include "platform/services/ServiceError.h"
#include "platform/services/ServiceSwitches.h"

namespace gems {
namespace {

constexpr double kFrame = 1.0 / 60;
// In milliseconds: 24 * 60 * 60 * 1000. Engine::Away takes seconds, so the tests divide this by
// 1000 there.
constexpr int64_t kDay = 86'400'000;

struct ServicesTest : testing::Test {
  std::string folder = TestFolder("services");
  // The time at which the next Start sets the clock. It doesn't move along with the engine, so a
  // test that restarts on a later day has to raise it itself.
  int64_t utcNowMs = 1'700'000'000'000;
  std::unique_ptr<Engine> engine;
  // Listeners are added together with this object. Start makes a new one, so a test that restarts
  // has to add its listeners again.
  Owned<Object> ear;
  std::vector<std::string> heard;  // the notices, each with its frame when that matters

  // The folder is emptied here and not in Start, so each test begins without saved data while a
  // restart within a test finds what the run before it left.
  void SetUp() override {
    std::filesystem::remove_all(folder);
    Start();
  }
  void TearDown() override { ear.Reset(); }

  struct Ear : Object {};
  // The old engine is destroyed before the new one is built. With the assignment alone, the new
  // one would be constructed while the old one still lived, and both would work on the same
  // folder. What was heard so far is kept.
  void Start() {
    engine.reset();
    engine = std::make_unique<Engine>(Engine::Options{.dataFolder = folder, .utcNowMs = utcNowMs});
    ear = Owned<Ear>::Make();
  }
  // Runs whole frames until the time is used up, so it may last up to a frame longer than asked:
  // 0.1 seconds take six frames, or a seventh if rounding leaves a rest. Tests keep some distance
  // from the moments they check.
  void Wait(double seconds) {
    for (; seconds > 0; seconds -= kFrame) engine->Frame(kFrame);
  }
  // What a task answers, which must not be inside the call.
  template <typename T>
  T Answer(const Task<T>& task) {
    // A task has to be still open when the call returns. It then gets at most ten frames, so one
    // that never completes can't hang the test.
    EXPECT_FALSE(task.completed());
    for (int i = 0; i < 10 && !task.completed(); ++i) engine->Frame(kFrame);
    return task.Result();
  }
  static bool Set(std::string_view command) { return ServiceSwitches::Get().Set(command); }
  // Taking the list also empties it, so each check sees just the notices since the last one.
  std::vector<std::string> Heard() { return std::exchange(heard, {}); }

  // Taps the middle of the named node, converted from its own coordinates to those of the canvas.
  // If the node is missing, the assertion leaves this function but not the test, which goes on
  // without the tap.
  void Tap(std::string_view name) {
    const Node* node = engine->scene.root().Descendant(name);
    ASSERT_TRUE(node) << name;
    Tap(node->ToCanvas() * node->LocalRect().center());
  }
  // Press and release each get a frame of their own, so the engine sees the finger down before it
  // sees it lifted. A tap therefore costs two frames.
  void Tap(Vec2 at) {
    engine->touch.Down(0, at);
    engine->Frame(kFrame);
    engine->touch.Up(0, at);
    engine->Frame(kFrame);
  }
};
using Texts = std::vector<std::string>;

// --- Adverts

struct AdvertsTest : ServicesTest {
  AdvertSdk* sdk = nullptr;

  void SetUp() override {
    ServicesTest::SetUp();
    sdk = &AdvertSdk::Get();
    // Both kinds of full-screen advert report into the same list with the same words, so a test
    // can tell from the list alone what happened and in which order. Failures carry their code, as
    // in "load 204".
    for (FullScreenAdverts* adverts : {&sdk->interstitials, &sdk->rewardedVideos}) {
      adverts->onLoaded.Add(*ear, [this](const AdvertInfo&) { Hear("loaded"); });
      adverts->onLoadFailed.Add(*ear, [this](const std::string&, int code) { Hear("load", code); });
      adverts->onDisplayed.Add(*ear, [this](const AdvertInfo& info) { Hear("displayed " + info.placement); });
      adverts->onDisplayFailed.Add(*ear, [this](int code, const AdvertInfo&) { Hear("display", code); });
      adverts->onRewardReceived.Add(*ear, [this](const AdvertInfo&) { Hear("reward"); });
      adverts->onHidden.Add(*ear, [this](const AdvertInfo& info) { Hear("hidden " + info.placement); });
    }
  }
  // Two notices within one frame are a failure, whatever they say. The frame of the last one is
  // remembered across both kinds of advert and the banners.
  void Hear(const std::string& what) {
    EXPECT_NE(lastFrame, engine->clock.frame()) << what << " shares its frame";
    lastFrame = engine->clock.frame();
    heard.push_back(what);
  }
  void Hear(const std::string& what, int code) { Hear(what + " " + std::to_string(code)); }

  int64_t lastFrame = 0;
};

TEST_F(AdvertsTest, AVideoStopsTheGameAndRewardsAfterThreeSeconds) {
  // A scale other than 1 shows later that the video gives back the scale it found, and doesn't
  // just set it to 1.
  engine->clock.timeScale = 0.5f;
  sdk->rewardedVideos.Load("video");
  Wait(0.4);
  EXPECT_FALSE(sdk->rewardedVideos.IsReady("video"));
  Wait(0.2);
  EXPECT_TRUE(sdk->rewardedVideos.IsReady("video"));

  sdk->rewardedVideos.Show("video", "bet_unlock_rewarded");
  // The video is watched from both sides of its three seconds: after 2.9 there is no reward yet,
  // after 3.2 there is. Since the time scale is 0 meanwhile, its countdown can't run on the scaled
  // time of the game.
  Wait(2.9);
  EXPECT_EQ(Heard(), (Texts{"loaded", "displayed bet_unlock_rewarded"}));
  EXPECT_EQ(engine->clock.timeScale, 0);
  Wait(0.3);
  EXPECT_EQ(Heard(), (Texts{"reward", "hidden bet_unlock_rewarded"}));
  EXPECT_EQ(engine->clock.timeScale, 0.5f);
  // A video is used up by being shown and must be loaded again before the next one.
  EXPECT_FALSE(sdk->rewardedVideos.IsReady("video"));
  EXPECT_FALSE(engine->scene.root().Descendant("Advert"));
}

TEST_F(AdvertsTest, WhoeverClosesAVideoEarlyGetsNothing) {
  sdk->rewardedVideos.Load("video");
  Wait(0.6);
  sdk->rewardedVideos.Show("video", "here");
  Wait(1);
  // Drops the notices of loading and displaying. One second is short of the three that earn a
  // reward, so closing now may leave nothing but the notice that the video is hidden.
  Heard();
  Tap("Close");
  Wait(0.1);
  EXPECT_EQ(Heard(), Texts{"hidden here"});
  EXPECT_EQ(engine->clock.timeScale, 1);
}

TEST_F(AdvertsTest, WhatCanGoWrong) {
  // The first command is in force while the advert loads, the second while it is shown. In the
  // first two rows nothing gets loaded, and showing it all the same is answered with a failure of
  // its own, -24. In the third it is loaded, but fails when shown.
  const struct {
    std::string_view before, after;  // the load
    Texts notices;
  } cases[] = {
      {"offline on", "", {"load -1009", "display -24"}},
      {"advert nofill", "", {"load 204", "display -24"}},
      {"", "advert fail", {"loaded", "display -4205"}},
      {"", "advert close", {"loaded", "displayed here", "hidden here"}},
      {"", "", {"loaded", "displayed here", "hidden here"}},  // no reward for an interstitial
  };
  for (const auto& [before, after, notices] : cases) {
    // The switches keep their state from row to row, so both are put back before the row sets its
    // own.
    Set("offline off");
    Set("advert ok");
    Set(before);
    sdk->interstitials.Load("pause");
    Wait(0.6);
    Set(after);
    sdk->interstitials.Show("pause", "here");
    // Long enough for an interstitial that nobody closes to go away by itself, as the last row
    // expects.
    Wait(3.2);
    EXPECT_EQ(Heard(), notices) << before << after;
  }
}

TEST_F(AdvertsTest, ABannerDestroyedWhileItLoadsStaysAway) {
  // The fixture listens to full-screen adverts only, so the banners need their own listener here.
  sdk->banners.onLoaded.Add(*ear, [this](const AdvertInfo&) { Hear("loaded"); });
  sdk->banners.Create("banner");
  sdk->banners.Show("banner");
  Wait(0.2);
  // A load takes between 0.4 and 0.6 seconds in the video test, so at 0.2 this one should still be
  // under way. The wait after it goes past the moment when it would have finished.
  sdk->banners.Destroy("banner");
  Wait(0.6);
  EXPECT_EQ(Heard(), Texts{});
  sdk->banners.Create("banner");
  Wait(0.6);
  sdk->banners.Show("banner");
  Wait(0.1);
  // Hiding and showing within one frame must not leave two banners in the scene, hence the count
  // before another frame runs.
  sdk->banners.Hide("banner");
  sdk->banners.Show("banner");
  EXPECT_EQ(engine->scene.root().childCount(), 1);
  sdk->banners.Hide("banner");
  Wait(0.1);
  EXPECT_FALSE(engine->scene.root().Descendant("Banner"));
}

// --- Purchases

struct PurchasesTest : ServicesTest {
  PurchaseService* store = nullptr;
  std::string purchaseId;

  // Has to be called after each Start, because the listeners were added with the ear that Start
  // replaces. They are added before the catalogue is loaded, so that a notice about an unfinished
  // purchase can't come too early for them.
  void Open() {
    store = &PurchaseService::Get();
    store->onPurchaseCompleted.Add(*ear, [this](const PurchaseNotice& notice) {
      heard.push_back(notice.IsSuccess ? "bought " + notice.ProductId : notice.FailedReason);
      // Also set by a failed purchase, whose id is expected to be empty. The field outlives a
      // restart, so the listener for unfinished purchases can compare its notice with the id from
      // the first run.
      purchaseId = notice.PurchaseId;
    });
    store->onUnfinishedPurchase.Add(*ear, [this](const PurchaseNotice& notice) {
      heard.push_back("unfinished " + notice.ProductId);
      EXPECT_EQ(notice.PurchaseId, purchaseId);
    });
    store->Register("gems_5k");
    // Registered like the other, but the store doesn't know it. Buying it must fail with a reason.
    store->Register("unheard_of");
    store->LoadCatalogue();
    Wait(0.6);
  }
};

TEST_F(PurchasesTest, WhatIsPaidForIsOfferedAtEachStartUntilItIsFinished) {
  Open();
  ASSERT_TRUE(store->FindProduct("gems_5k"));
  EXPECT_EQ(store->FindProduct("gems_5k")->Price, 1.99);
  store->Buy("gems_5k");
  // The second call must neither queue a second dialog nor buy twice: after a single tap no dialog
  // is open and one purchase has been reported.
  store->Buy("gems_5k");  // a hasty finger
  Wait(0.1);
  Tap("Buy");
  Wait(0.1);
  EXPECT_FALSE(PhoneDialogs::Get().open());
  EXPECT_EQ(Heard(), Texts{"bought gems_5k"});
  store->RestorePurchases();  // this run knows of it already
  Wait(0.1);
  EXPECT_EQ(Heard(), Texts{});

  // Two restarts, since being offered once must not count as being finished. Without Finish the
  // same purchase comes back with the same id.
  for (int start = 0; start < 2; ++start) {
    Start();
    Open();
    EXPECT_EQ(Heard(), Texts{"unfinished gems_5k"});
  }
  store->Finish(purchaseId);
  Wait(0.1);
  Start();
  Open();
  EXPECT_EQ(Heard(), Texts{});
}

TEST_F(PurchasesTest, NothingIsPaidWhen) {
  Open();
  // The answer is the index of the dialog's button: 0 buys, 1 cancels, and closing the dialog
  // counts as cancelling. With a declined payment the player does agree, and the purchase fails
  // after that.
  const struct {
    std::string_view world, productId;
    int answer;
    std::string reason;
  } cases[] = {
      {"offline on", "gems_5k", 0, "NetworkUnavailable"},
      {"purchase ok", "unheard_of", 0, "ProductUnavailable"},
      {"purchase ok", "gems_5k", 1, "UserCancelled"},
      {"purchase ok", "gems_5k", PhoneDialogs::kDismissed, "UserCancelled"},
      {"purchase declined", "gems_5k", 0, "PaymentDeclined"},
  };
  for (const auto& [world, productId, answer, reason] : cases) {
    Set("offline off");
    Set(world);
    store->Buy(std::string(productId));
    Wait(0.1);
    PhoneDialogs::Get().Answer(answer);
    Wait(0.1);
    EXPECT_EQ(Heard(), Texts{reason});
    EXPECT_EQ(purchaseId, "");
  }
}

// --- Remote configuration

struct RemoteConfigTest : ServicesTest {
  // The argument is the age up to which an earlier answer may serve in place of a new one, here
  // one day.
  void Fetch() { Answer(RemoteConfigService::Get().FetchAsync(std::chrono::milliseconds(kDay))); }
  void Activate() { Answer(RemoteConfigService::Get().ActivateAsync()); }
  static std::string Value(std::string_view key) {
    const auto values = RemoteConfigService::Get().active();
    const auto found = values->find(key);
    return found == values->end() ? "none" : found->second.Text();
  }
};

TEST_F(RemoteConfigTest, ValuesCountOnceTheyAreActivatedAndOutliveTheApp) {
  // The switches read remote.json from this folder. Commands win over the file: a becomes 7
  // instead of 1, and null takes b away.
  ServiceSwitches::Get().folder = folder;
  std::ofstream(folder + "/remote.json") << R"({"a": 1, "b": 2, "wheel": {"items": []}})";
  EXPECT_TRUE(Set("remote a 7"));
  EXPECT_TRUE(Set("remote b null"));
  Fetch();
  // Fetching alone changes nothing that the game can see; the values wait until they are
  // activated.
  EXPECT_EQ(Value("a"), "none");
  Activate();
  EXPECT_EQ(Value("a"), "7");
  EXPECT_EQ(Value("b"), "none");
  EXPECT_EQ(Value("wheel"), R"("{\"items\":[]}")");  // a text, as it comes over the network

  engine->Frame(kFrame);
  Start();
  // The new run begins without values, but needs no second fetch: activating is enough to bring
  // back what the last run fetched.
  EXPECT_EQ(Value("a"), "none");
  Activate();
  EXPECT_EQ(Value("a"), "7");
}

TEST_F(RemoteConfigTest, WithoutAConnectionOnlyARecentAnswerWillDo) {
  const auto& service = RemoteConfigService::Get();
  Set("offline on");
  // Nothing was ever fetched in this folder, so there is no earlier answer to fall back on.
  EXPECT_THROW(Fetch(), ServiceError);
  EXPECT_EQ(service.lastFetchStatus(), RemoteConfigService::FetchStatus::Failure);
  Set("offline off");
  Fetch();
  Set("offline on");
  // Works without a connection, because the answer fetched a moment ago is younger than a day.
  // After 86,400 + 60 seconds away it is too old, and the same call fails.
  Fetch();
  EXPECT_EQ(service.lastFetchStatus(), RemoteConfigService::FetchStatus::Success);
  engine->Away(kDay / 1000 + 60);
  EXPECT_THROW(Fetch(), ServiceError);
}

// --- Accounts and leaderboards

struct LeaderboardsTest : ServicesTest {
  std::vector<CloudScore> Scores(int offset, int limit) {
    return Answer(CloudLeaderboards::GetScoresAsync("gems", offset, limit));
  }
};

TEST_F(LeaderboardsTest, ThePlayerRanksAmongRivalsUntilMonday) {
  EXPECT_THROW(Scores(0, 10), ServiceError);  // not signed in
  Answer(CloudAccounts::Get().SignInAnonymouslyAsync());
  Answer(CloudAccounts::Get().UpdatePlayerNameAsync("Mira"));
  // Signed in, but without a score the player has no place around which a range could be formed.
  EXPECT_THROW(Answer(CloudLeaderboards::GetPlayerRangeAsync("gems", 2)), ServiceError);

  const auto page = Scores(0, 20);
  ASSERT_EQ(page.size(), 20u);
  EXPECT_TRUE(std::ranges::is_sorted(page, std::greater(), &CloudScore::score));
  // Half a point more than the sixth score puts the player between page[4] and page[5]. Ranks
  // count from 0, so that is rank 5.
  const CloudScore own = Answer(
      CloudLeaderboards::AddPlayerScoreAsync("gems", page[5].score + 0.5, Json::Object{{"flag", "de"}}));
  EXPECT_EQ(own.rank, 5);
  EXPECT_TRUE(own.playerName.starts_with("Mira#"));
  EXPECT_EQ(own.metadata, R"({"flag":"de"})");

  const auto around = Answer(CloudLeaderboards::GetPlayerRangeAsync("gems", 2));
  // Two above, the player and two below make five, with the player in the middle at index 2.
  ASSERT_EQ(around.size(), 5u);
  EXPECT_EQ(around[2].playerId, CloudAccounts::Get().playerId());

  const auto version = Answer(CloudLeaderboards::GetVersionAsync("gems"));
  // Goes exactly to the announced reset, from milliseconds to seconds. The board then has another
  // version, in which the player has no score, so asking for the range fails as it did at first.
  engine->Away(static_cast<double>(*version.nextResetMs - engine->clock.UtcNowMs()) / 1000);
  EXPECT_NE(Answer(CloudLeaderboards::GetVersionAsync("gems")).versionId, version.versionId);
  EXPECT_THROW(Answer(CloudLeaderboards::GetPlayerRangeAsync("gems", 2)), ServiceError);
}

TEST_F(LeaderboardsTest, RivalsMoveALittleEveryDayAndAreTheSameForEverybody) {
  Answer(CloudAccounts::Get().SignInAnonymouslyAsync());
  const auto before = Scores(0, 150);
  engine->Away(kDay / 1000);
  const auto later = Scores(0, 150);
  EXPECT_NE(before[0].score, later[0].score);

  std::filesystem::remove_all(folder);  // another phone
  // Away moved the clock of the old engine but not this field. Adding the day here brings the new
  // engine to the same day, on which the rivals must have the same names and scores although
  // nothing saved is left.
  utcNowMs += kDay;
  Start();
  Answer(CloudAccounts::Get().SignInAnonymouslyAsync());
  const auto elsewhere = Scores(0, 150);
  for (size_t i = 0; i < later.size(); ++i) {
    EXPECT_EQ(elsewhere[i].playerName, later[i].playerName);
    EXPECT_EQ(elsewhere[i].score, later[i].score);
  }
}

TEST_F(ServicesTest, TheGamesServiceSignsInUnlessItIsRefused) {
  GamesService& games = GamesService::Get();
  Set("games off");
  // With true the service signs in without asking, with false it opens a dialog.
  EXPECT_EQ(Answer(games.SignInAsync(true)), GamesSignInStatus::InternalError);
  EXPECT_FALSE(Answer(games.LoadAchievementsAsync()));
  EXPECT_THROW(Answer(games.RequestServerAccessAsync(true)), ServiceError);
  Set("games on");
  EXPECT_EQ(Answer(games.SignInAsync(true)), GamesSignInStatus::Canceled) << "nobody was asked";
  // Answer can't be used here, since the dialog has to be answered between the request and its
  // result. After the yes, signing in without asking works too.
  for (const int answer : {1, 0}) {  // no, then yes
    const auto signIn = games.SignInAsync(false);
    Wait(0.1);
    PhoneDialogs::Get().Answer(answer);
    Wait(0.1);
    EXPECT_EQ(signIn.Result(), answer == 0 ? GamesSignInStatus::Success : GamesSignInStatus::Canceled);
  }
  EXPECT_EQ(Answer(games.SignInAsync(true)), GamesSignInStatus::Success);
  EXPECT_TRUE(Answer(games.LoadAchievementsAsync()));
  EXPECT_NE(Answer(games.RequestServerAccessAsync(true)), "");
}

// --- The phone

TEST_F(ServicesTest, OnlyHarmlessAddressesAreOpened) {
  // Upper case in the scheme doesn't matter, but a scheme without anything behind it, other
  // schemes, blanks, line breaks and overlong addresses are refused. For mail it depends on the
  // parameter: a subject passes, an attachment doesn't.
  const struct {
    std::string address;
    bool opens;
  } cases[] = {
      {"https://example.org/a?b=c&d=$(e)", true},
      {"HTTP://example.org", true},
      {"mailto:help@example.org?subject=Hi%20there", true},
      {"market://details?id=org.example.game", true},
      {"", false},
      {"https://", false},
      {"example.org", false},
      {"file:///etc/passwd", false},
      {"javascript:alert(1)", false},
      {"--help", false},
      {" https://example.org", false},
      {"https://example.org\n--help", false},
      {"https://example.org/two words", false},
      {"mailto:a@example.org?Attach=/etc/passwd", false},
      {"https://example.org/" + std::string(3000, 'a'), false},
  };
  Texts opened;
  for (const auto& [address, opens] : cases) {
    EXPECT_EQ(OpenLink(address), opens) << address;
    if (opens) opened.push_back(address);
  }
  // What was opened is noted unchanged and in order, and the refused addresses leave no trace.
  EXPECT_EQ(NotedLinks(), opened);
}

TEST_F(ServicesTest, WhoeverSaysNoTwiceIsNotAskedAgain) {
  const std::string sound = "android.permission.RECORD_AUDIO";
  // Waits for the dialog to appear before answering it. The request must still be open right after
  // that, as Answer checks, and completes in a later frame.
  const auto ask = [&](int answer) {
    const auto request = Permissions::RequestAsync(sound);
    Wait(0.1);
    PhoneDialogs::Get().Answer(answer);
    return Answer(request);
  };
  // Closing the dialog is no refusal. The first no makes a rationale worth showing, the second
  // ends both the rationale and the asking.
  EXPECT_EQ(ask(PhoneDialogs::kDismissed), PermissionAnswer::Dismissed);
  EXPECT_FALSE(Permissions::ShouldShowRationale(sound));
  EXPECT_EQ(ask(1), PermissionAnswer::Denied);
  EXPECT_TRUE(Permissions::ShouldShowRationale(sound));
  EXPECT_EQ(ask(1), PermissionAnswer::Denied);
  EXPECT_FALSE(Permissions::ShouldShowRationale(sound));
  // Nobody answers a dialog here, so the request can only complete if it doesn't wait for one.
  EXPECT_EQ(Answer(Permissions::RequestAsync(sound)), PermissionAnswer::Denied);

  const auto settings = Permissions::OpenSettingsAsync(sound);
  engine->Frame(kFrame);
  Tap("Yes");
  EXPECT_TRUE(settings.completed());
  EXPECT_TRUE(Permissions::IsGranted(sound));
}

TEST_F(ServicesTest, DialogsWaitForEachOther) {
  const auto first = PhoneDialogs::Get().Ask({"One", "", {"Yes"}});
  const auto second = PhoneDialogs::Get().Ask({"Two", "", {"Yes", "No"}});
  engine->Frame(kFrame);
  // A tap outside closes just the dialog in front, and the waiting one opens in its place. Its
  // buttons count from 0, so "No" gives 1.
  Tap(Vec2{0, 900});  // beside the card
  EXPECT_EQ(first.Result(), PhoneDialogs::kDismissed);
  EXPECT_EQ(PhoneDialogs::Get().open()->title, "Two");
  Tap("No");
  EXPECT_EQ(second.Result(), 1);
  EXPECT_FALSE(engine->scene.root().Descendant("PhoneDialog"));
}

TEST_F(ServicesTest, ChangesOfTheWorldAreAnnounced) {
  Device::Get().onConnectionChanged.Add(*ear,
                                        [this](bool online) { heard.push_back(online ? "on" : "off"); });
  PushService::Get().onTokenReceived.Add(*ear, [this](const std::string& token) { heard.push_back(token); });
  engine->Frame(kFrame);
  EXPECT_TRUE(Set("offline on"));
  EXPECT_TRUE(Set("push abc"));
  // The commands take effect at once but are announced in the next frame. The order there isn't
  // that of the commands: the token comes before the connection.
  EXPECT_EQ(Heard(), Texts{});
  engine->Frame(kFrame);
  EXPECT_EQ(Heard(), (Texts{"abc", "off"}));

  // Refused are unknown commands, missing or wrong arguments, and a remote value that isn't
  // complete JSON.
  for (const auto* nonsense :
       {"", "offline", "offline maybe", "advert", "remote", "remote a", "remote a {", "x y"}) {
    EXPECT_FALSE(Set(nonsense)) << nonsense;
  }
}

TEST_F(ServicesTest, ReportsAreOneLineEachInOrder) {
  ServiceSwitches::Get().folder = folder;
  // Three services write into the same file, and it is read without a frame in between, so each
  // report must be on disk when its call returns. Numbers stay numbers and texts stay texts: 5,
  // 1.5 and "1".
  AnalyticsService::LogEvent("finish", {{"amount", int64_t{5}}, {"multiplier", 1.5}, {"rewarded", "1"}});
  CrashReports::Record(std::make_exception_ptr(std::runtime_error("No way")));
  AttributionService::Start({.appToken = "secret"});

  std::ifstream file(folder + "/analytics.jsonl");
  Texts lines;
  for (std::string line; std::getline(file, line);) lines.push_back(line);
  ASSERT_EQ(lines.size(), 3u);
  EXPECT_EQ(lines[0], R"({"service":"analytics","call":"event","name":"finish",)"
                      R"("parameters":{"amount":5,"multiplier":1.5,"rewarded":"1"}})");
  EXPECT_EQ(lines[1], R"({"service":"crash_reports","call":"exception","type":"std::runtime_error",)"
                      R"("message":"No way"})");
  // The token is needed for starting the service but must not appear in its report.
  EXPECT_EQ(lines[2].find("secret"), std::string::npos);
}

}  // namespace
}  // namespace gems
