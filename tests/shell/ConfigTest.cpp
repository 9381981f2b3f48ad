/*
 * Follows the configuration from the files in the resources folder to a running app. The first
 * tests read those files or hand-made values directly, without an engine, and look at how keys
 * turn into typed records. The later ones build an Engine, put values on the remote side, start
 * InitializeAsync and Load together, and then run frames with Wait so that both can get on. What
 * the app sees is the remote values over the built-in ones, with the caller's fallback last. The
 * services and GameConfigs are reached through their instances, and error lines of the log gather
 * in the fixture.
 */
#include <gtest/gtest.h>

#include <future>
#include <set>
#include <thread>

#include "foundation/events/AppEvents.h"
#include "foundation/saving/PrefsUtils.h"
#include "platform/app/Engine.h"
#include "platform/base/Log.h"
#include "platform/services/PurchaseService.h"
#include "platform/services/RemoteConfigService.h"
#include "platform/services/ServiceSwitches.h"
#include "shell/config/GameConfigs.h"
#include "shell/config/RemoteConfigManager.h"

namespace gems {
namespace {

// Turns a type into a plain function pointer, so that one map can hold types as different as int
// and WheelModel. The result is dropped, since a caller only wants to know whether the conversion
// throws.
template <typename T>
void ReadAs(const Json& value) {
  // The second argument carries the type to convert to; its value doesn't matter here.
  RemoteConfigValues::Convert(value, T());
}

// The keys that the shell reads. A game's own record is read by that game's tests.
const std::map<std::string, void (*)(const Json&), std::less<>> kTypes = {
    {"ads_config", ReadAs<Json>},
    {"auto_lb", ReadAs<std::vector<AutoPopupUserData>>},
    {"board_features_reset_interval", ReadAs<int64_t>},
    {"bonus_model_v2", ReadAs<BonusModel>},
    {"character", ReadAs<int>},
    {"control_group_design", ReadAs<int>},
    {"daily_reward_model", ReadAs<DailyRewardModel>},
    {"download_app_url", ReadAs<std::string>},
    {"endless_chain_model", ReadAs<EndlessChainModel>},
    {"fortune_wheel", ReadAs<WheelModel>},
    {"free_balls_model", ReadAs<FreeBallsModel>},
    {"freeze_model", ReadAs<TimedFeatureModel>},
    {"golden_goal_model", ReadAs<TimedFeatureModel>},
    {"hyper_drive_model", ReadAs<HyperDriveModel>},
    {"iap_products", ReadAs<InAppProductList>},
    {"insuffient_balance", ReadAs<InsufficientBalanceConfigModel>},
    {"is_auto_ad_enabled", ReadAs<bool>},
    {"jackpot_model", ReadAs<JackpotModel>},
    {"level_models", ReadAs<std::vector<UserLevelModel>>},
    {"lucky_chest_model", ReadAs<LuckyChestModel>},
    {"main_menu_rewarded_video_reward", ReadAs<int>},
    {"more_apps_model", ReadAs<MoreAppsModel>},
    {"multi_select_model", ReadAs<AutoPopupPlayCountFeatureModel>},
    {"multiply_gate_model", ReadAs<MultiplyGateModel>},
    {"pelmar_experience", ReadAs<int>},
    {"privacy_policy", ReadAs<std::string>},
    {"rate_us", ReadAs<std::string>},
    {"rating", ReadAs<RatingDataModel>},
    {"remove_cup_model", ReadAs<AutoPopupPlayCountFeatureModel>},
    {"rewarded_play_model", ReadAs<RewardedPlayModel>},
    {"shield_model", ReadAs<ShieldModel>},
    {"special_wheel", ReadAs<WheelModel>},
    {"starting_chip", ReadAs<int64_t>},
    {"streak_bar_model", ReadAs<StreakBarModel>},
    {"terms_of_use", ReadAs<std::string>},
    {"tutorials", ReadAs<TutorialsConfig>},
};

struct BuiltInConfiguration : testing::Test {
  const Resources resources{{"resources"}};

