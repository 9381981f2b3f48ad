#include <numeric>

#include "app/PlayedApp.h"
#include "games/board/tembrik/TembrikMenu.h"
#include "platform/data/Amounts.h"

namespace gems {
namespace {

struct TembrikTest : PlayedApp {
  TembrikMenu& Menu() { return *app->engine.scene.Find<TembrikMenu>(); }
};

// Each arrow has its own stake: they pay one after the other, and the bet stays until the last one has hit.
TEST_F(TembrikTest, SeveralArrowsFlyAtOnce) {
  Open("tembrik");
  const int64_t before = Gems();
  for (int arrow = 0; arrow < 3; ++arrow) {
    ASSERT_TRUE(Menu().Play(false));
    seat.Wait(0.1);
  }
  EXPECT_EQ(Gems(), before - 30);
  EXPECT_TRUE(Menu().IsGameRunning());
  seat.Wait(0.1);  // the first one has hit
  EXPECT_TRUE(Menu().IsGameRunning());
  seat.Wait(1);
  EXPECT_FALSE(Menu().IsGameRunning());
}

// What was drawn counts, once, whether the arrows have arrived or not.
TEST_F(TembrikTest, AKillWhileArrowsFlyChangesNothing) {
  Open("tembrik");
  int64_t played = 0, killed = 0;
  for (int round = 0; round < 20; ++round) {
    Random::Default().Seed(round);
    const int64_t before = Gems();
    const bool isKilled = round % 2;
    Menu().Play(false);
    Menu().Play(false);
    isKilled ? app->engine.Frame(1.0 / 60) : seat.Wait(1);
    const int64_t landed = Gems();
    Kill();
    Open("tembrik");
    const int64_t gain = Gems() - before;
    if (!isKilled) EXPECT_EQ(Gems(), landed);
    EXPECT_GE(gain, -20);
    (isKilled ? killed : played) += gain + 20;
  }
  EXPECT_GT(played, 0);
  EXPECT_GT(killed, 0);
}

// Sixty thousand arrows at each of the built-in record's targets.
TEST(TembrikOddsTest, EveryTargetPaysBackTheSame) {
  Engine engine{{}};
  Random::Default().Seed(1);
  const auto model = FromJson<TembrikModel>(engine.resources.Read("config/tembrik/game_machine_model.json"));
  auto& machine = *engine.scene.root()
                       .Build("Machine",
                              [](Node& parts) {
                                auto& shooter = parts.Add<ArrowMachine>();
                                shooter.target = AddTembrikTarget(parts, {});
                                shooter.arrowContainer = parts;
                              })
                       .Get<ArrowMachine>();
  constexpr double kStrays[] = {0.032, 0.060, 0.100};
  for (const TembrikBoardModel& board : model.Segments.front().Boards) {
    for (size_t risk = 0; risk < board.Risks.size(); ++risk) {
      machine.Setup(board.Risks[risk], "draws", 0);
      constexpr int kArrows = 60'000, kBet = 100;
      int64_t paid = 0;
      for (int i = 0; i < kArrows; ++i) paid += TimesTruncated(kBet, machine.DrawSector()->multiplier());
      EXPECT_NEAR(static_cast<double>(paid) / kBet / kArrows, 0.96, kStrays[risk]);
    }
  }
}

}  // namespace
}  // namespace gems
