#include "app/PlayedApp.h"
#include "games/specialty/brennel/BrennelMenu.h"
#include "platform/data/Amounts.h"

namespace gems {
namespace {

struct BrennelTest : PlayedApp {
  BrennelMenu& Menu() { return *app->engine.scene.Find<BrennelMenu>(); }
  BrennelMachine& Machine() { return *Menu().machine; }
  void ShootAt(int point) { Machine().shootPoints[static_cast<size_t>(point)]->OnShoot(); }
  void WaitForShot() {
    for (int i = 0; i < 100 && !Machine().IsReadyToUse(); ++i) seat.Wait(0.1);
  }
};

// Whoever hammers on the goal pays for one shot at a time.
TEST_F(BrennelTest, AShotPaysWhatItsPointSays) {
  Open("brennel");
  int goals = 0, saves = 0;
  for (int shot = 0; shot < 12; ++shot) {
    const int64_t before = Gems();
    ShootAt(0);
    ShootAt(5);
    seat.Tap("Play");
    EXPECT_EQ(Gems(), before - 20);
    WaitForShot();
    const int64_t gain = Gems() - before;
    EXPECT_TRUE(gain == -20 || gain == 34 - 20) << gain;
    ++(gain < 0 ? saves : goals);
    EXPECT_FALSE(Menu().IsGameRunning());
  }
  EXPECT_GT(goals, 0);
  EXPECT_GT(saves, 0);
}

// A hundred thousand shots at each kind of point.
TEST(BrennelOddsTest, EveryPointPaysBackItsShare) {
  Engine engine{{}};
  Random::Default().Seed(1);
  const auto model = FromJson<BrennelModel>(engine.resources.Read("config/brennel/brennel_model.json"));
  constexpr struct {
    int point;
    double shares[3], strays[3];
  } kPoints[] = {{0, {0.949, 0.948, 0.948}, {0.008, 0.011, 0.016}},
                 {2, {0.950, 0.950, 0.949}, {0.007, 0.010, 0.015}},
                 {5, {0.949, 0.952, 0.948}, {0.006, 0.008, 0.013}}};
  const auto& risks = model.Segments.front().Boards.back().Risks;
  ShootPoint& point = *engine.scene.root().Build("Point", BuildShootPoint).Get<ShootPoint>();
  for (const auto& kind : kPoints) {
    for (size_t risk = 0; risk < risks.size(); ++risk) {
      const ShootPointModel& odds = risks[risk].ShootPoints.at(static_cast<size_t>(kind.point));
      point.Configure(odds, odds.Multiplier, ShootPointVisuals::Default);
      constexpr int kShots = 100'000, kBet = 100;
      int64_t paid = 0;
      for (int i = 0; i < kShots; ++i) paid += BrennelShot{point, point.IsGoal()}.Reward(kBet);
      EXPECT_NEAR(static_cast<double>(paid) / kBet / kShots, kind.shares[risk], kind.strays[risk])
          << "point " << kind.point << ", risk " << risk;
    }
  }
}

}  // namespace
}  // namespace gems