  template <typename T>
  T Read(std::string_view key) const {
    // The name goes in without an extension, unlike the paths that List returns, from which the
    // next test has to cut it.
    return FromJson<T>(resources.Read("config/" + std::string(key)));
  }
};

TEST_F(BuiltInConfiguration, EveryFileReadsAsItsRecord) {
  for (const std::string& path : resources.List("config")) {
    // The key is what stands between the last slash and the last dot. In "config/rating.json"
    // these are at 6 and 13, so 13 - 6 - 1 = 6 characters from position 7 give "rating". A file in
    // a deeper folder gets the same key as the shared one and is held to the same type.
    const std::string key = path.substr(path.rfind('/') + 1, path.rfind('.') - path.rfind('/') - 1);
    const auto type = kTypes.find(key);
    const Json value = Json::Parse(resources.Read(path));
    // A key that isn't in the table asks for no more than that Parse gets through its file, so a
    // new key of the shell needs an entry above before its type is tested.
    EXPECT_NO_THROW(if (type != kTypes.end()) type->second(value)) << path;
  }
}

// What the player would lose: a wheel that can't show its chances, a chest that fails in debt, a purchase
// that nobody can make.
TEST_F(BuiltInConfiguration, FitsTogether) {
  for (const char* key : {"fortune_wheel", "special_wheel"}) {
    const auto wheel = Read<WheelModel>(key);
    // Two slices with the same reward would fall together in the set and leave it smaller than the
    // list of slices. Each reward value must therefore stand on one slice only.
    std::set<int64_t> rewards;
    for (const auto& slice : wheel.Items) rewards.insert(slice.Reward.Value);
    EXPECT_EQ(rewards.size(), wheel.Items.size()) << key;
    EXPECT_NO_THROW(wheel.Run()) << key;
  }

  // A balance can fall below zero when more is spent than is owned, so the segments of each of
  // these features have to reach down that far, or the lookup finds none.
  constexpr int64_t kInDebt = -1'000'000;
  const auto chain = Read<EndlessChainModel>("endless_chain_model");
  EXPECT_TRUE(FindSegmentForBalance(Read<DailyRewardModel>("daily_reward_model").Segments, kInDebt));
  EXPECT_TRUE(FindSegmentForBalance(Read<LuckyChestModel>("lucky_chest_model").Segments, kInDebt));
  EXPECT_TRUE(FindSegmentForBalance(Read<RewardedPlayModel>("rewarded_play_model").Segments, kInDebt));
  EXPECT_TRUE(FindSegmentForBalance(chain.Segments, kInDebt));

  const auto products = Read<InAppProductList>("iap_products");
  EXPECT_FALSE(products.GetProductsByPlace(ProductPlaces::special_wheel).empty());
  for (const auto& segment : chain.Segments) {
    for (const auto& step : segment.Steps) {
      // Only steps that are paid for need a product; the product id of the others isn't looked at.
      if (step.ClaimType == ClaimType::Purchase) EXPECT_TRUE(products.GetProductById(step.ProductId));
    }
  }
}

TEST_F(BuiltInConfiguration, AnEditionsOwnFilesLieOverTheSharedOnes) {
  // Just the built-in layer is filled, so nothing remote can hide which file an answer came from.
  const auto valuesOf = [this](std::string_view edition) {
    return RemoteConfigValues{.builtIn = std::make_shared<RemoteConfigValues::Map>(
                                  RemoteConfigValues::ReadBuiltIn(resources, edition))};
  };
  const RemoteConfigValues brennel = valuesOf("brennel");
  // The same key has to answer differently for two editions. With the shared file alone, both
  // would give the same.
  EXPECT_FALSE(valuesOf("limbo").Get("freeze_model", TimedFeatureModel()).Enabled);
  EXPECT_TRUE(brennel.Get("freeze_model", TimedFeatureModel()).Enabled);
  EXPECT_EQ(brennel.Get("starting_chip", 0), 1000);

  const Json chips = valuesOf("plinko").Get("plinko_model_v3", Json()),
             eggs = valuesOf("ovrin").Get("plinko_model_v3", Json());
  EXPECT_EQ(chips.Find("shape")->AsInteger(), 0);
  EXPECT_EQ(eggs.Find("shape")->AsInteger(), 1);
  // The two editions differ in the shape but must play on the same boards. Comparing the text
  // covers the whole nested value at once, so a change to the boards of one has to be made in the
  // other too.
  EXPECT_EQ(eggs.Find("boards")->Text(), chips.Find("boards")->Text());
}

TEST(RemoteConfigValues, KeysReadAsTheTypeThatIsAskedFor) {
  RemoteConfigValues values;
  values.builtIn =
      std::make_shared<RemoteConfigValues::Map>(RemoteConfigValues::Map{{"2.5", 2.5},
                                                                        {"3.5", 3.5},
                                                                        {"12", "12"},
                                                                        {"yes", " TRUE "},
                                                                        {"word", "word"},
                                                                        {"large", 1ll << 40},
                                                                        {"none", Json()},
                                                                        {"list", Json::Parse("[1, 2]")},
                                                                        {"list text", "[1, 2]"},
                                                                        {"empty", ""}});
  // Halves go to the even neighbour: 2.5 becomes 2 and 3.5 becomes 4. Cutting off would give 3 for
  // the second, and rounding halves up would give 3 for the first.
  EXPECT_EQ(values.Get("2.5", 0), 2);
  EXPECT_EQ(values.Get("3.5", 0), 4);
  EXPECT_EQ(values.Get("12", 0), 12);
  EXPECT_EQ(values.Get("12", 0.0), 12.0);
  // Neither the spaces around the word nor its capitals count.
  EXPECT_TRUE(values.Get("yes", false));
  // A null counts as no value, so the fallback is returned.
  EXPECT_EQ(values.Get("none", 7), 7);
  EXPECT_EQ(values.Get("2.5", std::string()), "2.5");
  // A list that is asked for as text is written anew, without the space that the source had after
  // the comma.
  EXPECT_EQ(values.Get("list", std::string()), "[1,2]");
  EXPECT_EQ(values.Get("list", std::vector<int>()), std::vector({1, 2}));
  // Text that holds JSON is parsed when a structured type is asked for, so a list may arrive in
  // either form.
  EXPECT_EQ(values.Get("list text", std::vector<int>()), std::vector({1, 2}));
  EXPECT_EQ(values.Get("empty", std::vector({3})), std::vector({3}));
  // A value that is there but can't be read throws instead of giving the fallback, so callers can
  // tell a bad value from an absent one.
  EXPECT_THROW(values.Get("word", 0), std::exception);
  // 1 << 40 is 1,099,511,627,776, far beyond an int. It must throw rather than wrap around to some
  // other number.
  EXPECT_THROW(values.Get("large", 0), std::exception);
  EXPECT_THROW(values.Get("word", std::vector<int>()), std::exception);
}

// The smallest record a game can have. Its default of 6 differs from the 12 and 20 that the tests
// send, so a record that was never read shows.
struct DiceRules {
  int sides = 6;
  void Visit(auto& f) { f("sides", sides); }
};

// The configuration of a running app. `remote` is what the other side has.
struct Configuration : testing::Test {
  explicit Configuration(bool steppedByHand = true) : engine({.steppedByHand = steppedByHand}) {}

