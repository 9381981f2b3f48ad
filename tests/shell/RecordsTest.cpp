/*
 * Feeds short JSON texts to the configuration and progress records and checks what they answer.
 * Most tests parse a model with FromJson and then query it: which segment applies, which reward
 * comes next, which slice a spin gives. A few go the other way and compare the text that ToJson
 * writes. The wheel test seeds the default random generator, and the popup test moves a clock by
 * hand.
 */
#include <gtest/gtest.h>

#include "platform/app/Engine.h"
#include "platform/base/Random.h"
#include "platform/data/Records.h"
#include "shell/config/AutoPopupUserData.h"
#include "shell/config/GameRecords.h"
#include "shell/config/InAppProductList.h"
#include "shell/config/LobbyModels.h"
#include "shell/config/RewardModels.h"
#include "shell/config/SlotModel.h"
#include "shell/config/UsageRecords.h"
#include "shell/config/WheelModel.h"

namespace gems {
namespace {

TEST(Records, KeepTheirOwnDefaultsForWhatAConfigurationLeavesOut) {
  // The interval of 5 ms is passed over and stays at one day, 24 * 60 * 60 * 1000 = 86,400,000 ms.
  // The multiplier of 2 is taken, and the one left out keeps -1.
  const auto calendar = FromJson<DailyRewardModel>(R"({"interval_ms": 5, "rewarded_multiplier": 2})");
  EXPECT_TRUE(calendar.Enabled);
  EXPECT_EQ(calendar.IntervalMs, 86'400'000);
  EXPECT_EQ(calendar.RewardedMultiplier, 2);
  EXPECT_EQ(calendar.ReclaimMultiplier, -1);

  // A hyper drive is counted in plays and free balls are used up at once, whatever is configured.
  EXPECT_EQ(FromJson<HyperDriveModel>(R"({"duration_ms": 5})").DurationMs, 0);
  const auto balls = FromJson<FreeBallsModel>(R"({"duration_ms": 5, "show_button_always": true})");
  EXPECT_EQ(balls.DurationMs, 0);
  EXPECT_FALSE(balls.ShowButtonAlways);

  // The count is held to at least 1: left out it is 1, -3 becomes 1, and 2 stays 2.
  EXPECT_EQ(FromJson<StreakBarModel>("{}").CompletionResetCount, 1);
  EXPECT_EQ(FromJson<StreakBarModel>(R"({"completion_reset_count": -3})").CompletionResetCount, 1);
  EXPECT_EQ(FromJson<StreakBarModel>(R"({"completion_reset_count": 2})").CompletionResetCount, 2);
  EXPECT_THROW(FromJson<StreakBarModel>(R"({"steps": [{"type": 3}]})"), std::runtime_error);
  EXPECT_TRUE(FromJson<TutorialData>("{}").CanShowCloseButton);
}

// Adds the bets to the segments that the base reads. Visit hides the one of the base, so it has to
// call it, or the segments would not be read.
struct GameRecord : PlayCountSegmentedModelContainer<PlayCountSegmentedModel> {
  BetList Bets;

