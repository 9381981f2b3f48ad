#include "shell/profile/PurchaseDelivery.h"

#include <gtest/gtest.h>

#include <filesystem>

#include "TestFolder.h"
#include "foundation/events/FeatureEvents.h"
#include "platform/app/Engine.h"
#include "platform/services/PhoneDialogs.h"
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
  void Start() {
    engine = std::make_unique<Engine>(Engine::Options{.dataFolder = folder});
    account = Owned<AccountViewModel>::Make();
    account->InitializeAccount();
    account->InitializeInventory();
    delivery = Owned<PurchaseDelivery>::Make(*account);
    GameConfigs& configs = GameConfigs::Instance();
    configs.TarvoApp = TarvoApp::Limbo;
    configs.Games = {GameKind::Of<Json>("limbo_model", {TarvoApp::Limbo})};
    RemoteConfigManager::InitializeAsync().Forget();
    configs.Load().Forget();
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

  void Buy(const std::string& productId) {
    PurchaseService::Get().Buy(productId);
    Wait(0.1);
    PhoneDialogs::Get().Answer(0);
    Wait(0.1);
  }
  // The chain answers a purchase at once, and credits the step some seconds later.
  void BuyStep(const std::string& productId) {
    PurchaseService::Get().onPurchaseCompleted.Add(*account, [](const PurchaseNotice& notice) {
      Raise(EndlessChainItemClaimEvent{.ProductId = notice.ProductId});
    });
    Buy(productId);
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
  constexpr int64_t kReward = 5000;
  BuyStep("chain_step_1");
  CreditStep(50);  // of another step, whose popup came first
  Kill();
  Start();
  EXPECT_EQ(Gems(), 50 + kReward);

  BuyStep("chain_step_1");
  CreditStep(kReward, "chain_step_1");
  Kill();
  Start();
  EXPECT_EQ(Gems(), 50 + 2 * kReward);
}

// The chain was closed before the player had paid.
TEST_F(PurchaseDeliveryTest, AStepThatNobodyClaimsIsDeliveredAtOnce) {
  Buy("chain_step_2");
  EXPECT_EQ(Gems(), 20'000);
  Kill();
  Start();
  EXPECT_EQ(Gems(), 20'000);
}

}  // namespace
}  // namespace gems
