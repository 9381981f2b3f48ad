/*
 * Follows adverts from their settings up to the moment the game shows them, against a simulated
 * advert service whose troubles the tests choose. The first tests parse settings, those of
 * AdMedianTest request and show adverts directly, and those of AdMedianHelperTest check the policy
 * that decides when the player sees one. Both groups read what happened from a transcript, the
 * heard string or the analytics reports, and empty it before the part that matters. AdMedian,
 * AdMedianHelper and the service switches are reached as shared instances, while the engine is new
 * for each test.
 */
#include <gtest/gtest.h>

#include "NoTutorials.h"
#include "Reports.h"
#include "foundation/components/ServiceManager.h"
#include "foundation/components/TarvoBehaviour.h"
#include "foundation/events/EconomyEvents.h"
#include "foundation/saving/PrefsUtils.h"
#include "platform/app/Engine.h"
#include "platform/services/Device.h"
#include "platform/services/ServiceSwitches.h"
#include "services/adverts/AdMedianHelper.h"
#include "services/adverts/JsonDictUtils.h"
#include "services/analytics/AnalyticFactory.h"
#include "shell/config/RemoteConfigManager.h"
#include "shell/profile/AccountViewModel.h"
#include "ui/menus/IMenuService.h"

namespace gems {
namespace {

using Texts = std::vector<std::string>;

struct AdvertsTest : testing::Test {
  Engine engine{{.utcNowMs = 1'700'000'000'000}};