  void Visit(auto& f) {
    PlayCountSegmentedModelContainer::Visit(f);
    f("bets", Bets);
  }
};

// A record from afar that lacks them would leave the player without a game.
TEST(Records, EveryGameHasBetsAndBeginsAtTheFirstPlay) {
  // A segment without min_play_count begins at the first play, and it need not stand first: {}
  // makes up for the 9 before it.
  EXPECT_NO_THROW(FromJson<GameRecord>(R"({"bets": [5], "segments": [{"min_play_count": 9}, {}]})"));
  // In turn: bets missing, null, empty, or with a zero among them, then no segments, then segments
  // of which none covers a player without plays.
  for (const char* malformed :
       {R"({"segments": [{}]})", R"({"bets": null, "segments": [{}]})", R"({"bets": [], "segments": [{}]})",
        R"({"bets": [5, 0], "segments": [{}]})", R"({"bets": [5]})",
        R"({"bets": [5], "segments": [{"min_play_count": 1}]})"}) {
    EXPECT_THROW(FromJson<GameRecord>(malformed), JsonError) << malformed;
  }
}

TEST(Records, StoredProgressKeepsItsForm) {
  // The whole text is compared, so a renamed or reordered field fails here before it makes stored
  // progress unreadable.
  EXPECT_EQ(ToJson(RewardedPlayUsage{0, 2, 1700000000000}),
            R"({"latest_segment_index":0,"remaining_usage_count":2,"last_usage_timestamp":1700000000000})");
  // Tutorials are stored as the numbers of their enumerators. One inserted before Rewind would
  // shift its 17 and change the meaning of what is stored.
  EXPECT_EQ(ToJson(TutorialProgression{{TutorialType::Play, TutorialType::Rewind}}),
            R"({"completedTutorials":[0,17]})");
  // Zero is the index of the first step, so nothing claimed has to be -1.
  EXPECT_EQ(FromJson<EndlessChainUsage>("{}").LastClaimedStepIndex, -1);
}

TEST(Records, ASlotIsKnownAtEveryRisk) {
  const auto place = FromJson<ChanceItem>(R"({"slot_by_risk": [{"multiplier": 2}, {"multiplier": 5}]})");
  // Risk 1 has its own slot. Risks 2 and -1 lie outside the list of two and get the first slot,
  // and a place with no slots answers with a multiplier of 0.
  EXPECT_EQ(place.GetSlotByRisk(1).Multiplier, 5);
  EXPECT_EQ(place.GetSlotByRisk(2).Multiplier, 2);
  EXPECT_EQ(place.GetSlotByRisk(-1).Multiplier, 2);
  EXPECT_EQ(ChanceItem().GetSlotByRisk(0).Multiplier, 0);
}

TEST(Segments, TheLastOneBegunIsInForce) {
  // Two segments begin at 1000 on purpose: of equals the first is taken, so 1000 and 1500 give
  // interval 2 and not 3.
  const auto model = FromJson<RewardedPlayModel>(R"({"segments": [
      {"min_balance": 0, "interval_ms": 1}, {"min_balance": 1000, "interval_ms": 2},
      {"min_balance": 1000, "interval_ms": 3}]})");
  const struct { int64_t balance, interval; } rows[] = {{0, 1}, {999, 1}, {1000, 2}, {1500, 2}};
  for (const auto& row : rows) {
    EXPECT_EQ(GetSegmentForBalance(model.Segments, row.balance).IntervalMs, row.interval) << row.balance;
  }
  // A balance below the first segment has none in force, which is an error and not a default.
  EXPECT_THROW(GetSegmentForBalance(model.Segments, -1), std::logic_error);
}

TEST(Segments, TheCalendarTellsWhenItChanges) {
  const Engine engine{{}};
  // The model is const, yet its answers depend on the earlier calls of GetCurrentSegment, so the
  // order of the checks matters. 5000 picks the second segment, 6000 stays in it, 4999 goes back
  // to the first, and -1 fits none and changes nothing.
  const auto calendar = FromJson<DailyRewardModel>(
      R"({"segments": [{"min_balance": 0, "days": [{}]}, {"min_balance": 5000, "days": [{}, {}]}]})");
  EXPECT_EQ(calendar.GetVariantDayCount(-1), 0);
  EXPECT_TRUE(calendar.GetCurrentSegment(5000).changed);
  EXPECT_FALSE(calendar.GetCurrentSegment(6000).changed);
  EXPECT_TRUE(calendar.GetCurrentSegment(4999).changed);
  EXPECT_FALSE(calendar.GetCurrentSegment(-1).changed);
  EXPECT_EQ(calendar.GetVariantDayCount(-1), 1);  // The one before stays.
}

TEST(LuckyChest, ItsLastRewardComesAgainAndAgain) {
  const auto chest = FromJson<LuckyChestModel>(
      R"({"segments": [{"min_balance": 0, "rewards": [{"value": 100}, {"value": 200}, {"value": 300}]}]})");
  // The next reward is the one after lastIndex, held to the list: -1 gives index 0, 1 gives index
  // 2, and 2 stays at index 2. INT32_MAX shows that adding one must not overflow, and -7 counts as
  // nothing claimed.
  const struct {
    int lastIndex;
    int64_t reward;
  } rows[] = {{-1, 100}, {0, 200}, {1, 300}, {2, 300}, {INT32_MAX, 300}, {-7, 100}};
  for (const auto& row : rows) EXPECT_EQ(chest.GetReward(500, row.lastIndex).Value, row.reward);
  // No segment covers a balance of -1. In the next line the segment is found but has no rewards,
  // which gives the narrower out_of_range.
  EXPECT_THROW(chest.GetReward(-1, 0), std::logic_error);
  EXPECT_THROW(FromJson<LuckyChestModel>(R"({"segments": [{}]})").GetReward(0, -1), std::out_of_range);
}

