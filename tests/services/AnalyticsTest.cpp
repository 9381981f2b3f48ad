/*
 * Drives the analytics facade, and the helper that turns game events into calls to it, and
 * compares the text lines that come out. Time passes only through Engine::Frame. A test therefore
 * acts, runs frames where the work needs time, and then calls TakeReports, which hands over the
 * lines gathered so far and starts afresh. Most tests call BeReady first, because reports wait in
 * a queue until the check is done and the campaign lines would otherwise mix with the expected
 * ones.
 */
#include <gtest/gtest.h>

#include "Reports.h"
#include "foundation/logging/Logger.h"
#include "platform/app/Engine.h"
#include "platform/services/AdvertSdk.h"
#include "platform/services/PhoneDialogs.h"
#include "platform/services/PurchaseService.h"
#include "platform/services/ServiceSwitches.h"
#include "services/analytics/AnalyticFactory.h"
#include "services/analytics/AnalyticHelper.h"
#include "shell/config/GameConfigs.h"
#include "ui/tutorials/ITutorialService.h"

namespace gems {
namespace {

using Texts = std::vector<std::string>;

struct AnalyticsTest : testing::Test {
  Engine engine{{}};
  AnalyticFactory& analytics = AnalyticFactory::Instance();

  // The limit of 0.001 instead of zero keeps rounding in the repeated subtraction from adding a
  // frame: what is left of 2 after 200 steps of 0.01 need not be exactly 0.
  void Wait(double seconds) {
    for (; seconds > 0.001; seconds -= 0.01) engine.Frame(0.01);
  }
  // Also the campaign is known by then.
  void BeReady() {
    Wait(2);
    TakeReports();
  }
};

// ---------------------------------------------------------------- the queue

TEST_F(AnalyticsTest, WhatIsReportedBeforeTheCheckArrivesInOrderTheLatestHundredOfIt) {
  // Drops whatever start-up has reported, so the empty list expected below is about the queue
  // alone.
  TakeReports();
  // Even numbers become balances and odd ones levels. Of 0 to 149 the latest hundred are 50 to
  // 149, hence "balance 50" in front and "level_up 149" at the end.
  for (int i = 0; i < 150; ++i) i % 2 ? analytics.LevelUp(i) : analytics.BalanceUpdate(i);
  EXPECT_EQ(TakeReports(), Texts{});
  // Long enough for the check but too short for the campaign lines, which would spoil the count of
  // 100.
  Wait(0.5);
  const Texts reports = TakeReports();
  ASSERT_EQ(reports.size(), 100u);
  EXPECT_EQ(reports.front(), "balance 50");
  EXPECT_EQ(reports.back(), "level_up 149");
  analytics.Log("a line");
  EXPECT_EQ(TakeReports(), Texts{"log a line"});
}

TEST_F(AnalyticsTest, APhoneWithoutTheServicesReportsNothing) {
  // Has to be set before the first frame runs, as the check happens within the half second that
  // follows.
  ServiceSwitches::Get().cloudWorks = false;
  Wait(0.5);
  TakeReports();
  analytics.LevelUp(2);
  Wait(0.5);
  EXPECT_EQ(TakeReports(), Texts{});
}

// ---------------------------------------------------------------- reports

TEST_F(AnalyticsTest, ReportsReadAsTheyAreEvaluated) {
  // These three names come back in the expected lines: "event token", "ad_impression mediation"
  // and "ad_revenue sdk".
  GameConfigs::Instance().Attribution = {
      .LogPurchase = "token", .AdPlatform = "mediation", .AdRevenueSource = "sdk"};
  BeReady();
  // A token is reported twice, in pieces of at most 100 characters and whole. 201 characters give
  // pieces of 100, 100 and 1; an empty token gives no piece at all.
  const std::string hundred(100, 'a');
  const struct {
    std::function<void()> report;
    Texts lines;
  } kCases[] = {
      {[&] { analytics.BalanceChange(0, "gem", "play"); }, {"spend_virtual_currency gem play 0"}},
      {[&] { analytics.BalanceChange(1, "gem", "play"); }, {"earn_virtual_currency gem play 1"}},
      {[&] {
         // The line puts reward before bet and board before risk, so 150 100 2 1 is the right
         // order although the fields are set in another one.
         analytics.GameFinish({.betAmount = 100,
                               .isRewarded = true,
                               .reward = 150,
                               .riskIndex = 1,
                               .boardIndex = 2,
                               .multiplier = 1.5f});
       },
       {"game_finish 150 100 2 1 1.5 -1 1"}},
      {[&] { analytics.LuckyChestRewardClaimed(true); }, {"lucky_chest_reward_claimed True"}},
      {[&] { analytics.TutorialFinished("boardselection", 2, false, false); },
       {"tutorial_complete boardselection 2 False closed"}},
      {[&] { analytics.Rate(true); }, {"rate_app 1"}},
      {[&] { analytics.SetPushToken(""); }, {"push_token", "push_token "}},
      {[&] { analytics.SetPushToken(hundred + hundred + "b"); },
       {"push_token " + hundred + " " + hundred + " b", "push_token " + hundred + hundred + "b"}},
      {[&] { analytics.LogPurchase("gems_5k", 4.99, "EUR", "id"); },
       {"purchase game_table 4.99 EUR", "event token 4.99 EUR id"}},
      {[&] {
         // One payment makes a line for each of two services. Only the first carries format and
         // precision, only the second the placement.
         analytics.OnAdRevenuePaidEvent({.adUnitId = "unit",
                                         .format = "INTER",
                                         .network = "net",
                                         .placement = "here",
                                         .revenue = 0.5,
                                         .revenuePrecision = "exact"});
       },
       {"ad_impression mediation net unit INTER 0.5 USD exact", "ad_revenue sdk 0.5 USD net unit here"}},
  };
  // No frame runs between the call and the comparison: once the queue is open, a report goes out
  // at once. A late line would show up in the next case.
  for (const auto& [report, lines] : kCases) {
    report();
    EXPECT_EQ(TakeReports(), lines);
  }
}

TEST_F(AnalyticsTest, TheCampaignOfANewPlayerIsKnownOnce) {
  Wait(0.5);
  TakeReports();
  // A second is enough for the three lines; had they come twice in it, the comparison would fail.
  Wait(1);
  EXPECT_EQ(TakeReports(), (Texts{"campaign_name ", "campaign_network Organic", "ad_group "}));
}

// ---------------------------------------------------------------- what others announce

struct AnalyticHelperTest : AnalyticsTest {
  // Being a member of the derived fixture, it is made after the engine and destroyed before it.
  Owned<AnalyticHelper> helper = Owned<AnalyticHelper>::Make();

