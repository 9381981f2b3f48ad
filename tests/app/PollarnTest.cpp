#include "app/PlayedApp.h"
#include "games/board/pollarn/PollarnMainMenu.h"
#include "platform/data/Format.h"

namespace gems {
namespace {

// One road, of which each lane says what it pays and whether the hen survives it.
struct PollarnTest : PlayedApp {
  struct Lane {
    float multiplier;
    bool isSafe = true;
  };
  void OpenRoad(const std::vector<Lane>& lanes, int64_t bet = 50, std::string_view rules = "") {
    std::string road;
    for (const Lane& lane : lanes) {
      road += Format("{0}{{\"lane_by_risk\": [{{\"multiplier\": {1}, \"probability\": {2}}}]}}", road.empty() ? "" : ", ",
                     lane.multiplier, lane.isSafe ? 1 : 0);
    }
    std::ofstream(folder + "/remote.json")
        << R"({"tutorials": {"tutorials_data": []}, "auto_lb": [], "pollarn_model_v2": {"finish_show_chance": 0, "bets": [)"
        << bet << R"(], "roads": [{"chance_items": [)" << road << "]}]" << rules << "}}";
    Open("pollarn");
  }
  PollarnMainMenu& Menu() { return *app->engine.scene.Find<PollarnMainMenu>(); }
  void Go() {
    seat.Tap(Menu().IsRoundOpen() ? "Go" : "Play");
    seat.Wait(1);
  }
};

TEST_F(PollarnTest, ALaneIsWorthItsStakeTimesItsMultiplierWithoutTheFraction) {
  constexpr struct {
    int64_t bet;
    float multiplier;
    int64_t won;
  } kCases[] = {{50, 2.1f, 104}, {100, 2.34f, 233}};
  for (const auto& [bet, multiplier, won] : kCases) {
    OpenRoad({{1.1f}, {multiplier}, {9}}, bet);
    const int64_t before = Gems();
    Go();
    Go();
    seat.Tap("Collect");
    seat.Wait(4);
    seat.Tap("Collect");
    seat.Wait(1);
    EXPECT_EQ(Gems(), before - bet + won);
    app.reset();
  }
}

TEST_F(PollarnTest, WhoIsHitLosesTheStakeAndNothingElse) {
  OpenRoad({{2}, {3, false}, {4}});
  for (int round = 0; round < 5; ++round) {
    const int64_t before = Gems();
    Go();
    EXPECT_TRUE(Menu().IsRoundOpen());
    Go();
    seat.Wait(2);
    EXPECT_EQ(Gems(), before - 50);
    EXPECT_FALSE(Menu().IsGameRunning());
  }
}

}  // namespace
}  // namespace gems
