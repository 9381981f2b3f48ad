/*
 * Plays the drop game as a whole and reads from the account and the board what comes of it. Tests
 * press play or raise the event of a collected item and then let game time pass, because payments,
 * items and falling chips need more than one frame. Gems start at 1000, so the balances below are
 * that plus what bars paid or minus what a play cost. To see what survives an end, a test destroys
 * the game and builds another on the same data folder.
 */
#include <gtest/gtest.h>

#include <filesystem>

#include "TestFolder.h"
#include "foundation/events/PlinkoEvents.h"
#include "frame/popups/BaseRewardedFeatureMenu.h"
#include "games/drop/plinko/BoardGeometry.h"
#include "games/drop/plinko/BonusItemController.h"
#include "games/drop/plinko/EffectZones.h"
#include "plinko/PlayedPlinko.h"

namespace gems {
namespace {

BonusItemController& ItemsOf(PlayedPlinko& game) {
  return *game.menu->node().GetInChildren<BonusItemController>(true);
}

// Plays until a present hangs on the board.
bool PlayUntilItemAppears(PlayedPlinko& game) {
  // The plays may run out before an item comes, so callers assert the result before they touch the
  // list.
  for (int plays = 0; plays < 24 && ItemsOf(game).Items().empty(); ++plays) game.menu->Play(false);
  return !ItemsOf(game).Items().empty();
}

// Without any farewell: only what the last frame has saved is left.
void Kill(std::unique_ptr<PlayedPlinko>& game) {
  // Flushes first because the next game reads the folder. The caller's pointer is null afterwards,
  // until another game is made.
  game->engine.store->Flush();
  game.reset();
}

struct KilledBonusBar : testing::Test {
  const std::string folder = TestFolder("bonus_bar");
  std::unique_ptr<PlayedPlinko> game;

