#include "app/PlayedClimb.h"

namespace gems {
namespace {

struct FishingTest : PlayedClimb {
  void SetUp() override {
    PlayedClimb::SetUp();
    OpenClimb(TarvoApp::Fishing);
  }
  // Until the fish can be caught.
  void Throw() {
    seat.Tap("Play");
    seat.Wait(0.9);
  }
};

// The round goes on, and neither the fish that gets away nor another press changes what was paid.
TEST_F(FishingTest, ACatchIsPaidAtOnceAndOnce) {
  const int64_t gems = Gems();
  Throw();
  seat.Wait(1);
  const int64_t won = CashOut("Catch");
  EXPECT_NEAR(won, 41, 2);
  EXPECT_EQ(Gems(), gems - 20 + won);
  for (int press = 0; press < 10; ++press) {
    menu->OnPlayButtonClick();
    seat.Wait(0.1);
  }
  EXPECT_EQ(menu->worth->amount(), won) << "the number goes on climbing";
  EXPECT_TRUE(menu->IsGameRunning());
  seat.Wait(0.6);  // at the pace at which it can be caught, the fish would still be on the line
  EXPECT_FALSE(menu->IsGameRunning());
  EXPECT_EQ(Gems(), gems - 20 + won);
}

TEST_F(FishingTest, AFishThatGetsAwayCostsTheStake) {
  const int64_t gems = Gems();
  seat.Tap("Play");
  menu->OnPlayButtonClick();  // there is nothing to catch yet
  seat.Wait(3);
  menu->OnPlayButtonClick();  // too late
  seat.Wait(3);
  EXPECT_FALSE(menu->IsGameRunning());
  EXPECT_EQ(Gems(), gems - 20);
}

TEST_F(FishingTest, AKillNeitherSavesNorCostsAnything) {
  const struct {
    const char* about;
    double thrown;  // seconds before the catch; 0: none
    double waited;
    int64_t lost;
  } kCases[] = {
      {"the fish pulls", 0, 1.5, 0}, {"it is caught", 1, 0.1, -21}, {"it has got away", 0, 3.2, 20}};
  for (const auto& each : kCases) {
    SCOPED_TRACE(each.about);
    const int64_t gems = Gems();
    Throw();
    seat.Wait(each.thrown);
    if (each.thrown > 0) CashOut("Catch");
    seat.Wait(each.waited);
    const int64_t left = GemsAfterKills([&] { OpenClimb(TarvoApp::Fishing); });
    EXPECT_NEAR(static_cast<double>(gems - left), static_cast<double>(each.lost), 2);
  }
}

}  // namespace
}  // namespace gems
