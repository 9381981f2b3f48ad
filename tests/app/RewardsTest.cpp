/*
 * Plays the reward screens, which are the wheels, the calendar, the chain and the video offers,
 * and compares the balance before and after. Most tests share one pattern: put a record or a saved
 * state in place, show a menu, tap by label, wait out the animation, then collect or kill the app.
 * Progress and gems live in the data folder, so they carry over from one start to the next within
 * a test, and expected sums build on each other. Time is given at the start of the app, which lets
 * a test jump hours ahead or back.
 */
#include <fmt/format.h>

#include "app/PlayedApp.h"
#include "features/endless_chain/EndlessChainItem.h"
#include "features/wheels/WheelController.h"
#include "foundation/events/AdPlaces.h"
#include "foundation/events/AppEvents.h"
#include "foundation/events/EconomyEvents.h"
#include "services/adverts/AdMedian.h"
#include "shell/config/GameConfigs.h"
#include "ui/menus/BaseMenu.h"
#include "ui/menus/MenuManager.h"
#include "ui/menus/TabController.h"

namespace gems {
namespace {

struct RewardsTest : PlayedApp {
  // Both are in milliseconds. kStart is a whole number of days, so it lies at midnight UTC, and
  // adding multiples of kHour gives the hour directly.
  static constexpr int64_t kHour = 3'600'000, kStart = 1'767'225'600'000;

  void SetUp() override {
    PlayedApp::SetUp();
    Open("limbo");
  }
  // Fetched anew on each call, because a restart replaces the app; a reference kept across Kill
  // would dangle.
  static AccountViewModel& Player() { return *AppContext::Get().account; }
  static void Set(const char* key, Json value) { Raise(PlayerDataUpdateRequestEvent{key, std::move(value)}); }

