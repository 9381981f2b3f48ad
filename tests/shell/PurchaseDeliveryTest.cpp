/*
 * Follows a purchase from the phone's dialog to the player's gems, with the app dying in between.
 * Buy starts it, answers the dialog and runs frames; the delivery credits the items at once,
 * unless the endless chain claims the product while the notice goes round. A claimed step waits
 * for the GemPurchasedEvent that names it, and if the app dies first, the next Start delivers it.
 */
#include "shell/profile/PurchaseDelivery.h"

#include <gtest/gtest.h>

#include <filesystem>

#include "TestFolder.h"
#include "foundation/events/FeatureEvents.h"
#include "platform/app/Engine.h"
#include "platform/services/PhoneDialogs.h"
#include "platform/services/ServiceSwitches.h"
#include "shell/config/GameConfigs.h"
#include "shell/config/RemoteConfigManager.h"

namespace gems {
namespace {

struct PurchaseDeliveryTest : testing::Test {
  std::string folder = TestFolder("purchases");
  std::unique_ptr<Engine> engine;
  Owned<AccountViewModel> account;
  Owned<PurchaseDelivery> delivery;

  void SetUp() override {
    std::filesystem::remove_all(folder);
    Start();
  }
  void TearDown() override { Kill(); }

  // Up to the moment at which the app store has told its prices.
  void Start(bool isOffline = false) {
    engine = std::make_unique<Engine>(Engine::Options{.dataFolder = folder});
    // Set before the account, the configs and the catalogue are started, so that none of them
    // begins with a connection.
    ServiceSwitches::Get().offline = isOffline;
    account = Owned<AccountViewModel>::Make();
    account->InitializeAccount();
    account->InitializeInventory();
    // The delivery works on this account, so it is made after it and is the first to go in Kill.
    delivery = Owned<PurchaseDelivery>::Make(*account);
    GameConfigs& configs = GameConfigs::Instance();
    configs.TarvoApp = TarvoApp::Limbo;
    configs.Games = {GameKind::Of<Json>("limbo_model", {TarvoApp::Limbo})};
    RemoteConfigManager::InitializeAsync().Forget();
    configs.Load().Forget();
    // The configs get half a second of frames before the catalogue is asked for.
    Wait(0.5);
    PurchaseService::Get().LoadCatalogue();
    Wait(1);
  }
  void Kill() {
    delivery.Reset();
    account.Reset();
    engine.reset();
  }
  void Wait(double seconds) {
    for (; seconds > 0; seconds -= 0.02) engine->Frame(0.02);
  }

  void Buy(const InAppProduct& product) {
    PurchaseDelivery::Buy(product);
    // The dialog needs a few frames to come up before it can be answered.
    Wait(0.1);
    PhoneDialogs::Get().Answer(0);
    Wait(0.1);
  }
  // The chain answers a purchase at once, and credits the step some seconds later.
  void BuyStep(const std::string& productId, int64_t gems) {
    // The claim is raised inside the notice, as the delivery has to know of it before it credits
    // anything. The handler is removed afterwards, so that a later plain purchase isn't claimed.
    PurchaseService::Get().onPurchaseCompleted.Add(*account, [](const PurchaseNotice& notice) {
      Raise(EndlessChainItemClaimEvent{.ProductId = notice.ProductId});
    });
    Buy({.ProductId = productId, .Items = {{ProductType::Gem, gems}}});
    PurchaseService::Get().onPurchaseCompleted.RemoveAll(*account);
  }
  void CreditStep(int64_t gems, const std::string& productId = "") {
    Raise(GemPurchasedEvent{
        .Items = {{ProductType::Gem, gems}}, .Place = EconomyPlace::EndlessChain, .ProductId = productId});
    Wait(0.1);
  }
  int64_t Gems() const { return account->SoftCurrencyBalance(); }
};

TEST_F(PurchaseDeliveryTest, APaidStepOfTheChainIsCreditedOnceWheneverTheAppDies) {
  constexpr int64_t kReward = 700;  // as shown, whatever the chain gives for it now
  BuyStep("chain_step_1", kReward);
  // It names no product, so it must not settle the open step. After the restart both are there: 50
  // + 700 = 750.
  CreditStep(50);  // of another step, whose popup came first
  Kill();
  Start();
  EXPECT_EQ(Gems(), 50 + kReward);

  BuyStep("chain_step_1", kReward);
  // This credit names the step and closes it. The restart must add nothing: 750 + 700 = 1450, not
  // 2150.
  CreditStep(kReward, "chain_step_1");
  Kill();
  Start();
  EXPECT_EQ(Gems(), 50 + 2 * kReward);
}

// The chain was closed before the player had paid.
TEST_F(PurchaseDeliveryTest, AStepThatNobodyClaimsIsDeliveredAtOnce) {
  Buy({.ProductId = "chain_step_2", .Items = {{ProductType::Gem, 700}}});
  EXPECT_EQ(Gems(), 700);
  Kill();
  Start();
  EXPECT_EQ(Gems(), 700);
}

TEST_F(PurchaseDeliveryTest, ThePlayerGetsWhatHeWasShownAndOnlyWhatHePaidFor) {
  // The product list gives 5000 gems for this id. The 9000 differ on purpose, to show that the
  // items handed to Buy are what counts.
  const InAppProduct shown{.ProductId = "gems_5k",
                           .Items = {{ProductType::Gem, 9000}, {ProductType::RemoveAds, 1}},
                           .Places = {"store"}};
  std::vector<PurchaseNotice> notices;
  PurchaseService::Get().onPurchaseCompleted.Add(*account,
                                                 [&](const PurchaseNotice& n) { notices.push_back(n); });
  ServiceSwitches::Get().purchases = PurchaseTrouble::Declined;
  Buy(shown);
  EXPECT_EQ(Gems(), 0);

  ServiceSwitches::Get().purchases = PurchaseTrouble::None;
  Buy(shown);
  EXPECT_EQ(Gems(), 9000);
  EXPECT_TRUE(account->HasRemoveAds());
  // Stores may report a purchase again.
  PurchaseService::Get().onPurchaseCompleted(notices.back());
  // The same notice a second time adds nothing; otherwise there would be 18000.
  EXPECT_EQ(Gems(), 9000);
}

// An older version sold it, and was gone before it could hand it over.
TEST_F(PurchaseDeliveryTest, WhatIsOpenComesWithTheConnection) {
  // The entry holds no items, so the amount has to come from the product list, which gives 5000.
  engine->store->SetText("purchases.unfinished", R"([{"id": "1", "product_id": "gems_5k"}])");
  Kill();
  Start(true);
  // Offline, the purchase stays open and is neither credited nor dropped.
  EXPECT_EQ(Gems(), 0);
  ServiceSwitches::Get().offline = false;
  Wait(1);
  EXPECT_EQ(Gems(), 5000);
}

}  // namespace
}  // namespace gems
