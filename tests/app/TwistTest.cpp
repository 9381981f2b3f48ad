#include "app/PlayedApp.h"
#include "games/specialty/twist/TwistMenu.h"
#include "platform/data/Amounts.h"

namespace gems {
namespace {

struct TwistTest : PlayedApp {
  TwistMenu& Menu() { return *app->engine.scene.Find<TwistMenu>(); }
  int64_t Worth() { return TimesTruncated(20, Menu().machine->rings().Multiplier(PayoutType::All)); }
};

// Hammering on everything: each spin costs one stake, and each collect pays once.
TEST_F(TwistTest, NothingIsPaidTwiceHoweverFastThePlayerIs) {
  Open("twist");
  int collects = 0;
  for (int spin = 0; spin < 40 && Gems() > 100; ++spin) {
    const int64_t before = Gems();
    EXPECT_TRUE(Menu().Play(false));
    EXPECT_FALSE(Menu().Play(false));
    Menu().OnAllPayoutClicked();
    EXPECT_EQ(Gems(), before - 20) << "nothing can be collected during a spin";
    seat.Wait(3.5);
    const int64_t worth = Worth();
    Menu().OnAllPayoutClicked();
    Menu().OnAllPayoutClicked();
    seat.Wait(1.5);
    if (!seat.Sees("Collect")) continue;
    ++collects;
    seat.Wait(1.5);
    seat.Tap("Collect");
    seat.Wait(1.5);
    EXPECT_GE(Gems(), before - 20 + worth);
  }
  EXPECT_GT(collects, 5);
}

TEST_F(TwistTest, AKillGivesBackWhatTheRingsAreWorth) {
  Open("twist");
  int paid = 0;
  for (int kill = 0; kill < 12; ++kill) {
    seat.Tap("Play");
    seat.Wait(kill % 3 == 0 ? 0.05 : kill % 3 == 1 ? 1.5 : 3.5);
    const int64_t before = Gems(), worth = Worth();
    Kill();
    Open("twist");
    EXPECT_EQ(Gems(), before + worth);
    EXPECT_FALSE(Menu().IsGameRunning());
    paid += worth > 0;
  }
  EXPECT_GT(paid, 3);
}

TwistRiskModel LadderOf(int steps, float instant, int rewind) {
  RingModel ring{.RewindStepCount = rewind};
  for (int i = 1; i < steps; ++i) ring.Steps.push_back({RingStepType::Regular, 1.0f + static_cast<float>(i)});
  ring.Steps.push_back({RingStepType::InstantReward, instant});
  return {.WinPercentages = {1}, .Rings = {ring, ring, ring}};
}

TEST(TwistRingsTest, ARingThatReachesItsInstantRewardSlidesBack) {
  const TwistRiskModel risk = LadderOf(6, 6, 3);
  TwistRings rings;
  rings.Configure(risk, false);
  rings.Spin(ElementType::Blue, 5);
  rings.Spin(ElementType::Green, 1);
  EXPECT_EQ(rings.Multiplier(PayoutType::All), 8);
  EXPECT_EQ(rings.Multiplier(PayoutType::Partial), 3) << "the top step of each";

  const auto landings = rings.Spin(ElementType::Blue, 1)[0];
  ASSERT_EQ(landings.size(), 2u);
  EXPECT_EQ(landings[0].StepIndex, 6);
  EXPECT_EQ(landings[0].Type, RingStepType::InstantReward);
  EXPECT_EQ(landings[1].StepIndex, 3);

  rings.Spin(ElementType::Black, 1);
  EXPECT_EQ(rings.ring(0).stepIndex(), 2);
  EXPECT_EQ(rings.ring(1).stepIndex(), 0);
  rings.StartOver(PayoutType::All);
  EXPECT_FALSE(rings.HasProgress());
}

// A hundred thousand spins of the built-in record by who collects after each hit.
TEST(TwistOddsTest, CollectingAtOncePaysBackTheStakes) {
  Engine engine{{}};
  Random::Default().Seed(1);
  const auto model = FromJson<TwistModel>(engine.resources.Read("config/twist/twist_model.json"));
  constexpr struct {
    double share, strays;
  } kRisks[] = {{0.938, 0.005}, {0.945, 0.007}, {0.945, 0.009}};
  for (const TwistBoardModel& board : model.Segments.front().Boards) {
    for (size_t risk = 0; risk < std::size(kRisks); ++risk) {
      const auto elements = DistributorCreation::CreateRandomDistribution(board.Risks[risk].WinPercentages, 1000);
      TwistRings rings;
      rings.Configure(board.Risks[risk], false);
      constexpr int kSpins = 100'000;
      double paid = 0;
      for (int i = 0; i < kSpins; ++i) {
        rings.Spin(static_cast<ElementType>(elements->GetValue()), 1);
        paid += rings.Multiplier(PayoutType::All);
        rings.StartOver(PayoutType::All);
      }
      EXPECT_NEAR(paid / kSpins, kRisks[risk].share, kRisks[risk].strays) << risk;
    }
  }
}

}  // namespace
}  // namespace gems