  // Instead of the built-in one. Late, it comes in the middle of the game.
  void OpenWith(const std::string& key, const std::string& record,
                ConfigTrouble trouble = ConfigTrouble::None) {
    // The folder stays the same, so gems and progress survive while the clock goes back to kStart.
    // The switches are set after the app is built but before seat.Until runs the first frames.
    Kill();
    app = std::make_unique<App>(TarvoApp::Limbo, Engine::Options{.dataFolder = folder, .utcNowMs = kStart});
    ServiceSwitches::Get().config = trouble;
    ServiceSwitches::Get().remoteValues[key] = Json::Parse(record);
    seat.Until("Play", 10);
    seat.Wait(0.5);
  }
  // With seconds at 0 no time passes after the navigation, so a test can catch a menu just as it
  // is being opened.
  Node& Show(MenuType menu, double seconds = 3) {
    MenuManager::Navigate(menu);
    seat.Wait(seconds);
    return MenuManager::Service().GetMenu(menu)->node();
  }
  // The free wheel up to its result.
  void SpinFreeWheel() {
    Show(MenuType::FortuneWheel);
    seat.Tap("SPIN");
    seat.Wait(8);
  }
  static void ClaimStep(Node& chain) {
    // Calls the handler of the first step that can be claimed, without a touch. FAIL only leaves
    // this function, so the calling test goes on after it.
    for (EndlessChainItem* step : chain.GetAllInChildren<EndlessChainItem>()) {
      if (step->canvasGroup->interactable) return step->OnClaimButtonClick();
    }
    FAIL() << "There is nothing to claim";
  }
  void Buy() {
    seat.Until("Buy", 5);
    seat.Tap("Buy");
  }
  // Where the last change of the balance came from, as reports tell it.
  std::string LastPlace() {
    // The wait gives the reports time to reach the file. Each matching line overwrites place, so
    // the last one counts; without any match the result is empty.
    seat.Wait(2);
    std::ifstream file(folder + "/analytics.jsonl");
    std::string place;
    for (std::string line; std::getline(file, line);) {
      if (line.find("_virtual_currency") != std::string::npos) {
        place = *Json::Parse(line).Find("parameters")->Find("path")->AsString();
      }
    }
    return place;
  }
};

// --- The wheels

TEST_F(RewardsTest, AFreeTurnIsNotHadAgainByEndingTheAppOrTouchingTheClock) {
  SpinFreeWheel();
  seat.Tap("Collect");
  const int64_t gems = Gems();
  EXPECT_GT(gems, 1000);
  // A video that was pressed just before ends too late.
  AdMedian::Instance().OnRewardedVideoShowCompleteEvent(
      {{.Place = std::string(NameOf(AdPlaces::fortune_wheel_rewarded))}});
  EXPECT_EQ(Gems(), gems);
  Kill();
  // The second start lies a year before the first. The remaining wait must hold even then, or
  // turning the clock back would win a new turn.
  for (const int64_t start : {kStart, kStart - 24 * 365 * kHour}) {
    Open("limbo", start);
    EXPECT_EQ(Gems(), gems);
    EXPECT_GT(Player().FortuneWheelRemainingTimeMs(), 3 * kHour);
    Kill();
  }
  // The wait goes on from the clock that was turned back instead of lasting a year: five hours
  // after that start it is over.
  Open("limbo", kStart - 24 * 365 * kHour + 5 * kHour);
  EXPECT_EQ(Player().FortuneWheelRemainingTimeMs(), 0);
}

TEST_F(RewardsTest, ATurnThatIsCutOffEndsOnTheSameSlice) {
  // The result is left uncollected, so the kill that follows cuts the turn off and the next start
  // has to offer it again with the same outcome.
  const auto drawn = [this] {
    SpinFreeWheel();
    return app->engine.scene.Find<WheelController>()->node().rotation().z;
  };
  const float first = drawn();
  for (int i = 0; i < 3; ++i) {
    Kill();
    Open("limbo");
    EXPECT_NEAR(drawn(), first, 1);
  }
}

// At the second start the other slice is as good as certain.
TEST_F(RewardsTest, ACollectedTurnDecidesNothingAboutTheNext) {
  int64_t gems = Gems();
  for (const auto& [hours, chance, reward] : {std::tuple{0, 0, 10}, {2, 1'000'000'000, 70}}) {
    // The doubled braces come out of fmt as single ones; only the last pair takes the chance. With
    // 0 the slice of 70 can't be drawn, with a billion against 1 it practically must be. The
    // interval is one hour, so two hours later the free turn is back.
    const auto wheel = fmt::format(
        R"({{"interval_ms": 3600000, "items": [{{"reward": {{"value": 10}}, "chance": 1}},
                                               {{"reward": {{"value": 70}}, "chance": {}}}]}})",
        chance);
    SetRemote({{"fortune_wheel", wheel}, {"special_wheel", wheel}});
    Kill();
    Open("limbo", kStart + hours * kHour);
    SpinFreeWheel();
    seat.Tap("Collect");
    // The macro evaluates its arguments once, so adding within it is fine. The free and the bought
    // turn both pay: 1010 and 1020 at the first start, 1090 and 1160 at the second.
    EXPECT_EQ(Gems(), gems += reward);
    seat.Wait(2);
    seat.Tap("SPIN");
    Buy();
    seat.Until("Collect", 10);
    seat.Wait(1);
    seat.Tap("Collect");
    EXPECT_EQ(Gems(), gems += reward);
  }
}

TEST_F(RewardsTest, AVideoNeverOffersLessThanWasWon) {
  // The record names no multiplier for a video, and a missing one must not become an offer that
  // pays nothing.
  OpenWith("fortune_wheel", R"({"interval_ms": 1000, "items": [{"reward": {"value": 70}, "chance": 1}]})");
  SpinFreeWheel();
  EXPECT_FALSE(seat.Sees("x0 with a video"));
  seat.Tap("Collect");
  EXPECT_EQ(Gems(), 1070);

  // Half of 100 would be 50, less than the day pays without a video, so only Collect may be shown.
  OpenWith("daily_reward_model",
           R"({"rewarded_multiplier": 0.5, "segments": [{"days": [{"rewards": [{"value": 100}]}]}]})");
  Show(MenuType::DailyReward);
  seat.Tap("Day 1");
  seat.Wait(4);
  EXPECT_TRUE(seat.Sees("Collect"));
  EXPECT_FALSE(seat.Sees("More with a video"));
}