  // Members are built in the order they are declared, so the engine is there before the references
  // below ask for the services, and it goes after them.
  Engine engine;
  RemoteConfigService::Values& remote = ServiceSwitches::Get().remoteValues;
  GameConfigs& configs = GameConfigs::Instance();
  std::vector<std::string> errors;

  void SetUp() override {
    SetLogListener([this](LogLevel level, std::string_view text) {
      if (level == LogLevel::Error) errors.emplace_back(text);
    });
    configs.TarvoApp = TarvoApp::Dice;
    // The one game belongs to the app set above, under the key that the remote side fills below.
    // Both have to be in place before Load.
    configs.Games = {GameKind::Of<DiceRules>("dice_rules", {TarvoApp::Dice})};
    remote["dice_rules"] = R"({"sides": 12})";
  }
  // The listener holds a pointer to this fixture, so it must be gone before the fixture is.
  void TearDown() override { SetLogListener(nullptr); }

  void Wait(double seconds) {
    // The small margin keeps the number of frames right. Ten times 0.1 adds up to slightly less
    // than 1, so without it Wait(1) would run an eleventh frame.
    for (double passed = 0; passed < seconds - 1e-9; passed += 0.1) engine.Frame(0.1);
  }
  // An earlier run has left the remote values on the phone.
  void FetchEarlier() {
    const Task<> fetch = RemoteConfigService::Get().FetchAsync(0ms);
    Wait(0.5);
    fetch.Result();
  }
  void Start() {
    // Both are started before a frame runs, so Load has to wait for the values by itself.
    RemoteConfigManager::InitializeAsync().Forget();
    const Task<> load = configs.Load();
    Wait(1);
    load.Result();
  }
};

TEST_F(Configuration, WithoutAConnectionTheAppStartsWithWhatItHas) {
  remote["starting_chip"] = 1500;
  FetchEarlier();
  // Set only after the earlier fetch, which would otherwise have left nothing on the phone.
  ServiceSwitches::Get().config = ConfigTrouble::NoFetch;
  Start();
  EXPECT_TRUE(RemoteConfigManager::Activated().Result());
  // 1500 comes from the earlier fetch; the built-in file says 1000.
  EXPECT_EQ(RemoteConfigManager::GetConfig(RemoteConfigKeys::StartingChip, 0), 1500);
  EXPECT_EQ(configs->FortuneWheel.Items.size(), 8);

  // Three attempts, after which the player is left in peace.
  Wait(16);
  // With the second that Start took, this is 17 seconds in, and the last attempt is still open. By
  // 19 seconds IsSynced completes although nothing was fetched, so whoever waits for it isn't
  // stuck. The failure leaves no error in the log.
  EXPECT_FALSE(RemoteConfigManager::IsSynced().completed());
  Wait(2);
  EXPECT_TRUE(RemoteConfigManager::IsSynced().completed());
  EXPECT_TRUE(errors.empty());
}

TEST_F(Configuration, ANewBuildWaitsForNewValues) {
  remote["character"] = 5;
  FetchEarlier();
  remote["character"] = 6;
  // As if a build with another version had fetched the values. The stored 5 must then not be used:
  // the configs load with 0, and the 6 of the new fetch is there for reads after it.
  engine.store->SetInteger("firebase_remote_config_version", 0);
  Start();
  EXPECT_FALSE(RemoteConfigManager::Activated().Result());
  EXPECT_EQ(configs->Character, 0);
  EXPECT_EQ(RemoteConfigManager::GetConfig(RemoteConfigKeys::Character, 3), 6);
  EXPECT_EQ(engine.store->GetInteger("firebase_remote_config_version"), 1);
}

TEST_F(Configuration, AServiceThatIsLateDoesNotHoldUpTheStart) {
  ServiceSwitches::Get().config = ConfigTrouble::Late;
  remote["starting_chip"] = 1500;
  RemoteConfigManager::InitializeAsync().Forget();
  const Task<> load = configs.Load();
  Wait(2.9);
  // Load gives the service about three seconds: it still waits at 2.9 and is done at 3.2, with the
  // built-in records.
  EXPECT_FALSE(load.completed());
  Wait(0.3);
  EXPECT_TRUE(load.completed());
  EXPECT_EQ(configs->FortuneWheel.Items.size(), 8);
  EXPECT_EQ(RemoteConfigManager::GetConfig(RemoteConfigKeys::StartingChip, 0), 1000);
  Wait(15);
  // The read above had settled this key at 1000. The arrival of the values has to undo that.
  EXPECT_EQ(RemoteConfigManager::GetConfig(RemoteConfigKeys::StartingChip, 0), 1500) << "from when they come";
}

struct ConfigurationOnASlowDisk : Configuration {
  // Without stepping by hand, work goes to real threads, which the test below can block.
  ConfigurationOnASlowDisk() : Configuration(false) {}
};

TEST_F(ConfigurationOnASlowDisk, TheGameWaitsForItsBuiltInRecords) {
  std::promise<void> disk;
  const std::shared_future<void> answer = disk.get_future().share();
  // Each job holds a worker until the promise is set, so that reading the built-in files can't get
  // its turn.
  for (int worker = 0; worker < 2; ++worker) engine.scheduler.RunOnWorker([answer] { answer.wait(); });
  RemoteConfigManager::InitializeAsync().Forget();
  const Task<> load = configs.Load();
  // Longer than the three seconds after which Load stops waiting for the service. For the built-in
  // records it must go on waiting.
  Wait(4);
  disk.set_value();
  // The workers run in real time, so each round sleeps a little besides running a frame. The limit
  // of 5000 rounds ends the test if the load never completes.
  for (int i = 0; i < 5000 && !load.completed(); ++i) {
    std::this_thread::sleep_for(1ms);
    Wait(0.1);
  }
  EXPECT_EQ(configs->FortuneWheel.Items.size(), 8);
}

TEST_F(Configuration, TheFirstReadSettlesAKeyUntilTheValuesChange) {
  EXPECT_EQ(RemoteConfigManager::GetConfig("unknown", 5), 5);
  // The first read stored its fallback of 5, so the 7 isn't used. A settled key also keeps its
  // type, which is why int64_t throws below.
  EXPECT_EQ(RemoteConfigManager::GetConfig("unknown", 7), 5);
  EXPECT_THROW(RemoteConfigManager::GetConfig("unknown", int64_t{7}), std::logic_error);

  // A worker's read that began before a change must not settle the old value.
  RemoteConfigManager::InitializeAsync().Forget();
  const auto early = RemoteConfigManager::GetConfigAsync("more_apps_model", false, std::string("none yet"));
  Wait(1);
  // This read began before the values came, so it answers with its own fallback; the read after it
  // must still find the built-in record.
  EXPECT_EQ(early.Result(), "none yet");
  EXPECT_EQ(RemoteConfigManager::GetConfig("more_apps_model", std::string()), R"({"items":[]})");
  // The new values cleared what was settled, and the fallback of this call counts again.
  EXPECT_EQ(RemoteConfigManager::GetConfig("unknown", 7), 7);
}

TEST_F(Configuration, ABrokenRecordCostsOnlyItself) {
  remote["fortune_wheel"] = R"({"items":)";
  remote["iap_products"] = "{}";
  remote["rating"] = "null";
  remote["pelmar_experience"] = 99;
  // Well-formed JSON, but with the largest int as a count. The record is refused as a whole: the
  // built-in one has four spawn models, this one has one.
  remote["bonus_model_v2"] =
      R"({"enabled": true, "spawn_model": [{"max_chip_count": 100, "spawn_count": 2147483647}],
      "bar_model": [{"required_collect_count": 5, "rewards": [{"value": 50}]}]})";
  FetchEarlier();
  Start();
  EXPECT_EQ(configs->FortuneWheel.Items.size(), 8);
  EXPECT_FALSE(configs->ProductList.Products.empty());
  EXPECT_EQ(configs->Rating.MinRating, 4);
  EXPECT_EQ(configs->PelmarExperience, 99);
  EXPECT_EQ(configs->BonusModel.SpawnModels.size(), 4);
  // One each for the wheel, the products, the rating and the bonus model. The sound value of 99
  // between them is taken.
  EXPECT_EQ(errors.size(), 4);
}

