#include "app/PlayedApp.h"
#include "foundation/events/EconomyEvents.h"
#include "platform/services/PurchaseService.h"
#include "shell/config/GameConfigs.h"

namespace gems {
namespace {

using StartTest = PlayedApp;

TEST_F(StartTest, WelcomeGemsComeOnceAndStay) {
  Open("limbo");
  EXPECT_EQ(Gems(), 1000);
  Raise(GemSpentEvent{.Items = {{ProductType::Gem, 300}}, .Place = EconomyPlace::Play});
  seat.Wait(0.1);
  Kill();
  Open("limbo");
  EXPECT_EQ(Gems(), 700);
}

TEST_F(StartTest, NoServiceAnswersAndTheGameOpens) {
  app = std::make_unique<App>(TarvoApp::Limbo, Engine::Options{.dataFolder = folder});
  auto& world = ServiceSwitches::Get();
  world.offline = true;
  world.cloudWorks = world.gamesSignInWorks = false;
  world.config = ConfigTrouble::NoFetch;
  seat.Until("Play", 10);
  EXPECT_EQ(Gems(), 1000);
}

// Paid with real money: neither lost nor credited twice, whenever the app is killed.
TEST_F(StartTest, PurchaseSurvivesAKill) {
  Open("limbo");
  seat.Wait(10);  // the catalogue comes after the home screen
  auto& store = PurchaseService::Get();
  ASSERT_TRUE(store.IsLoaded());
  const InAppProduct* gems = nullptr;
  for (const InAppProduct& product : GameConfigs::Instance()->ProductList.Products) {
    if (product.Items.size() == 1 && product.Items[0].ProductType == ProductType::Gem) gems = &product;
  }
  ASSERT_TRUE(gems);
  const int64_t bought = gems->Items[0].Value;

  store.Buy(gems->ProductId);
  seat.Until("Buy", 5);
  seat.Tap("Buy");
  const int64_t expected = 1000 + bought;
  for (int frame = 0; frame < 300 && Gems() != expected; ++frame) app->engine.Frame(1.0 / 60);
  EXPECT_EQ(Gems(), expected);
  Kill();  // in the frame of the credit
  for (int start = 0; start < 2; ++start) {
    Open("limbo");
    seat.Wait(10);
    EXPECT_EQ(Gems(), expected) << "start " << start;
    Kill();
  }
}

}  // namespace
}  // namespace gems