  struct Walkthrough : BaseTutorial {
    // The enum needs its namespace here, because inside the struct the method of the same name
    // hides it.
    gems::TutorialType TutorialType() const override { return gems::TutorialType::BoardSelection; }
  };
};

TEST_F(AnalyticHelperTest, EventsBecomeReports) {
  BeReady();
  auto& tutorial = engine.scene.root().Add<Walkthrough>();
  // The completed event carries only a pointer, so step and outcome are read from the tutorial:
  // they appear as "3" and "completed" in its line.
  tutorial.CurrentBuildStep = 3;
  tutorial.IsCompleted = true;
  // The order counts for the last two cases: the machine is reported ready the first time and not
  // again. A login without details reads as guest and NormalLogin, and an error takes the place of
  // "success".
  const struct {
    std::function<void()> happen;
    Texts lines;
  } kCases[] = {
      {[] { Raise(LoginCompletedEvent{.AuthType = AuthenticationType::Google, .IsAccountLinking = true}); },
       {"login_completed google AccountLinking success"}},
      {[] { Raise(LoginCompletedEvent{.Error = "No way"}); }, {"login_completed guest NormalLogin No way"}},
      {[&] { Raise(TutorialStartedEvent{&tutorial}); }, {"tutorial_begin board_selection"}},
      {[&] { Raise(TutorialCompletedEvent{&tutorial}); },
       {"tutorial_complete boardselection 3 False completed"}},
      {[] { Raise(RewardedVideoRequestedEvent{AdPlaces::shield}); }, {"rewarded_video_button_click shield"}},
      {[] { Raise(MachineReadyEvent{}); }, {"machine_ready"}},
      {[] { Raise(MachineReadyEvent{}); }, {}},
  };
  for (const auto& [happen, lines] : kCases) {
    happen();
    EXPECT_EQ(TakeReports(), lines);
  }
}

TEST_F(AnalyticHelperTest, OnlyTagsMeantForTheCrashLogReachIt) {
  // IsActive does not keep a line from the crash log, SendCrashLog does: "one" arrives in spite of
  // its inactive tag.
  LoggerConfigs::Instance().Tags = {{.Tag = "SILENT", .IsActive = false},
                                    {.Tag = "PRIVATE", .SendCrashLog = false}};
  BeReady();
  Logger::LogInfo("one", "SILENT");
  Logger::LogInfo("two", "PRIVATE");
  EXPECT_EQ(TakeReports(), Texts{"log one"});
}

TEST_F(AnalyticHelperTest, APurchaseIsReportedWithItsPrice) {
  BeReady();
  auto& store = PurchaseService::Get();
  store.Register("gems_5k");
  store.LoadCatalogue();
  Wait(1);
  // The first purchase is dismissed and the second confirmed. Two lines in total therefore mean
  // that the dismissed one left nothing.
  for (const int answer : {PhoneDialogs::kDismissed, 0}) {
    store.Buy("gems_5k");
    Wait(0.1);
    PhoneDialogs::Get().Answer(answer);
    Wait(0.1);
  }
  const Texts reports = TakeReports();
  ASSERT_EQ(reports.size(), 2u) << "one purchase in both services";
  EXPECT_EQ(reports[0], "purchase game_table 1.99 EUR");
}

TEST_F(AnalyticHelperTest, BannersReportTheirRevenueAndClicks) {
  BeReady();
  BannerAdverts& banners = AdvertSdk::Get().banners;
  banners.Create("strip");
  banners.Show("strip");
  // Time for the banner to appear and earn. Taking those two lines here leaves the click alone in
  // the next comparison.
  Wait(0.6);
  EXPECT_EQ(TakeReports().size(), 2u) << "in both services";
  banners.Tap();
  Wait(0.1);
  EXPECT_EQ(TakeReports(), Texts{"banner_clicked strip"});
}

}  // namespace
}  // namespace gems
