/*
 * Starts the app in good and bad conditions and checks what is kept between starts. All tests
 * share the pattern of opening, changing something, killing and opening again on the same data
 * folder, with the gem balance or a configured value as the witness. Files and service switches
 * have to be set before the frames that read them, which is why some tests build the app
 * themselves instead of calling Open.
 */
#include "app/PlayedApp.h"
#include "foundation/events/EconomyEvents.h"
#include "platform/services/PurchaseService.h"
#include "shell/config/GameConfigs.h"

namespace gems {
namespace {

using StartTest = PlayedApp;

TEST_F(StartTest, WelcomeGemsComeOnceAndStay) {
  Open("limbo");
  EXPECT_EQ(Gems(), 1000);
  Raise(GemSpentEvent{.Items = {{ProductType::Gem, 300}}, .Place = EconomyPlace::Play});
  seat.Wait(0.1);
  Kill();
  Open("limbo");
  // A second welcome would show here as more than 700, a lost expense as 1000.
  EXPECT_EQ(Gems(), 700);
}

TEST_F(StartTest, NoServiceAnswersAndTheGameOpens) {
  app = std::make_unique<App>(TarvoApp::Limbo, Engine::Options{.dataFolder = folder});
  // Set after the app is built, but before Until runs its frames.
  auto& world = ServiceSwitches::Get();
  world.offline = true;
  world.cloudWorks = world.gamesSignInWorks = false;
  world.config = ConfigTrouble::NoFetch;
  seat.Until("Play", 10);
  EXPECT_EQ(Gems(), 1000);
}

// A start that ended before the home screen may have ended because of them.
TEST_F(StartTest, StoredValuesGetOneTrial) {
  // 77 serves as a mark: when the reward has this value, the stored configuration is in force.
  std::ofstream(folder + "/remote.json") << R"({"main_menu_rewarded_video_reward": 77})";
  const auto reward = [] { return GameConfigs::Instance()->MainMenuRewardedVideoReward; };
  Open("limbo");
  seat.Wait(5);
  EXPECT_EQ(reward(), 77) << "nothing was fetched";
  Kill();

  app = std::make_unique<App>(TarvoApp::Limbo, Engine::Options{.dataFolder = folder});
  // Goes on just until the values are marked as being on trial, at most 1.2 seconds, so that the
  // kill ends the start during the trial.
  for (int frame = 0; frame < 60 && !app->engine.store->Has("remote_config_on_trial"); ++frame)
    seat.Wait(0.02);
  Kill();

  // The starts build on each other, as each finds what those before it have stored. Their order is
  // part of the test.
  const struct {
    const char *start, *world;
    bool areInForce;
    double seconds = 5;
  } starts[] = {
      {"without a connection", "offline on", false},
      {"new ones are refused", "config nofetch", false},
      {"fetches new ones", "config ok", true},
      {"has these", "config nofetch", true},
      {"still has them", "config nofetch", true},
      {"finds them too late", "config late", false},
      {"ends before they come", "config late", false, 0.2},
      {"has them again", "config nofetch", true},
  };
  for (const auto& [start, world, areInForce, seconds] : starts) {
    app = std::make_unique<App>(TarvoApp::Limbo, Engine::Options{.dataFolder = folder});
    ServiceSwitches::Get().Set(world);
    seat.Until("Play", 10);
    seat.Wait(seconds);
    EXPECT_EQ(reward() == 77, areInForce) << start;
    Kill();
  }
}

TEST_F(StartTest, NoSingleValueKeepsTheHomeScreenAway) {
  // Values of the wrong type, and two automatic popups whose settings can't be used ahead of one
  // that can.
  std::ofstream(folder + "/remote.json")
      << R"({"is_auto_ad_enabled": "", "starting_chip": [], "tutorials": "x",
      "recommended_version": "none", "character_selection": {}, "auto_lb": [
      {"reason": "RecommendedVersion", "type": 7}, {"reason": "CharacterSelection", "type": "PlayCount"},
      {"reason": "FortuneWheel", "type": "PlayCount"}]})";
  // The second start has to get by with the same file and what the first one saved.
  for (int start = 0; start < 2; ++start) {
    Open("limbo");
    EXPECT_EQ(Gems(), 1000);
    if (start > 0) seat.Until("SPIN", 5);  // comes after the two that fail
    seat.Wait(5);
    Kill();
  }
}

TEST_F(StartTest, NoSingleValueKeepsTheRocketOnTheGround) {
  std::ofstream(folder + "/remote.json")
      << R"({"rocket_flight_type": "", "vontra_background": [], "auto_lb": [],
      "tutorials": {"tutorials_data": []}})";
  Open("flight");
  seat.Tap("Play");
  seat.Wait(1);
  // The stake of 10 was taken, so the round has begun in spite of the values.
  EXPECT_EQ(Gems(), 990);
}

// Paid with real money: neither lost nor credited twice, whenever the app is killed.
TEST_F(StartTest, PurchaseSurvivesAKill) {
  Open("limbo");
  seat.Wait(10);  // the catalogue comes after the home screen
  auto& store = PurchaseService::Get();
  ASSERT_TRUE(store.IsLoaded());
  const InAppProduct* gems = nullptr;
  // Looks for a product that holds gems and nothing else, so that its credit can be read from the
  // balance. If there are several, the last one is taken.
  for (const InAppProduct& product : GameConfigs::Instance()->ProductList.Products) {
    if (product.Items.size() == 1 && product.Items[0].ProductType == ProductType::Gem) gems = &product;
  }
  ASSERT_TRUE(gems);
  const int64_t bought = gems->Items[0].Value;

  store.Buy(gems->ProductId);
  seat.Until("Buy", 5);
  seat.Tap("Buy");
  const int64_t expected = 1000 + bought;
  // Steps frame by frame and stops in the very one that brings the gems. A longer wait would give
  // the app time to save, and the kill would no longer hit the critical moment.
  for (int frame = 0; frame < 300 && Gems() != expected; ++frame) app->engine.Frame(1.0 / 60);
  EXPECT_EQ(Gems(), expected);
  // The ten seconds let the catalogue load again, so a purchase that is delivered once more would
  // show up as a second credit.
  const auto open = [&] {
    Open("limbo");
    seat.Wait(10);
  };
  EXPECT_EQ(GemsAfterKills(open), expected) << "killed in the frame of the credit";
}

TEST_F(StartTest, TheStoreMayBeLeftWhileItShowsWhatWasBought) {
  Open("limbo");
  seat.Tap("art/i-plus#1");
  seat.Wait(3);
  seat.Tap("1.99 EUR");
  seat.Wait(0.5);
  seat.Tap("Buy#6");
  seat.Wait(0.5);
  // Makes sure that the store is left during the display and not after it.
  EXPECT_TRUE(seat.Sees("BoughtPack"));
  seat.Tap("art/i-back");
  seat.Wait(3);
  // The welcome gems and the pack's 5000, though the display was cut short.
  EXPECT_EQ(Gems(), 6000);
}

}  // namespace
}  // namespace gems