TEST_F(RewardsTest, TheWheelPaysWhatItShows) {
  OpenWith("fortune_wheel", R"({"items": [{"reward": {"value": 70000}, "chance": 1}]})", ConfigTrouble::Late);
  Show(MenuType::FortuneWheel, 30);
  // Makes sure that the late record has arrived while the screen was open. Otherwise the check of
  // the balance would prove nothing.
  ASSERT_EQ(GameConfigs::Instance()->FortuneWheel.Items.size(), 1u);
  seat.Tap("SPIN");
  seat.Wait(8);
  seat.Tap("Collect");
  // The wheel on the screen was built before the record came. Had the new slice been drawn, the
  // balance would be at least 70,000.
  EXPECT_LT(Gems(), 70'000);
}

TEST_F(RewardsTest, EachBoughtTurnGoesAllTheWayRound) {
  // With the next free turn a minute away, SPIN leads to the purchase of a special one.
  Set(PlayerDataKeys::NextFortuneWheelRunTime, app->engine.clock.UtcNowMs() + 60'000);
  Node& screen = Show(MenuType::FortuneWheel);
  WheelController* wheel = screen.GetAllInChildren<WheelController>().front();
  for (int turn = 0; turn < 3; ++turn) {
    seat.Tap("SPIN");
    Buy();
    seat.Wait(0.2);
    // The angle keeps growing over whole turns and isn't reset between purchases, so each turn is
    // measured from its own start: more than 1440 degrees within 2.5 seconds.
    const float start = wheel->node().rotation().z;
    seat.Wait(2.5);
    EXPECT_GT(wheel->node().rotation().z - start, 4 * 360) << "turn " << turn;
    seat.Until("Collect", 10);
    seat.Wait(1);
    seat.Tap("Collect");
    seat.Wait(2);
  }
}

// A bought turn stays the player's until there is something to win again, also when no more are sold.
TEST_F(RewardsTest, AWheelThatCantBeDrawnCanBeTurnedLater) {
  const auto open = [this](int chance) {
    OpenWith("special_wheel",
             fmt::format(R"({{"items": [{{"reward": {{"value": 2000}}, "chance": {}}}]}})", chance));
    Set(PlayerDataKeys::NextFortuneWheelRunTime, app->engine.clock.UtcNowMs() + 60'000);
    Show(MenuType::FortuneWheel);
    seat.Tap("SPIN");
  };
  // A chance of 0 on the only slice leaves nothing to draw, so the purchase succeeds but the turn
  // has to stay in the profile.
  open(0);
  Buy();
  seat.Wait(8);
  EXPECT_TRUE(Player().HasSpecialWheel());
  seat.Tap("SPIN");  // in vain, but not stuck
  // Without products nothing can be bought any more. The SPIN within open(1) therefore has to use
  // up the turn that was saved, and no Buy follows it.
  SetRemote({{"iap_products", R"({"products": []})"}});
  open(1);
  seat.Until("Collect", 10);
  seat.Wait(1);
  seat.Tap("Collect");
  EXPECT_EQ(Gems(), 3000);
  EXPECT_FALSE(Player().HasSpecialWheel());
}

TEST_F(RewardsTest, AWheelThatIsSwitchedOffFromAfarPaysWhileItStandsOpen) {
  OpenWith("special_wheel", R"({"items": []})", ConfigTrouble::Late);
  Set(PlayerDataKeys::NextFortuneWheelRunTime, app->engine.clock.UtcNowMs() + 600'000);
  Show(MenuType::FortuneWheel, 30);
  ASSERT_TRUE(GameConfigs::Instance()->SpecialWheel.Items.empty());
  // The second purchase comes after the first result was collected, so the open wheel must still
  // have its slices then, although the configuration has none.
  for (int turn = 0; turn < 2; ++turn) {
    const int64_t before = Gems();
    seat.Tap("SPIN");
    Buy();
    seat.Until("Collect", 10);
    seat.Wait(1);
    seat.Tap("Collect");
    seat.Wait(2);
    EXPECT_GT(Gems(), before) << "turn " << turn;
  }
}

// It would end out of sight, and the way out of the screen only comes back when it ends.
TEST_F(RewardsTest, AWheelThatIsLeftDoesNotTurn) {
  Set(PlayerDataKeys::NextFortuneWheelRunTime, app->engine.clock.UtcNowMs() + 60'000);
  Node& screen = Show(MenuType::FortuneWheel);
  seat.Tap("SPIN");
  // The tab changes while the purchase is still waiting to be confirmed, so the turn is paid for
  // when its wheel is out of sight.
  screen.Get<TabController>()->ChangeTab(0);
  Buy();
  seat.Wait(3);
  seat.Tap("Special");
  seat.Wait(1);
  // No Buy this time: the turn is already paid for, and this tap only starts it.
  seat.Tap("SPIN");
  seat.Until("Collect", 10);
}

// The phone's store may do that, and what comes next may be the same product.
TEST_F(RewardsTest, APurchaseThatIsReportedTwicePaysOnce) {
  OpenWith("endless_chain_model", R"({"duration_ms": 86400000, "shown_item_count": 2, "segments": [{"steps": [
      {"claim_type": "Purchase", "product_id": "chain_step_1", "rewards": [{"value": 500}]}]}]})");
  Set(PlayerDataKeys::NextFortuneWheelRunTime, app->engine.clock.UtcNowMs() + 60'000);
  PurchaseNotice latest;
  // Keeps the last real notice, so that exactly the same one can be sent again below.
  PurchaseService::Get().onPurchaseCompleted.Add(*AppContext::Get().account,
                                                 [&](const PurchaseNotice& notice) { latest = notice; });
  for (const auto& [menu, buy] :
       {std::pair{MenuType::FortuneWheel, "SPIN"}, {MenuType::EndlessChain, "€1.99#1"}}) {
    Show(menu);
    seat.Tap(buy);
    Buy();
    seat.Wait(10);
    // The notice is repeated once while the reward still waits to be collected and once after
    // that. In neither case may it change the balance or open another reward.
    for (const bool isCollected : {false, true}) {
      if (isCollected) {
        seat.Tap("Collect");
        seat.Wait(4);
      }
      const int64_t gems = Gems();
      // Passes a copy, because the handler above assigns to latest while the notice is being
      // delivered.
      PurchaseService::Get().onPurchaseCompleted(PurchaseNotice(latest));
      seat.Wait(10);
      EXPECT_EQ(Gems(), gems) << buy;
      EXPECT_EQ(seat.Sees("Collect"), !isCollected) << buy;
    }
  }
}

// Collect lies where the special wheel is sold a moment later.
TEST_F(RewardsTest, ASecondTapOnCollectBuysNoTurn) {
  SpinFreeWheel();
  TouchInput& touch = app->engine.touch;
  // Remembers the point, not the button. Once the popup is gone, the later taps hit whatever lies
  // there, which a tap by label would not do.
  const Vec2 collect = touch.TapTargetOf(*app->engine.scene.root().Descendant("Collect")).point;
  for (int tap = 0; tap < 4; ++tap) {
    touch.Down(0, collect);
    seat.Wait(0.05);
    touch.Up(0, collect);
    seat.Wait(0.08);
  }
  seat.Wait(1);
  EXPECT_FALSE(seat.Sees("Buy"));
  // A deliberate tap must still open the purchase, so the protection against hasty taps may not
  // last.
  seat.Tap("SPIN");
  seat.Until("Buy", 2);
}

// --- The calendar

// Also for somebody who comes an hour earlier each time.
TEST_F(RewardsTest, EachDayOfTheCalendarHasItsDay) {
  int64_t gems = Gems(), plays = 3;
  for (const int day : {0, 1, 2}) {
    Kill();
    // The starts are 0, 23 and 46 hours after kStart, so the second one still falls on the same
    // UTC day as the first.
    Open("limbo", kStart + day * 23 * kHour);
    // Has side effects: it raises the play count, since the offer depends on it, and when the
    // calendar is offered it is left open for the tap below. The rule goes into the running app's
    // configuration, so it has to be set after each start.
    const auto isOffered = [&] {
      GameConfigs::Instance()->AutoLB = {
          {.Reason = AutoLBReason::DailyReward, .Type = AutoLBReadyType::PlayCount}};
      Set(PlayerDataKeys::TotalPlayCount, ++plays);
      Raise(NotificationPermissionResponseEvent{});
      seat.Wait(3);
      return MenuManager::Service().CurrentMenu() == MenuType::DailyReward;
    };
    ASSERT_TRUE(isOffered()) << day;
    seat.Tap("Day " + std::to_string(day + 1));
    seat.Wait(4);
    seat.Tap("Collect");
    seat.Wait(3);
    // The days pay 100, 150 and 200, which makes 1100, 1250 and 1450.
    EXPECT_EQ(Gems(), gems += 100 + 50 * day);
    EXPECT_FALSE(isOffered()) << day;
  }
}

// The last day gives the most. After it the calendar begins anew.
TEST_F(RewardsTest, TheCalendarComesToItsLastDay) {
  // The index counts from 0, so 4 means that Day 5 was the last one claimed and Day 6 is next.
  Set(PlayerDataKeys::DailyRewardUsage, ToJson(DailyRewardUsage{.LastClaimedDayIndex = 4}));
  int64_t gems = Gems();
  for (const auto& [day, reward] : {std::pair{"Day 6", 600}, {"Day 7", 1500}, {"Day 1", 100}}) {
    Show(MenuType::DailyReward);
    seat.Tap(day);
    seat.Wait(4);
    seat.Tap("Collect");
    seat.Wait(1);
    EXPECT_EQ(Gems(), gems += reward) << day;
  }
}

// --- The chain

// From its first step on. Then it rests as long, and begins anew.
TEST_F(RewardsTest, TheChainIsOpenForADay) {
  ClaimStep(Show(MenuType::EndlessChain));
  seat.Wait(1);
  // The claim at hour 0 opens the chain until hour 24, where step 1 is next. From 24 to 48 it
  // rests, and at 49 step 0 can be claimed again. The hours lie just beside these limits.
  for (const auto& [hours, open] : {std::pair{23, "1 "}, {25, ""}, {47, ""}, {49, "0 "}}) {
    Kill();
    Open("limbo", kStart + hours * kHour);
    std::string claimable;
    for (const EndlessChainItem* step : Show(MenuType::EndlessChain).GetAllInChildren<EndlessChainItem>()) {
      if (step->canvasGroup->interactable) claimable += std::to_string(step->Index()) + " ";
    }
    EXPECT_EQ(claimable, open) << hours;
  }
}

TEST_F(RewardsTest, AChainThatIsReopenedDuringAClaimIsWholeAndPays) {
  // The chain is reopened about 0.35, 0.75 and 1.25 seconds after the claim, to meet different
  // moments of what was going on when it was closed.
  for (const double pause : {0.0, 0.4, 0.9}) {
    SCOPED_TRACE(pause);
    // Clears the progress of the round before, so that the first step can be claimed again and
    // pays its 50.
    Set(PlayerDataKeys::EndlessChainUsage, ToJson(EndlessChainUsage()));
    const int64_t before = Gems();
    Node& chain = Show(MenuType::EndlessChain);
    ClaimStep(chain);
    seat.Wait(0.05);
    seat.Tap("art/i-close");
    seat.Wait(0.3 + pause);
    Show(MenuType::EndlessChain, 0);
    seat.Until("Collect", 5);
    seat.Wait(1);
    seat.Tap("Collect");
    seat.Wait(3);
    EXPECT_EQ(Gems(), before + 50);

    const auto steps = chain.GetAllInChildren<EndlessChainItem>();
    EXPECT_EQ(steps.size(), 3);
    // The claimed step is gone and only step 1 is open. Full alpha and scale show that no step was
    // left half faded or shrunk by the interruption.
    for (const EndlessChainItem* step : steps) {
      EXPECT_EQ(step->canvasGroup->interactable, step->Index() == 1) << step->Index();
      EXPECT_EQ(step->canvasGroup->alpha, 1);
      EXPECT_EQ(step->node().scale().x, 1);
    }
    MenuManager::ReturnPreviousMenu();
    seat.Wait(1);
  }
}

TEST_F(RewardsTest, AChainWithoutStepsSaysSo) {
  // Two ways to have no steps: a segment that lists none, and no segment at all.
  for (const char* record : {R"({"segments": [{"min_balance": 0}]})", R"({"segments": []})"}) {
    OpenWith("endless_chain_model", record);
    Show(MenuType::EndlessChain);
    EXPECT_TRUE(seat.Sees("Nothing on offer right now")) << record;
  }
}

// As a damaged profile may hold it.
TEST_F(RewardsTest, ProgressThatCantBeLeavesSomethingToClaim) {
  const auto isOpen = [](const EndlessChainItem* step) { return step->canvasGroup->interactable; };
  // The next step is one after the last claimed, a sum that doesn't fit into an int for INT_MAX;
  // the negative values would point before the first step.
  for (const int last : {-20, INT_MIN, INT_MAX}) {
    SCOPED_TRACE(last);
    Set(PlayerDataKeys::EndlessChainUsage, ToJson(EndlessChainUsage{.LastClaimedStepIndex = last}));
    EXPECT_EQ(
        std::ranges::count_if(Show(MenuType::EndlessChain).GetAllInChildren<EndlessChainItem>(), isOpen), 1);
    Set(PlayerDataKeys::DailyRewardUsage, ToJson(DailyRewardUsage{.LastClaimedDayIndex = last}));
    Show(MenuType::DailyReward);
    seat.Tap("Day 1");
    // The claim must replace the impossible value with the index of Day 1, so the profile is sound
    // again.
    EXPECT_EQ(Player().DailyRewardUsage().LastClaimedDayIndex, 0);
    Kill();
    Open("limbo");
  }
}

// --- Videos

// Whoever closes one early gets nothing, and can watch another one.
TEST_F(RewardsTest, AVideoPaysOnceItWasWatchedToItsEnd) {
  SetRemote({{"fortune_wheel",
              R"({"items": [{"reward": {"value": 70}, "chance": 1, "rewardedVideoMultiplier": 2}]})"},
             {"endless_chain_model", R"({"duration_ms": 86400000, "segments": [{"steps": [
                 {"claim_type": "RewardedVideo", "rewards": [{"value": 150}]}]}]})"}});
  Kill();
  Open("limbo");
  seat.Wait(10);  // until there are adverts
  // The first offer only appears when a round can't be paid for, so the balance has to be empty
  // before the table is run.
  Raise(GemSpentEvent{.Items = {{ProductType::Gem, Gems()}}});
  // first is tapped to get to the offer and is empty where the menu shows it right away. The
  // wheel's 140 is its slice of 70 times the multiplier of 2.
  const struct {
    MenuType menu;
    const char *first, *video;
    int64_t reward;
  } kOffers[] = {
      {MenuType::Main, "Play", "Watch a video", 500},  // nothing is left to play for
      {MenuType::Main, "", "art/pack-1", 300},
      {MenuType::Store, "", "Watch", 100},
      {MenuType::DailyReward, "Day 1", "More with a video", 200},
      {MenuType::EndlessChain, "", "Video#3", 150},
      {MenuType::FortuneWheel, "SPIN", "x2 with a video", 140},
  };
  for (const auto& [menu, first, video, reward] : kOffers) {
    SCOPED_TRACE(video);
    Show(menu);
    if (*first) seat.Tap(first);
    seat.Wait(8);
    const int64_t before = Gems();
    // The first video is closed early, the second runs to its end. The check at the top of the
    // second pass sees that the closed one paid nothing, and the second tap that the offer is
    // still there.
    for (const AdvertTrouble trouble : {AdvertTrouble::Close, AdvertTrouble::None}) {
      EXPECT_EQ(Gems(), before);
      ServiceSwitches::Get().adverts = trouble;
      seat.Tap(video);
      seat.Wait(8);
    }
    // Leaves without tapping Collect, so rewards that still stand open have to be paid on the way
    // back to the main menu.
    while (MenuManager::Service().CurrentMenu() != MenuType::Main) {
      MenuManager::ReturnPreviousMenu();
      seat.Wait(1);
    }
    EXPECT_EQ(Gems(), before + reward);
  }
}