  void Wait(double seconds) {
    // Steps of a hundredth, with a margin for rounding errors, so Wait(0.6) is 60 frames.
    for (; seconds > 0.001; seconds -= 0.01) engine.Frame(0.01);
  }
  // Holds until it is set again, so a test that wants adverts to work afterwards has to go back to
  // None.
  static void World(AdvertTrouble trouble) { ServiceSwitches::Get().adverts = trouble; }
};

// ---------------------------------------------------------------- settings

TEST_F(AdvertsTest, SettingsFillInWhatIsMissing) {
  // An empty object is valid and leaves everything switched on with default frequencies.
  const AdSettingsResponseView empty("{}");
  EXPECT_TRUE(empty.Banner.Status && empty.Interstitial.Status && empty.RewardedVideo.Status);
  EXPECT_EQ(empty.RewardedVideo.Frequency, 10'000);
  EXPECT_TRUE(empty.IsAutoLoadEnable && empty.SyncFullScreenShowTime);
  EXPECT_TRUE(empty.AdPlaces.empty());

  AdSettingsResponseView settings(R"({
    "rewarded_video_settings": {"default_ad_unit": "video", "frequency": "2500", "status": "perhaps"},
    "autoLoad": 0,
    "ad_places": {
      "shop": {"adUnitTypeId": 2, "adunits": []},
      "pause": {"adunits": [{"adunit_id": 77, "max_display": 99999999999}, {"adunit_id": "second"}]}
    }})");
  // A number may come as text, and a status that can't be read counts as on, while autoLoad 0 is a
  // real off.
  EXPECT_EQ(settings.RewardedVideo.Frequency, 2500);
  EXPECT_TRUE(settings.RewardedVideo.Status);
  EXPECT_FALSE(settings.IsAutoLoadEnable);
  // Without units of its own, a place takes the default unit of its type, here type 2 with
  // "video".
  EXPECT_EQ(settings.GetAdPlace("shop")->AdUnitId, "video");
  EXPECT_EQ(settings.GetAdPlace("shop")->Frequency, 1000);
  // The first unit listed is the one used, and its numeric id becomes text.
  EXPECT_EQ(settings.GetAdPlace("pause")->AdUnitId, "77");
  // 99999999999 doesn't fit into 32 bits; it comes out as 1000.
  EXPECT_EQ(settings.GetAdPlace("pause")->MaxDisplay, 1000);
  EXPECT_EQ(settings.GetAdPlace("pause")->AdUnitType, AD_UNIT_TYPES::INTERSTITIAL);
  // Names of places are matched with their case.
  EXPECT_EQ(settings.GetAdPlace("Pause"), nullptr);
}

TEST_F(AdvertsTest, UnusableSettingsAreRefusedAsAWhole) {
  // Beside broken JSON these are well-formed texts of the wrong shape: a list at the top, a number
  // where a place or a unit should be, and a type 5. One bad place is enough to refuse everything.
  for (const char* text :
       {"", "[]", "{", R"({"ad_places": {"a": 1}})", R"({"ad_places": {"a": {"adunits": [1]}}})",
        R"({"ad_places": {"a": {"adUnitTypeId": 5}}})"}) {
    EXPECT_ANY_THROW(AdSettingsResponseView{text}) << text;
  }
}

TEST_F(AdvertsTest, JsonReadsWellWithALineForEachMember) {
  // The key ends in an escaped backslash, so the quote after it closes the key, while the escaped
  // quotes in the value don't. Braces, commas and colons within strings must not break the line.
  EXPECT_EQ(JsonDictUtils::ToBeautyJSON(R"({"a":[1,2],"b{\\":"x,\"y\":"})"), R"({
    "a": [
        1,
        2
    ],
    "b{\\": "x,\"y\":"
})");
  // The second bracket closes more than was opened, which must throw instead of indenting by a
  // negative depth.
  EXPECT_THROW(JsonDictUtils::ToBeautyJSON("[]]"), std::out_of_range);
}

// ---------------------------------------------------------------- requests

struct AdMedianTest : AdvertsTest {
  AdMedian& adverts = AdMedian::Instance();
  // Everything the adverts announce, in order, as "name:code " entries. Loads are all called
  // "load", shows carry their place.
  std::string heard;

  AdMedianTest() {
    adverts.OnInit.Add(adverts, [this] { heard += "ready "; });
    adverts.OnBannerLoadCompleteEvent.Add(adverts, [this](const auto& load) { Hear("banner", load.Status); });
    adverts.OnInterstitialLoadCompleteEvent.Add(adverts,
                                                [this](const auto& load) { Hear("load", load.Status); });
    adverts.OnRewardedVideoLoadCompleteEvent.Add(adverts,
                                                 [this](const auto& load) { Hear("load", load.Status); });
    adverts.OnInterstitialShowCompleteEvent.Add(adverts,
                                                [this](const auto& show) { Hear(show.Place, show.Status); });
    adverts.OnRewardedVideoShowCompleteEvent.Add(adverts,
                                                 [this](const auto& show) { Hear(show.Place, show.Status); });
  }
  void Hear(const std::string& what, StatusCode status) {
    heard += what + ":" + std::to_string(static_cast<int>(status)) + " ";
  }
  // Hands the transcript over and empties it, so each check sees only what came since the last
  // one.
  std::string Heard() { return std::exchange(heard, ""); }

  // The places are named after what is special about them.
  void Init() {
    // "strip" is a banner, "never" allows no display, "seldom" asks for a minute between two and
    // "video" is a rewarded one. Places without units fall back on their type's default, so
    // "pause", "seldom" and "never" share the unit "pause".
    adverts.Init(AdSettingsResponseView(R"({
      "banner_settings": {"frequency": 0, "default_ad_unit": "banner", "status": false},
      "interstitial_settings": {"frequency": 0, "default_ad_unit": "pause"},
      "rewarded_video_settings": {"frequency": 20000, "default_ad_unit": "video"},
      "ad_places": {
        "strip": {"adUnitTypeId": 0},
        "pause": {"frequency": 0},
        "seldom": {"frequency": 60000},
        "never": {"adunits": [{"adunit_id": "pause", "max_display": 0}]},
        "video": {"adUnitTypeId": 2, "frequency": 0}
      }})"),
                 true);
    Wait(0.1);
  }
};

TEST_F(AdMedianTest, RefusalsSayWhy) {
  // Before Init even a good place is refused.
  adverts.LoadInterstitial("pause");
  EXPECT_EQ(Heard(), "load:1003 ");
  Init();
  const struct {
    const char* place;
    const char* load;
    const char* show;
  } kCases[] = {
      {"unknown", "load:1004 ", "unknown:1004 "},
      {"never", "load:1011 ", "never:1011 "},
      {"strip", "load:1006 ", "strip:1006 "},
      {"video", "load:1015 ", "video:1007 "},
      {"seldom", "", "seldom:1008 "},
      {"pause", "", "pause:1013 "},
  };
  EXPECT_EQ(Heard(), "ready ");
  // No frame passes in this loop, so refusals are announced within the call. The empty loads of
  // "seldom" and "pause" were accepted and are still on their way, which is why showing "pause"
  // fails at this point.
  for (const auto& [place, load, show] : kCases) {
    adverts.LoadInterstitial(place);
    EXPECT_EQ(Heard(), load) << place;
    adverts.ShowInterstitial(place);
    EXPECT_EQ(Heard(), show) << place;
  }
  Wait(0.6);
  EXPECT_EQ(Heard(), "load:0 ") << "of two requests at the same time one counts";
  adverts.LoadInterstitial("pause");
  // No wait in between: a unit that is loaded reports success at once instead of being requested
  // again.
  EXPECT_EQ(Heard(), "load:0 ") << "it is there already";
}

TEST_F(AdMedianTest, EachVideoEndsOnce) {
  Init();
  // Covers the 20 s that the settings ask for between rewarded videos.
  Wait(20);
  Heard();
  const struct {
    AdvertTrouble trouble;
    const char* ending;
    bool isLoaded;
  } kCases[] = {
      {AdvertTrouble::Close, "video:1014 ", false},
      {AdvertTrouble::Fail, "video:-4205 ", false},
      {AdvertTrouble::None, "video:0 ", false},
  };
  for (const auto& [trouble, ending, isLoaded] : kCases) {
    World(trouble);
    adverts.LoadRewardedVideo("video");
    EXPECT_TRUE(adverts.IsLoadInProgress("video"));
    Wait(0.6);
    EXPECT_EQ(Heard(), "load:0 ");
    adverts.ShowRewardedVideo("video");
    Wait(5);
    // Closed early, failed or watched to the end, a video gives one announcement, though 5 s leave
    // room for more.
    EXPECT_EQ(Heard(), ending);
    EXPECT_FALSE(adverts.IsAnyFullScreenAdOn);
    // A shown video is used up whatever its ending, so each pass has to load a new one.
    EXPECT_FALSE(adverts.IsLoaded("video"));
  }
  // Interstitials wait with the videos.
  EXPECT_EQ(adverts.CanShowAd("video", true), StatusCode::AdUnitFrequencyNotReady);
  EXPECT_EQ(adverts.CanShowAd("video", false), StatusCode::Success);
}

TEST_F(AdMedianTest, OneAdvertAtATimeCoversTheScreen) {
  Init();
  Wait(20);
  adverts.LoadInterstitial("pause");
  adverts.LoadRewardedVideo("video");
  Wait(0.6);
  adverts.ShowInterstitial("pause");
  Wait(0.1);
  EXPECT_TRUE(adverts.IsAnyFullScreenAdOn);
  // Forgets the two loads, leaving only what the shows announce.
  Heard();
  adverts.ShowRewardedVideo("video");
  // The refusal comes at once and doesn't disturb the interstitial, which still ends properly
  // below.
  EXPECT_EQ(Heard(), "video:1002 ");
  Wait(5);
  EXPECT_EQ(Heard(), "pause:0 ");
}

TEST_F(AdMedianTest, AFailedStartIsTriedAgainAndAgain) {
  std::vector<int> tries;
  AdvertSdk::Get().onInitialized.Add(
      adverts, [&](bool) { tries.push_back(static_cast<int>(engine.clock.ExactRealtime())); });
  World(AdvertTrouble::NoStart);
  Init();
  Wait(182);
  // The pauses grow from 10 to 20, 30 and 60 s and then stay at 60.
  EXPECT_EQ(tries, (std::vector<int>{0, 10, 30, 60, 120, 180}));
  // The failures themselves are not announced; OnInit is heard only after a start that worked.
  EXPECT_EQ(Heard(), "");
  World(AdvertTrouble::None);
  // The next try is due at 240 s and the clock passes 242, so this wait contains it.
  Wait(60);
  EXPECT_EQ(Heard(), "ready ");
}

// ---------------------------------------------------------------- when the game shows them

struct AdMedianHelperTest : AdvertsTest {
  struct Screens : IMenuService {
    // The one answer here that tests change; the other methods do nothing, since the policy is
    // only to learn which screen is open.
    MenuType current = MenuType::Main;