TEST_F(Configuration, TheReloadTellsTheGameWhenItsRulesChanged) {
  struct Listener : Object {
    // Each event adds a word, so one comparison covers how often they came and in what order.
    std::string heard;
    void OnMachine(const MachineConfigChangedEvent&) { heard += "rules "; }
    void OnSynced(const RemoteConfigSyncedEvent&) { heard += "synced "; }
  };
  const auto listener = Owned<Listener>::Make();
  Observer::Get<MachineConfigChangedEvent>().Subscribe(*listener, &Listener::OnMachine);
  Observer::Get<RemoteConfigSyncedEvent>().Subscribe(*listener, &Listener::OnSynced);

  FetchEarlier();
  Start();
  configs.ReloadFromRemote().Forget();
  Wait(1);
  EXPECT_EQ(listener->heard, "rules synced ");

  // Kept across the reload on purpose: the reload has to make a new record and leave this one
  // alive and unchanged.
  const DiceRules& rules = configs->MachineModel<DiceRules>();
  remote["dice_rules"] = R"({"sides": 20})";
  RemoteConfigManager::InitializeAsync().Forget();
  configs.ReloadFromRemote().Forget();
  Wait(1);
  EXPECT_EQ(listener->heard, "rules synced rules synced ");
  EXPECT_EQ(configs->MachineModel<DiceRules>().sides, 20);
  EXPECT_EQ(rules.sides, 12) << "A round that began with the older rules ends with them.";
  EXPECT_THROW(configs->MachineModel<std::string>(), std::logic_error);

  remote["dice_rules"] = "[";
  RemoteConfigManager::InitializeAsync().Forget();
  configs.ReloadFromRemote().Forget();
  Wait(1);
  // A broken update keeps the last good rules, neither the built-in ones nor the default of 6.
  EXPECT_EQ(configs->MachineModel<DiceRules>().sides, 20);
}

