/*
 * Takes the player's profile through events, restarts and damaged data, on a real folder. Spend
 * and Grant raise the events that move the balance, Frame commits what was raised, and Kill
 * followed by Start builds everything again on the same folder, so later reads show what was
 * really stored. SetUp empties the folder only before the first Start; a restart within a test
 * finds what the test left.
 */
#include <gtest/gtest.h>

#include <filesystem>

#include "TestFolder.h"
#include "foundation/events/PlayEvents.h"
#include "platform/app/Engine.h"
#include "shell/profile/AccountViewModel.h"

namespace gems {
namespace {

// What the app does with the profile, without the rest of the app.
struct ProfileTest : testing::Test {
  std::string folder = TestFolder("profile");
  std::unique_ptr<Engine> engine;
  Owned<AccountViewModel> account;
  std::vector<int64_t> changes;
  struct Ear : Object {
    std::vector<int64_t>& changes;
    explicit Ear(std::vector<int64_t>& changes) : changes(changes) {}
    void Hear(const BalanceChangedEvent& change) { changes.push_back(change.Amount); }
  };
  Owned<Ear> ear;

  void SetUp() override {
    std::filesystem::remove_all(folder);
    Start();
  }
  void TearDown() override { Kill(); }

  void Start() {
    engine = std::make_unique<Engine>(Engine::Options{.dataFolder = folder});
    // The ear listens before the account claims the first reward, or the welcome gems would go
    // unheard. Its list belongs to the fixture and outlives a restart.
    ear = Owned<Ear>::Make(changes);
    Observer::Get<BalanceChangedEvent>().Subscribe(*ear, &Ear::Hear);
    account = Owned<AccountViewModel>::Make();
    account->InitializeAccount();
    account->InitializeInventory();
    account->TryClaimFirstSessionReward();
  }
  // Without any farewell; what the last frame committed is all there is.
  void Kill() {
    // The reverse of Start: the account and the ear go while the engine they were made under still
    // exists.
    account.Reset();
    ear.Reset();
    engine.reset();
  }
  void Frame() { engine->Frame(1.0 / 60); }
  static void Spend(int64_t gems) {
    Raise(GemSpentEvent{.Items = {{ProductType::Gem, gems}}, .Place = EconomyPlace::Play});
  }
  static void Grant(int64_t gems) {
    Raise(GemPurchasedEvent{.Items = {{ProductType::Gem, gems}}, .Place = EconomyPlace::Play});
  }
};

TEST_F(ProfileTest, TheWelcomeGemsComeOnce) {
  EXPECT_EQ(account->SoftCurrencyBalance(), 1000);
  EXPECT_EQ(account->LeaderboardScore(), 1000);
  EXPECT_EQ(changes, (std::vector<int64_t>{1000}));
  // Down to exactly nothing, since a stored zero must not be taken for a missing balance and bring
  // the welcome again.
  Spend(1000);
  Frame();
  Kill();
  Start();
  EXPECT_EQ(account->SoftCurrencyBalance(), 0);
  EXPECT_FALSE(account->IsFirstSession());
}

TEST_F(ProfileTest, AKillLosesNoMoreThanTheFrameAndNeverHalfOfIt) {
  Frame();
  Spend(100);
  EXPECT_EQ(account->SoftCurrencyBalance(), 900);  // inside the raise
  Raise(PlayerDataUpdateRequestEvent{.Key = PlayerDataKeys::Level, .Value = 4});
  Frame();
  Grant(50);  // the app dies in the middle of this frame
  Kill();
  Start();
  // 1000 - 100 was committed together with the level. The 50 never saw the end of a frame, so 950
  // would be wrong here.
  EXPECT_EQ(account->SoftCurrencyBalance(), 900);
  EXPECT_EQ(account->LeaderboardScore(), 900);
  EXPECT_EQ(account->Level(), 4);
}

TEST_F(ProfileTest, BatchesStopAtWhatThePlayerNeverOwned) {
  // The player has no special wheel, so the batch fails there, but the gems added before it stay:
  // 1000 + 10 = 1010. No change of balance is announced for them.
  EXPECT_FALSE(account->inventory()
                   .CreateOperation()
                   .AddItems({{ProductType::Gem, 10}, {ProductType::Gem, 0}})
                   .SubtractItems({{ProductType::SpecialWheel, 1}})
                   .Execute());
  EXPECT_EQ(account->SoftCurrencyBalance(), 1010);
  EXPECT_EQ(changes, (std::vector<int64_t>{1000}));
  Spend(2000);
  // Spending isn't held at zero: 1010 - 2000 leaves a debt.
  EXPECT_EQ(account->SoftCurrencyBalance(), -990);
  Grant(INT64_MAX);
  Grant(INT64_MAX);
  // The second grant would overflow, so the balance stops at the largest value instead of turning
  // negative.
  EXPECT_EQ(account->SoftCurrencyBalance(), INT64_MAX);
}

TEST_F(ProfileTest, ADamagedDocumentIsKeptAndBringsNoSecondWelcome) {
  Spend(400);
  Frame();
  // The inner text lacks its closing brace. Only this document is lost: the level falls back to 1,
  // while the gems are still 1000 - 400.
  engine->store->SetText("user_properties", R"({"d":"{\"lv\":3"})");
  Kill();
  Start();
  EXPECT_EQ(account->SoftCurrencyBalance(), 600);
  EXPECT_EQ(engine->store->GetText("user_properties_damaged"), R"({"d":"{\"lv\":3"})");
  EXPECT_EQ(account->Level(), 1);
}

TEST_F(ProfileTest, GemsWhoseAmountIsDamagedDoNotBecomeZero) {
  Spend(400);
  Frame();
  // Both layers are valid JSON and just the name of the amount is spoilt, so a lenient reader
  // would find zero gems. The whole document counts as damaged instead, and the player begins with
  // 1000 again.
  const std::string damaged = R"({"d":"{\"Gem\":{\"product_type\":0,\"v?lue\":600}}"})";
  engine->store->SetText("owned_products", damaged);
  Kill();
  Start();
  EXPECT_EQ(account->SoftCurrencyBalance(), 1000);
  EXPECT_EQ(engine->store->GetText("owned_products_damaged"), damaged);
}

// A screen that reads such a value must still open.
TEST_F(ProfileTest, ValuesInAnotherFormReadAsWhatTheyMeanOrAsNothing) {
  const auto store = [](const char* key, Json value) {
    Raise(PlayerDataUpdateRequestEvent{.Key = key, .Value = std::move(value)});
  };
  store(PlayerDataKeys::NextFortuneWheelRunTime, 1.7e12);
  EXPECT_EQ(account->NextFortuneWheelRunTime(), 1'700'000'000'000);
  store(PlayerDataKeys::DailyRewardUsage, R"({"last_claimed_day_index":2})");
  EXPECT_EQ(account->DailyRewardUsage().LastClaimedDayIndex, 2);
  // Plain text, JSON that is cut off, and a number where a record belongs: each must read as the
  // default, not throw.
  for (const Json& broken : {Json("abc"), Json("["), Json(5)}) {
    store(PlayerDataKeys::DailyRewardUsage, broken);
    EXPECT_EQ(account->DailyRewardUsage().LastClaimedDayIndex, -1) << broken.Text();
    store(PlayerDataKeys::LastUnlockedRiskIndexByBoard, broken);
    EXPECT_EQ(account->UnlockedRiskFactorByBoard(), std::vector{0}) << broken.Text();
  }
}

TEST_F(ProfileTest, ALaterLeaderboardBeginsAtZero) {
  Raise(LeaderboardResetEvent{.VersionId = "a"});
  // The first version the account hears of has nothing before it to replace, so the score stays; a
  // different one clears it.
  EXPECT_EQ(account->LeaderboardScore(), 1000);
  Raise(LeaderboardResetEvent{.VersionId = "b"});
  EXPECT_EQ(account->LeaderboardScore(), 0);
}

}  // namespace
}  // namespace gems
