#include "app/PlayedApp.h"
#include "foundation/events/EconomyEvents.h"
#include "frame/lobby/Experience.h"
#include "shell/config/GameConfigs.h"
#include "ui/menus/MenuManager.h"

namespace gems {
namespace {

struct LobbyTest : PlayedApp {
  void SetUp() override {
    PlayedApp::SetUp();
    Open("limbo");
  }
  static AccountViewModel& Player() { return *AppContext::Get().account; }
  static void Set(const char* key, Json value) { Raise(PlayerDataUpdateRequestEvent{key, std::move(value)}); }
  // None of them has been shown, and all may come at once.
  static void OfferInTurn(std::initializer_list<AutoLBReason> reasons) {
    auto& popups = GameConfigs::Instance()->AutoLB;
    popups.clear();
    for (const AutoLBReason reason : reasons) popups.push_back({.Reason = reason, .Type = AutoLBReadyType::PlayCount});
  }
};

TEST_F(LobbyTest, ExperienceBeyondALevelCountsForTheNext) {
  const int required = Experience::RequiredForLevelUp();
  Set(PlayerDataKeys::Experience, required - 10);
  Experience::Progress(30);
  EXPECT_EQ(Player().Level(), 2);
  EXPECT_EQ(Player().PendingLevelUpCount(), 1);
  EXPECT_EQ(Player().Experience(), 20);

  Set(PlayerDataKeys::Level, 1'000);  // beyond the last one
  Experience::Progress(1'000'000);
  EXPECT_EQ(Player().Level(), 1'000);
}

TEST_F(LobbyTest, FreeGemsComeOnceForEachVideoThatWasWatched) {
  const int64_t reward = GameConfigs::Instance()->MainMenuRewardedVideoReward;
  ASSERT_GT(reward, 0);
  seat.Wait(10);
  for (int videos = 1; videos <= 2; ++videos) {
    seat.Tap("art/pack-1");
    seat.Wait(8);
    EXPECT_EQ(Gems(), 1000 + videos * reward);
  }
}

TEST_F(LobbyTest, OffersTakeTurnsAndThoseWithoutReasonAreSkipped) {
  OfferInTurn({AutoLBReason::RemoveAds, AutoLBReason::MoreApps, AutoLBReason::LevelUp, AutoLBReason::LuckyChest,
               AutoLBReason::Leaderboard});
  const auto next = [&] {
    seat.Wait(2);
    const MenuType shown = MenuManager::Service().CurrentMenu();
    MenuManager::ReturnPreviousMenu();
    return shown;
  };
  Raise(NotificationPermissionResponseEvent{});
  EXPECT_EQ(next(), MenuType::RemoveAds);
  EXPECT_EQ(next(), MenuType::MoreApps);
  EXPECT_EQ(next(), MenuType::LuckyChest);
  EXPECT_EQ(next(), MenuType::Leaderboard);
  Raise(GemPurchasedEvent{.Items = {{ProductType::RemoveAds, 1}}});
  EXPECT_EQ(next(), MenuType::MoreApps);
}

// The free turn, a bought one, and one that was bought before the app was killed.
TEST_F(LobbyTest, WheelsPayOnceForEachTurn) {
  seat.Wait(10);
  const auto turn = [&] {
    seat.Until("SPIN", 5);
    seat.Wait(1);
    seat.Tap("SPIN");
    seat.Wait(8);
  };
  seat.Tap("art/i-wheel");
  turn();
  seat.Tap("Collect");
  seat.Wait(2);
  const int64_t afterFree = Gems();
  EXPECT_GT(afterFree, 1000);
  EXPECT_GT(Player().FortuneWheelRemainingTimeMs(), 0);

  seat.Tap("SPIN");
  seat.Until("Buy", 5);
  seat.Tap("Buy");
  seat.Wait(2);
  EXPECT_TRUE(Player().HasSpecialWheel());
  Kill();
  Open("limbo", 1'767'225'660'000);  // a minute later
  EXPECT_EQ(Gems(), afterFree);
  seat.Wait(10);
  seat.Tap("art/i-wheel");
  turn();
  seat.Tap("Collect");
  seat.Wait(2);
  EXPECT_GE(Gems(), afterFree + 2000);
  EXPECT_FALSE(Player().HasSpecialWheel());
}

// The claim counts from the touch on, so the gems must, too.
TEST_F(LobbyTest, DailyRewardIsPaidOnceWhenTheAppIsKilled) {
  MenuManager::Navigate(MenuType::DailyReward);
  seat.Wait(3);
  seat.Tap("Day 1");
  Kill();
  for (int start = 0; start < 2; ++start) {
    Open("limbo");
    EXPECT_EQ(Gems(), 1100) << "start " << start;
    EXPECT_EQ(Player().DailyRewardUsage().LastClaimedDayIndex, 0);
    Kill();
  }
}

// A free step and a bought one, each cut off right after it was claimed.
TEST_F(LobbyTest, ChainStepsArePaidOnceWhenTheAppIsKilled) {
  int64_t expected = 1000;
  for (const int step : {0, 4}) {
    Set(PlayerDataKeys::EndlessChainUsage, ToJson(EndlessChainUsage{.LastClaimedStepIndex = step - 1}));
    seat.Wait(10);
    seat.Tap("art/i-gift");
    seat.Wait(3);
    const bool isBought = step == 4;
    seat.Tap(isBought ? "€1.99#1" : "FREE#1");
    if (isBought) {
      seat.Until("Buy", 5);
      seat.Tap("Buy");
      seat.Wait(1);
    }
    Kill();
    expected += isBought ? 5000 : 50;
    for (int start = 0; start < 2; ++start) {
      Open("limbo");
      seat.Wait(10);
      EXPECT_EQ(Gems(), expected) << "step " << step << ", start " << start;
      EXPECT_EQ(Player().EndlessChainUsage().LastClaimedStepIndex, step);
      if (start == 0) Kill();
    }
  }
}

}  // namespace
}  // namespace gems