TEST_F(RewardsTest, WithoutTheVideoTheRewardCanStillBeCollected) {
  seat.Wait(10);
  Show(MenuType::DailyReward);
  seat.Tap("Day 1");
  seat.Wait(4);
  // Set only now, after the adverts have loaded, so that a video does start and is then closed
  // early.
  ServiceSwitches::Get().adverts = AdvertTrouble::Close;
  seat.Tap("More with a video");
  seat.Wait(8);
  seat.Tap("Collect");
  // The plain 100 of Day 1 on top of 1000, not the 200 that the video would have brought.
  EXPECT_EQ(Gems(), 1100);
}

// --- After a kill

TEST_F(RewardsTest, WhatIsPaidLateIsReportedAsWhatItWas) {
  Show(MenuType::DailyReward);
  seat.Tap("Day 1");
  // The kill comes before Collect, so the reward is paid at the next start and must still carry
  // the place it came from.
  Kill();
  Open("limbo");
  EXPECT_EQ(LastPlace(), "daily_reward");
  ClaimStep(Show(MenuType::EndlessChain));
  Kill();
  Open("limbo");
  EXPECT_EQ(LastPlace(), "endless_chain");
  // Both late rewards have arrived once: 1000 and 100 for the day and 50 for the step.
  EXPECT_EQ(Gems(), 1150);
}

}  // namespace
}  // namespace gems