TEST(FortuneWheel, SlicesComeUpByTheirChance) {
  // A fixed seed gives the same spins on each run.
  Random::Default().Seed(1);
  const auto wheel = FromJson<WheelModel>(R"({"items": [{"chance": 10}, {"chance": 0}, {"chance": 30}]})");
  int spins[3] = {};
  for (int i = 0; i < 4000; ++i) ++spins[wheel.Run().Index];
  // Chances are weights: 10 of 10 + 0 + 30 is a quarter, so 1000 of 4000 spins. The deviation is
  // the root of 4000 * 0.25 * 0.75, about 27, and 135 allows nearly five of them.
  EXPECT_NEAR(spins[0], 1000, 135);
  EXPECT_EQ(spins[1], 0);

  // A negative chance counts as none and takes nothing from the others. If no slice has a chance,
  // or there is no slice, Run throws.
  EXPECT_EQ(FromJson<WheelModel>(R"({"items": [{"chance": -5}, {"chance": 5}]})").Run().Index, 1);
  EXPECT_THROW(FromJson<WheelModel>(R"({"items": [{"chance": 0}]})").Run(), std::logic_error);
  EXPECT_THROW(WheelModel().Run(), std::logic_error);
}

TEST(Levels, AVideoMultipliesTheReward) {
  const auto level = FromJson<UserLevelModel>(R"({"reward": {"value": 150}, "ad_multiplier": 3})");
  // 150 * 3 = 450, and a reward without a type is one of gems.
  EXPECT_EQ(level.AdReward(), (ProductItem{ProductType::Gem, 450}));
  EXPECT_EQ(UserLevelModel().AdReward(), std::nullopt);
}

TEST(Store, ProductsAreFoundByPlaceAndId) {
  const auto list = FromJson<InAppProductList>(R"({"products": [
      {"productId": "a", "places": ["store", "special_wheel"], "more": 1},
      {"productId": "b", "places": ["STORE"]}, {"productId": "a", "more": 2}]})");
  // Places are compared with their case, so "STORE" does not count, nor does the product without
  // places.
  EXPECT_EQ(list.GetProductsByPlace(ProductPlaces::store).size(), 1);
  EXPECT_EQ(list.GetProductsByPlace(ProductPlaces::special_wheel).size(), 1);
  EXPECT_TRUE(list.GetProductsByPlace(ProductPlaces::remove_ads).empty());
  // Two products share the id "a", and the first in the list is returned.
  EXPECT_EQ(list.GetProductById("a")->MorePercentage, 1);
  EXPECT_EQ(list.GetProductById("A"), nullptr);
}

TEST(AutomaticPopup, ComesAgainAfterItsInterval) {
  Clock clock(1'700'000'000'000);
  // Both times are in milliseconds, while the clock is advanced in seconds.
  AutoPopupUserData byTime{.Interval = 60'000, .InitialDelay = 30'000};
  clock.AdvanceAway(100);
  EXPECT_FALSE(byTime.IsReady(0)) << "Only time in the game counts for the first showing.";
  // 101 * 0.3 s = 30.3 s in the game, just over the 30 s of the initial delay.
  for (int i = 0; i < 101; ++i) clock.Advance(0.3);
  EXPECT_TRUE(byTime.IsReady(0));
  byTime.Showed(7);
  // After the first showing, time away counts as well. At exactly 60 s it is still too early, and
  // one millisecond later it is ready.
  clock.AdvanceAway(60);
  EXPECT_FALSE(byTime.IsReady(0));
  clock.AdvanceAway(0.001);
  EXPECT_TRUE(byTime.IsReady(0));
  // A last showing that lies a day ahead must not hold the popup back until that day has passed.
  byTime.LastShown += 86'400'000;
  EXPECT_TRUE(byTime.IsReady(0)) << "The date was ahead for a while.";

  // Plays include the bound, unlike time: 5 plays meet a delay of 5, and after a showing at 5 the
  // next is due at 5 + 10 = 15.
  AutoPopupUserData byPlays{.Type = AutoLBReadyType::PlayCount, .Interval = 10, .InitialDelay = 5};
  EXPECT_FALSE(byPlays.IsReady(4));
  EXPECT_TRUE(byPlays.IsReady(5));
  byPlays.OverrideData(byTime);  // a moment, not a number of plays
  EXPECT_TRUE(byPlays.IsReady(5));
  byPlays.Showed(5);
  EXPECT_FALSE(byPlays.IsReady(14));
  EXPECT_TRUE(byPlays.IsReady(15));
}

}  // namespace
}  // namespace gems
