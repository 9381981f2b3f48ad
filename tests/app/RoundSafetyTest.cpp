#include <climits>
#include <fstream>

#include "TestFolder.h"
#include "app/PlayedClimb.h"
#include "foundation/events/AppEvents.h"
#include "foundation/events/EconomyEvents.h"
#include "frame/lobby/Experience.h"
#include "frame/menu/BaseMainMenu.h"
#include "frame/popups/RewardArgs.h"
#include "platform/services/PurchaseService.h"
#include "ui/menus/MenuManager.h"

namespace gems {
namespace {

std::string Contents(const std::filesystem::path& file) {
  std::ifstream in(file, std::ios::binary);
  return {std::istreambuf_iterator<char>(in), {}};
}

// A phone can die in any frame. While something is played, each state that reaches the disk is copied; then the
// app is started from every one of them.
struct RoundSafetyTest : PlayedApp {
  void SetUp() override {
    PlayedApp::SetUp();
    Open(edition);
    seat.Wait(10);  // until the adverts and the app store are there
  }

  static std::filesystem::path Moment(int number) {
    return std::filesystem::path(TestFolder("moments")) / std::to_string(number);
  }
  void KeepMoment() {
    app->engine.store->Flush();
    const std::string log = Contents(folder + "/" + edition + ".db-wal");
    if (log == _lastLog) return;
    _lastLog = log;
    std::filesystem::remove_all(Moment(_moments));
    std::filesystem::create_directories(Moment(_moments));
    std::filesystem::copy(folder, Moment(_moments++));
  }
  void ForgetMoments() {
    _moments = 0;
    _lastLog.clear();
  }

  void Watch(double seconds) {
    for (double time = 0; time < seconds; time += 1.0 / 60) {
      app->engine.Frame(1.0 / 60);
      KeepMoment();
    }
  }
  void Tap(std::string_view what) {
    KeepMoment();
    seat.Tap(what);
    KeepMoment();
  }
  // The player sees that it is his: what is on disk by now has to be enough.
  void HasEarnedIt() { _earnedAt = _moments - 1; }

  // Whenever the phone died, the player goes on with what he had before or with all that he has in the end, and
  // with the latter once he had it.
  void ExpectKept(int64_t before, int64_t after, double secondsAfterStart = 0) {
    EXPECT_EQ(Worth(), after);
    app.reset();
    bool isPaid = false;
    for (int moment = 0; moment < _moments; ++moment) {
      folder = Moment(moment);
      Open(edition);
      seat.Wait(secondsAfterStart);
      isPaid |= Worth() == after || moment >= _earnedAt;
      EXPECT_EQ(Worth(), isPaid ? after : before) << "moment " << moment << " of " << _moments;
      app.reset();
    }
    EXPECT_TRUE(isPaid);
  }
  // A level that was reached still pays later.
  static int64_t Worth() { return Gems() + 200 * AppContext::Get().account->PendingLevelUpCount(); }

  static void Offer(AutoLBReason reason) {
    GameConfigs::Instance()->AutoLB = {{.Reason = reason, .Type = AutoLBReadyType::PlayCount}};
    Raise(NotificationPermissionResponseEvent{});
  }