TEST_F(Configuration, PopupsRememberTheirLastShowing) {
  remote["auto_lb"] =
      R"([{"reason": 4, "type": 1, "interval": 8}, {"reason": 9, "type": 0, "lastShownTime": 3}])";
  FetchEarlier();
  PrefsUtils::SetValue("auto_lb_user", std::string(R"([{"reason": 9, "type": 1, "lastShownTime": 70}])"));
  configs.Save();
  Start();
  // The saved entry has the same reason but another type, so its 70 isn't carried over and the
  // configured 3 stays.
  EXPECT_EQ(configs->AutoLB[1].LastShown, 3) << "A number of plays is no moment.";

  configs->AutoLB[0].Showed(12);
  configs.Save();
  configs.Load().Forget();
  Wait(1);
  // The last showing comes from what was saved, the interval still from the configuration.
  EXPECT_EQ(configs->AutoLB[0].LastShown, 12);
  EXPECT_EQ(configs->AutoLB[0].Interval, 8);
}

TEST_F(Configuration, ProductsHaveThePriceOfTheAppStore) {
  Start();
  const InAppProduct& product = *configs->ProductList.GetProductById("gems_5k");
  EXPECT_EQ(product.Price(), "");
  PurchaseService::Get().LoadCatalogue();
  Wait(1);
  // The same object answers differently once the catalogue is there, so a price must not be kept
  // from an earlier call.
  EXPECT_EQ(product.Price(), "1.99 EUR");
}

}  // namespace
}  // namespace gems
