#include "app/PlayedApp.h"
#include "games/drop/flight/FlightMenu.h"

namespace gems {
namespace {

// Every flight climbs by 1x a second from 1x, and ends at 3x. The stake is 20.
std::string Record(const std::string& offers) {
  return R"({"bet_amounts": [20], "models_by_risk": [{"boards": [{"max_multiplier": 5, "max_time_ms": 4000,
      "ease_array": [1], "flight_data": [{"min_multiplier": 3, "max_multiplier": 3, "win_probability": 1}]}]}])" +
         offers + "}";
}

struct FlightTest : PlayedApp {
  FlightMenu* menu = nullptr;

  void OpenFlight(const std::string& offers = {}) {
    app = std::make_unique<App>(TarvoApp::Flight,
                                Engine::Options{.dataFolder = folder, .utcNowMs = 1'767'225'600'000});
    ServiceSwitches::Get().remoteValues["flight_model_v3"] = Json::Parse(Record(offers));
    seat.Until("Play", 10);
    // Until there are adverts.
    seat.Wait(10);
    menu = app->engine.scene.Find<FlightMenu>();
  }
  // What the button then says the player has got.
  int64_t CashOut() {
    seat.Tap("Cash out");
    const std::string reached = menu->ControlGroup().holdText->text();
    return FlightMenu::Reward(menu->CurrentBet(), std::stof(reached.substr(1)));
  }
  void Close(const char* popup) {
    seat.Until(popup, 5);
    seat.Wait(0.5);
    seat.Tap(popup);
    seat.Wait(1);
  }
};

TEST_F(FlightTest, PaysWhoCashesOutBeforeItFliesAway) {
  OpenFlight();
  const int64_t gems = Gems();
  seat.Tap("Play");
  seat.Wait(1);
  const int64_t won = CashOut();
  EXPECT_NEAR(won, 41, 1);
  Close("Collect");
  EXPECT_EQ(Gems(), gems - 20 + won);

  seat.Tap("Play");
  seat.Wait(2.2);
  EXPECT_TRUE(seat.Sees("Flew away"));
  menu->OnPlayButtonClick();
  Close("Continue");
  EXPECT_EQ(Gems(), gems - 40 + won);
  EXPECT_TRUE(seat.Sees("Play"));
}

TEST_F(FlightTest, AKillGivesBackWhatIsntDecidedAndKeepsWhatIs) {
  OpenFlight();
  int64_t gems = Gems();
  enum class When { InTheAir, AfterCashOut, AfterTheEnd };
  for (const When when : {When::InTheAir, When::AfterCashOut, When::AfterTheEnd}) {
    seat.Tap("Play");
    seat.Wait(when == When::AfterTheEnd ? 2.3 : 1);
    if (when == When::AfterCashOut) gems += CashOut() - 20;
    if (when == When::AfterTheEnd) gems -= 20;
    for (int start = 0; start < 2; ++start) {
      Kill();
      OpenFlight();
      EXPECT_EQ(Gems(), gems) << static_cast<int>(when);
    }
  }
}

TEST_F(FlightTest, InsuranceLetsOneFlightGoFurther) {
  const std::string offer = R"(, "insurance": {"play_count_interval": 0, "insurance_multiplier": 1})";
  OpenFlight(offer);
  int64_t gems = Gems();
  seat.Tap("Play");
  seat.Until("No thanks", 3);
  Kill();
  OpenFlight(offer);
  EXPECT_EQ(Gems(), gems) << "the stake of a flight that never began";

  for (const bool isInsured : {true, false}) {
    seat.Tap("Play");
    Close(isInsured ? "Watch a video" : "No thanks");
    if (isInsured) seat.Until("Insured: x1.00", 40);
    seat.Wait(1.5);
    EXPECT_EQ(menu->machine->IsClimbing(), isInsured);
    gems -= 20;
    if (isInsured) gems += CashOut();
    Close(isInsured ? "Collect" : "Continue");
    EXPECT_EQ(Gems(), gems);
  }
}

TEST_F(FlightTest, AFreeFlightCostsNothingAndPaysForItsOwnStake) {
  OpenFlight(R"(, "free_flight": {"play_count_interval": 0, "bet_amount": 500})");
  int64_t gems = Gems();
  for (const bool isFree : {true, false}) {
    seat.Tap("Play");
    Close(isFree ? "Watch a video" : "No thanks");
    seat.Until("Cash out", 40);
    seat.Wait(0.5);
    EXPECT_EQ(Gems(), isFree ? gems : gems - 20);
    const int64_t won = CashOut();
    EXPECT_GE(won, isFree ? 500 : 20);
    Close("Collect");
    EXPECT_EQ(Gems(), gems += won - (isFree ? 0 : 20));
  }
}

// What is paid back to a player who always cashes out at the same multiplier, over a hundred thousand rounds of
// each built-in board.
TEST(FlightOddsTest, EveryTargetPaysBackAlmostTheStake) {
  constexpr struct {
    float target;
    double low, medium, high, tolerance;
    bool isOnLongBoardOnly = false;
  } kShares[] = {{1.2f, 0.965, 0.950, 0.925, 0.005},
                 {2, 0.965, 0.950, 0.925, 0.009},
                 {5, 0.975, 0.975, 0.960, 0.019},
                 {9.9f, 0.952, 0.973, 0.973, 0.028},
                 {50, 0.953, 0.972, 0.972, 0.065, true}};
  Engine engine{{}};
  Random::Default().Seed(1);
  for (const char* file : {"config/flight_model_v3.json", "config/fishing/flight_model_v3.json"}) {
    const auto model = FromJson<FlightModel>(engine.resources.Read(file));
    ASSERT_EQ(model.ModelsByRisk.size(), 3);
    for (size_t risk = 0; risk < 3; ++risk) {
      for (const FlightBoardModel& board : model.ModelsByRisk[risk].Boards) {
        EndPoints endPoints(board, {});
        std::vector<float> ends(100'000);
        for (float& end : ends) end = endPoints.Draw();
        for (const auto& [target, low, medium, high, tolerance, isOnLongBoardOnly] : kShares) {
          if (isOnLongBoardOnly && board.MaxMultiplier < target) continue;
          const auto won = std::ranges::count_if(ends, [&](float end) { return end > target; });
          EXPECT_NEAR(static_cast<double>(won) / 100'000 * target, (std::array{low, medium, high}[risk]), tolerance)
              << file << ": " << target << " on risk " << risk << " of " << board.MaxMultiplier;
        }
      }
    }
  }
}

}  // namespace
}  // namespace gems