  std::string edition = "limbo";
  int _moments = 0, _earnedAt = INT_MAX;
  std::string _lastLog;
};

TEST_F(RoundSafetyTest, Win) {
  for (int round = 0; round < 30; ++round) {
    const int64_t before = Gems();
    ForgetMoments();
    Tap("Play");
    HasEarnedIt();
    Watch(6);
    if (!seat.Sees("Collect")) continue;
    Tap("Collect");
    Watch(1);
    return ExpectKept(before, before - 20 + 22);
  }
  FAIL() << "30 rounds without a win";
}

struct ChipSafetyTest : RoundSafetyTest {
  ChipSafetyTest() { edition = "plinko"; }
};

TEST_F(ChipSafetyTest, ChipInTheAir) {
  Tap("Play");
  HasEarnedIt();
  Watch(5);
  ASSERT_NE(Gems(), 1000);
  ExpectKept(1000, Gems());
}

struct BalloonSafetyTest : RoundSafetyTest {
  BalloonSafetyTest() { edition = "skarro"; }
};

TEST_F(BalloonSafetyTest, CollectedInTime) {
  app.reset();
  SetRemote({{"flight_model_v3", R"({"bet_amounts": [10], "models_by_risk": [{"boards": [{)" +
                                     std::string(PlayedClimb::kSteady) + "}]}]}"}});
  Open(edition);
  ForgetMoments();
  Tap("Play");
  Watch(1);
  Tap("Collect");
  HasEarnedIt();
  Watch(2.5);
  Tap("Collect");
  Watch(1);
  ExpectKept(1000, 1000 - 10 + 20);
}

struct ShotSafetyTest : RoundSafetyTest {
  ShotSafetyTest() { edition = "brennel"; }
};

TEST_F(ShotSafetyTest, BallInTheAir) {
  for (int shot = 0; shot < 10; ++shot) {
    const int64_t before = Gems();
    ForgetMoments();
    Tap("Play");
    HasEarnedIt();
    Watch(6);
    if (Gems() > before) return ExpectKept(before, Gems());
  }
  FAIL() << "10 shots without a goal";
}

struct CardSafetyTest : RoundSafetyTest {
  CardSafetyTest() { edition = "blackjack"; }
};

// The player has 11 against 17 and would lose. He doubles and gets a Ten.
TEST_F(CardSafetyTest, DoubledInTime) {
  app.reset();
  const auto stacked = [](const char* cards) {
    return R"({"mode_probabilities": [0, 0, 0, 1], "predefined_cards": [)" + std::string(cards) + "]}";
  };
  SetRemote({{"game_machine_model", R"({"segments": [{"bets": [100], "risks": [{"boards": [{"round_models":
      [{"probability": 1, "profiles": [)" +
                                        stacked("9, 6") + "," + stacked("4, 5, 9") + "]}]}]}]}]}"}});
  Open(edition);
  Tap("Play");
  seat.Until("11", 10);
  ForgetMoments();
  Watch(0.5);
  Tap("Double");
  HasEarnedIt();
  Watch(8);
  ExpectKept(900, 1200);
}

TEST_F(RoundSafetyTest, LevelUpWithAVideo) {
  Experience::Progress(Experience::RequiredForLevelUp());
  seat.Wait(6);  // experience is saved every few seconds
  Offer(AutoLBReason::LevelUp);
  Watch(3);
  Tap("x2 with a video");
  Watch(6);
  ExpectKept(1000 + 200, 1000 + 400);
}

TEST_F(RoundSafetyTest, ChestThatAVideoHasOpened) {
  Offer(AutoLBReason::LuckyChest);
  Watch(3);
  Tap("Open with a video");
  Watch(6);
  HasEarnedIt();
  Tap("Collect");
  Watch(1);
  ExpectKept(1000, 1000 + 250);
}

TEST_F(RoundSafetyTest, FreeGemsOfTheStore) {
  Tap("art/i-plus#1");
  Watch(1);
  Tap("Watch");
  Watch(6);
  HasEarnedIt();
  Tap("Collect");
  Watch(1);
  ExpectKept(1000, 1000 + GameConfigs::Instance()->ProductList.Rewarded->Item.Value);
}

TEST_F(RoundSafetyTest, Purchase) {
  PurchaseService::Get().Buy("gems_5k");
  Watch(1);
  Tap("Buy");
  HasEarnedIt();
  Watch(1);
  ExpectKept(1000, 1000 + 5000, 10);
}

TEST_F(RoundSafetyTest, QuittingPaysAnOpenRewardOnce) {
  MenuManager::Navigate(MenuType::RewardCollect, RewardArgs{.Rewards = {{ProductType::Gem, 300}}});
  seat.Wait(0.1);
  app->engine.Quit();
  app.reset();
  Open("limbo");
  EXPECT_EQ(Gems(), 1300);
}

// A round ends while the player collects something else.
TEST_F(RoundSafetyTest, TwoRewardsAtOnce) {
  MenuManager::Navigate(MenuType::RewardCollect, RewardArgs{.Rewards = {{ProductType::Gem, 300}}});
  app->engine.scene.Find<BaseMainMenu>()->FinishAndGiveReward(50, 2, true);
  for (const int64_t gems : {1300, 1350}) {
    seat.Wait(3);
    seat.Tap("Collect");
    EXPECT_EQ(Gems(), gems);
  }
}

// The player asks for a second video while the first one is loading. One of them comes, and it pays.
TEST_F(RoundSafetyTest, TwoVideosAtOnce) {
  const int64_t reward = GameConfigs::Instance()->MainMenuRewardedVideoReward;
  ServiceSwitches::Get().adverts = AdvertTrouble::NoFill;  // none is ready in advance
  seat.Tap("art/pack-1");
  seat.Wait(5);
  ServiceSwitches::Get().adverts = AdvertTrouble::None;
  seat.Tap("art/pack-1");
  seat.Tap("Risk");
  seat.Tap("Medium");
  seat.Wait(6);
  EXPECT_EQ(Gems(), 1000 + 2 * reward);
}

// The second press waits for the machine, and by then the player has nothing left.
TEST_F(RoundSafetyTest, PlayThatCannotBePaidLeavesTheGamePlayable) {
  Raise(GemSpentEvent{.Items = {{ProductType::Gem, 980}}});
  auto& home = *app->engine.scene.Find<BaseMainMenu>();
  for (int press = 0; press < 2; ++press) {
    home.OnPlayButtonClick();
    seat.Wait(0.1);
  }
  seat.Wait(10);
  EXPECT_FALSE(home.IsGameRunning());
}

// The chosen risk is gone with an update of the configuration.
TEST_F(RoundSafetyTest, FewerRisksThanBefore) {
  Raise(PlayerDataUpdateRequestEvent{.Key = PlayerDataKeys::LastUnlockedRiskIndex, .Value = 2});
  app->engine.Quit();
  app.reset();
  app = std::make_unique<App>(TarvoApp::Limbo, Engine::Options{.dataFolder = folder});
  ServiceSwitches::Get().remoteValues["limbo_model"] =
      Json::Parse(R"({"bet_amounts": [10], "multiplier_speed": 1,
      "segments": [{"models_by_risk": [{"boards": [{"target_multiplier": 3,
          "range_steps": [{"min": 1.5, "max": 3, "step": 0.5}],
          "limbo_data": [{"min_multiplier": 1, "max_multiplier": 4, "win_probability": 1}]}]}]}]})");
  seat.Until("Play", 10);
  seat.Wait(0.5);
  seat.Tap("Play");
  EXPECT_EQ(Gems(), 1000 - 10);
}

}  // namespace
}  // namespace gems