    MenuType CurrentMenu() const override { return current; }
    Task<> InitializeAsync() override { return {}; }
    bool IsNavigating() const override { return false; }
    void NavigateMenu(MenuType, MenuParam, bool) override {}
    void ReturnToPreviousMenu() override {}
    void CloseAllMenus(std::optional<MenuType>, const std::vector<MenuType>&) override {}
    void CloseMenu(BaseMenu&) override {}
    BaseMenu* GetMenu(MenuType) const override { return nullptr; }
  };

  AppContext context;
  Owned<AccountViewModel> account = Owned<AccountViewModel>::Make();
  Screens screens;
  AdMedianHelper& policy = AdMedianHelper::Instance();

  AdMedianHelperTest() {
    context.account = account.get();
    account->InitializeAccount();
    account->InitializeInventory();
    ServiceManager::Register<IMenuService>(screens);
    // The usual settings. A test that needs others replaces them before Start, which is when they
    // are fetched.
    Remote("ads_config", Config(30'000));
  }
  static void Remote(const char* key, Json value) {
    ServiceSwitches::Get().remoteValues[key] = std::move(value);
  }
  // The place itself has frequency 0, so the spacing of interstitials comes from the general value
  // given here, in milliseconds.
  static std::string Config(int interstitialFrequency) {
    return R"({"banner_settings": {"frequency": 0, "default_ad_unit": "banner"},
               "interstitial_settings": {"default_ad_unit": "pause", "frequency": )" +
           std::to_string(interstitialFrequency) + R"(},
               "ad_places": {"main_lobby_banner": {"adUnitTypeId": 0, "frequency": 0},
                             "main_lobby_interstitial": {"frequency": 0}}})";
  }
  // The remote config must have arrived before the policy loads its settings from it. The reports
  // of that phase are thrown away, so what a test takes next begins with the adverts.
  void Start() {
    AnalyticFactory::Instance().Touch();
    RemoteConfigManager::InitializeAsync().Forget();
    Wait(2);
    TakeReports();
    policy.Enable();
    policy.LoadAdSettingsAsync();
    Wait(1);
  }
  static void BuyAdvertsAway() { Raise(GemPurchasedEvent{.Items = {{ProductType::RemoveAds, 1}}}); }
  bool InterstitialShows() {
    const auto* showing = AdvertSdk::Get().showing();
    // Rewarded videos use the same slot on the screen and must not count.
    return showing && !showing->rewards;
  }
};

TEST_F(AdMedianHelperTest, InterstitialsComeByThemselvesOnTheHomeScreen) {
  Remote("is_auto_ad_enabled", true);
  Start();
  EXPECT_EQ(TakeReports(), (Texts{"ad_median_initialize valid", "ad_median_initialize success"}));
  // With the second spent in Start this makes 30 s, the set frequency: not yet there, but 2 s
  // later it is.
  Wait(29);
  EXPECT_FALSE(InterstitialShows());
  Wait(2);
  EXPECT_TRUE(InterstitialShows());
  Wait(4);
  EXPECT_EQ(TakeReports(),
            (Texts{"show_interstitial main_lobby_interstitial", "interstitial_show_complete success"}));

  screens.current = MenuType::Store;
  // Twice the frequency, and still nothing on a screen other than home.
  Wait(60);
  EXPECT_EQ(TakeReports(), Texts{});
  screens.current = MenuType::Main;
  // Back at home the next one is already due, so asking for it works without waiting.
  EXPECT_TRUE(policy.TryToShowInterstitial("main_lobby_interstitial"));
  Wait(5);
  BuyAdvertsAway();
  // Clears the show just asked for, so that the following minute counts only what comes after the
  // purchase.
  TakeReports();
  Wait(60);
  EXPECT_EQ(TakeReports(), Texts{});
}

TEST_F(AdMedianHelperTest, ThenTheyWaitForTheEndOfALesson) {
  struct Lesson : BaseTutorial {
    // The method has the name of its return type, so within the class the type has to be written
    // with its namespace.
    gems::TutorialType TutorialType() const override { return {}; }
  };
  struct Lessons : NoTutorials {
    Ref<Lesson> current;
    BaseTutorial* CurrentTutorial() const override { return current.get(); }
  };
  auto& lessons = engine.scene.root().Add<Lessons>();
  lessons.current = lessons.node().Add<Lesson>();
  Remote("is_auto_ad_enabled", true);
  Start();
  TakeReports();
  // More than three times the frequency passes, and the lesson alone holds the advert back.
  Wait(100);
  EXPECT_EQ(TakeReports(), Texts{});
  lessons.current = nullptr;
  Wait(31);
  EXPECT_EQ(TakeReports(),
            (Texts{"show_interstitial main_lobby_interstitial", "interstitial_show_complete success"}));
}

TEST_F(AdMedianHelperTest, OtherwiseTheyWaitForTheEndOfARound) {
  Start();
  // Longer than the 30 s frequency, so from here on only the rounds decide.
  Wait(40);
  const auto comes = [&] {
    policy.TryToShowInterstitial("main_lobby_interstitial");
    Wait(1);
    return InterstitialShows();
  };
  // Being at home isn't enough as long as no round has been played.
  EXPECT_FALSE(comes());
  Raise(GameStateChangedEvent{.IsRunning = true});
  EXPECT_FALSE(comes());
  Raise(GameStateChangedEvent{.IsRunning = false});
  World(AdvertTrouble::NoFill);
  TakeReports();
  EXPECT_FALSE(comes());
  // The round is over and the request went out, but there was no advert to fill it.
  EXPECT_EQ(TakeReports(), Texts{"interstitial_show_complete nofill"});
  World(AdvertTrouble::None);
  // No further round was needed: an attempt without an advert doesn't use up the chance.
  EXPECT_TRUE(comes());
}

TEST_F(AdMedianHelperTest, TheBannerStaysUntilAdvertsAreBoughtAway) {
  Start();
  EXPECT_TRUE(AdvertSdk::Get().banners.IsVisible());
  BuyAdvertsAway();
  // Checked without a frame in between, so the purchase itself has to hide the banner.
  EXPECT_FALSE(AdvertSdk::Get().banners.IsVisible());
}

TEST_F(AdMedianHelperTest, BadSettingsFromAfarLeaveTheGoodOnes) {
  const std::string good = Config(5000);
  // Stands for settings kept from an earlier session; the broken text from remote must not replace
  // them.
  PrefsUtils::SetValue("ad_settings", good);
  Remote("ads_config", "{");
  Start();
  EXPECT_EQ(PrefsUtils::GetValue("ad_settings", std::string()), good);
  // Bad settings don't start the adverts by themselves, although good ones are stored.
  EXPECT_FALSE(AdMedian::Instance().IsInit());
  // A player who wants a video doesn't wait for better ones.
  policy.Init();
  Wait(0.1);
  EXPECT_TRUE(AdMedian::Instance().IsInit());
}

TEST_F(AdMedianHelperTest, PhonesWithLittleMemoryHaveTheirOwnSettings) {
  Remote("ads_low_device_model", Json::Object{{"max_ram_mb", 2048}});
  Remote("ads_config_low_devices", Config(7000));
  // Exactly the limit, which still counts as little memory. The usual settings are there too, with
  // 30,000, so finding the 7000 shows which ones were chosen.
  Device::Get().memoryMB = 2048;
  Start();
  EXPECT_EQ(PrefsUtils::GetValue("ad_settings", std::string()), Config(7000));
}

TEST_F(AdMedianHelperTest, ARefusedVideoIsAnnouncedToo) {
  struct Ear : Object {
    std::string heard;
    void Hear(const RewardedVideoCompleteEvent& event) {
      heard = event.Args.Place + (event.Args.IsSuccess() ? " yes" : " no");
    }
  };
  auto ear = Owned<Ear>::Make();
  Observer::Get<RewardedVideoCompleteEvent>().Subscribe(*ear, &Ear::Hear);
  Start();
  TakeReports();
  // "shield" is not among the configured places, so no video starts. Whoever waits for its end is
  // told at once that it failed, and the refusal is reported as well.
  AdMedian::Instance().ShowRewardedVideo("shield");
  EXPECT_EQ(ear->heard, "shield no");
  EXPECT_EQ(TakeReports(), Texts{"rewarded_video_show_complete shield placenotexist"});
}

}  // namespace
}  // namespace gems