  void Open() {
    // The new game is built before the assignment releases an old one, so an open game has to be
    // killed first, or two would use the folder at once.
    game =
        std::make_unique<PlayedPlinko>(Engine::Options{.dataFolder = folder, .utcNowMs = 1'700'000'000'000});
  }
  void SetUp() override { std::filesystem::remove_all(folder); }
};

// Five items fill the first bar, which pays 50 gems.
TEST_F(KilledBonusBar, DoesNotPayAgain) {
  Open();
  for (int i = 0; i < 5; ++i) Raise(BonusCollectEvent{});
  ASSERT_TRUE(game->WaitUntil([this] { return game->Gems() > 1000; }));
  Kill(game);

  Open();
  // One more item after the restart: a count left at 5 would show as more than 1 below, and a
  // second payment would lift the balance above 1050.
  Raise(BonusCollectEvent{});
  game->Wait(4);
  EXPECT_EQ(game->Gems(), 1050);
  EXPECT_EQ(game->account->BonusUsage().CollectedCount, 1);
}

TEST_F(KilledBonusBar, PaysAtTheNextStartWhatItOwes) {
  Open();
  // A full bar goes straight into the save, without the event. The 1050 at the end means one
  // payment over both runs.
  SaveBonusUsage({.CollectedCount = 5});
  game->Wait(6);
  Kill(game);

  Open();
  game->Wait(4);
  EXPECT_EQ(game->Gems(), 1050);
}

TEST(BonusBar, CountsWhatIsCollectedWhileItPays) {
  PlayedPlinko game;
  // 12 = 5 + 5 + 2: two bars fill and pay 50 and 75, and two items are left for the third.
  for (int i = 0; i < 12; ++i) Raise(BonusCollectEvent{});
  game.Wait(20);
  EXPECT_EQ(game.Gems(), 1000 + 50 + 75);
  EXPECT_EQ(game.account->BonusUsage().CollectedCount, 2);
}

TEST(BonusItems, AreCollectedByTheFirstChipThatTouchesThem) {
  PlayedPlinko game;
  ASSERT_TRUE(PlayUntilItemAppears(game));
  SaveBonusUsage({.SpawnedCount = 4});  // no other one comes
  game.ChooseBoard(1);
  ASSERT_EQ(ItemsOf(game).Items().size(), 1u) << "it moves to the next board";

  // As wide as the mouth, right under it.
  BonusItem& item = *ItemsOf(game).Items().front();
  item.Setup({0, BoardGeometry::kSize.y / 2 + 30}, 200, 20'000);
  game.menu->Play(false);
  // Two chips fall towards the wide item, but the count of 1 below shows that it is collected
  // once.
  game.menu->Play(false);
  game.WaitForChips();
  game.Wait(2);
  EXPECT_EQ(game.account->BonusUsage().CollectedCount, 1);
  EXPECT_FALSE(item.node().active());
}

TEST(BonusItems, StillCountWhenTheirFeatureIsSwitchedOff) {
  PlayedPlinko game;
  ASSERT_TRUE(PlayUntilItemAppears(game));
  ServiceSwitches::Get().remoteValues["bonus_model_v2"] = R"({"enabled": false})";
  RemoteConfigManager::InitializeAsync().Forget();
  // Neither call is awaited, so time has to pass before the switch can be checked. The assertion
  // keeps the test from passing with the feature still on.
  GameConfigs::Instance().ReloadFromRemote().Forget();
  game.Wait(0.5);
  ASSERT_FALSE(GameConfigs::Instance()->BonusModel.Enabled);
  for (int i = 0; i < 5; ++i) Raise(BonusCollectEvent{});
  game.Wait(10);
  EXPECT_EQ(game.account->BonusUsage().BarModelIndex, 1);
}

TEST(BonusItems, VanishWhenTheirTimeIsOver) {
  PlayedPlinko game;
  ASSERT_TRUE(PlayUntilItemAppears(game));
  game.Wait(25);
  EXPECT_TRUE(ItemsOf(game).Items().empty());
}

// The order in which the configuration weighs them, on a board of two rows.
TEST(BonusItems, HangMidwayBetweenPegs) {
  const BoardGeometry board{.rows = 2};
  const float h = board.ColumnSpacing(), v = board.RowSpacing();
  // In units of column and row spacing. The comparison goes by index, so the points must come in
  // this order and not just form the same set.
  const std::vector<Vec2> expected{{-0.5f, 0.5f}, {-1.25f, 0}, {-0.75f, 0}, {0.5f, 0.5f},
                                   {-0.25f, 0},   {0.25f, 0},  {0.75f, 0},  {1.25f, 0},
                                   {-1, -0.5f},   {0, -0.5f},  {1, -0.5f}};
  const std::vector<Vec2> points = board.BonusPoints();
  ASSERT_EQ(points.size(), expected.size());
  for (size_t i = 0; i < points.size(); ++i) {
    EXPECT_NEAR(points[i].x, expected[i].x * h, 0.01f) << i;
    EXPECT_NEAR(points[i].y, expected[i].y * v, 0.01f) << i;
  }
}

// The slots' wins are of the kinds 3, 2, 1, 0, 0, 0, 1, 2, 3.
TEST(EffectZones, LightUpChipsOnTheirWayToAWin) {
  PlayedPlinko game;
  // Nine slots, but seven runs of equal kinds: 3, 2, 1, 0, 1, 2, 3.
  EXPECT_EQ(game.menu->node().GetAllInChildren<EffectZone>().size(), 7u);
  for (int i = 0; i < 50; ++i) game.menu->Play(false);
  EXPECT_TRUE(game.WaitUntil(
      [&] {
        return std::ranges::any_of(game.machine().chipSpawner->ActiveChips(), [](PlinkoChip* chip) {
          return chip->zoneEffects.front().effects.front()->active();
        });
      },
      5));
}

// Refused without a connection, they wait for the next play, which costs nothing either, also in the next run. The one
// after it has a price again.
TEST(FreeBalls, CostNothingAlsoWhenTheyHaveToWait) {
  const Engine::Options options{.dataFolder = TestFolder("free_balls"), .utcNowMs = 1'700'000'000'000};
  for (const bool isOffline : {false, true}) {
    std::filesystem::remove_all(options.dataFolder);
    auto game = std::make_unique<PlayedPlinko>(options);
    MenuManager::Navigate(MenuType::FreeBalls);
    game->Wait(1);
    auto* offer = static_cast<BaseRewardedFeatureMenu*>(MenuManager::Service().GetMenu(MenuType::FreeBalls));
    ServiceSwitches::Get().offline = isOffline;
    offer->rewardedVideoButton->VideoCompleted({});
    game->Wait(0.5);
    EXPECT_GT(game->account->LastFreeBallsUsageTime(), 0) << "they need a rest";
    if (isOffline) {
      EXPECT_FALSE(game->machine().IsRunning);
      Kill(game);
      // The new game can learn of the waiting balls from the data folder, and its first play must
      // drop them for nothing.
      game = std::make_unique<PlayedPlinko>(options);
      game->menu->OnPlayButtonClick();
    }
    EXPECT_EQ(game->machine().chipSpawner->ActiveChips().size(), 15u);
    EXPECT_EQ(game->Gems(), 1000);
    game->menu->OnPlayButtonClick();
    EXPECT_EQ(game->Gems(), 1000 - 20);
    // The 15 free chips and the one just paid for with 20 gems.
    EXPECT_EQ(game->machine().chipSpawner->ActiveChips().size(), 16u);
  }
}

}  // namespace
}  // namespace gems
