/*
 * Plays flights by taps and waits and compares the gem balance after each way a flight can end:
 * cashed out, lost, insured, free or cut off by a kill. Tests that need a special board, bet or
 * offer set it before they open the game, and kill the app before they open it with another one. A
 * parameterized test repeats one flight for a table of presses. The last three tests do without a
 * player: they check the timing of the climb, the refusal of bad boards and what drawn end points
 * pay back.
 */
#include "app/PlayedClimb.h"
#include "frame/lobby/Lobby.h"
#include "games/drop/flight/FlightMenu.h"
#include "shell/config/RemoteConfigValues.h"
#include "ui/menus/MenuManager.h"

namespace gems {
namespace {

struct FlightTest : PlayedClimb {
  void OpenFlight() { OpenClimb(TarvoApp::Flight); }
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
  EXPECT_TRUE(seat.Sees("Too late"));
  // This press comes after the end and may neither pay nor take another stake: two stakes of 20
  // are gone and only the first win has come back.
  menu->OnPlayButtonClick();
  Close("Continue");
  EXPECT_EQ(Gems(), gems - 40 + won);
  EXPECT_TRUE(seat.Sees("Play"));
}

// It goes on behind another screen.
TEST_F(FlightTest, NothingCanCoverAClimb) {
  OpenFlight();
  EXPECT_FALSE(seat.Sees("Up to")) << "there is only one board";
  const Lobby& lobby = *menu->Get<Lobby>();
  seat.Tap("Play");
  seat.Wait(0.5);
  lobby.storeButton->Click();
  lobby.settingsButton->Click();
  EXPECT_EQ(MenuManager::Service().CurrentMenu(), MenuType::Main);
  CashOut();
  Close("Collect");
  lobby.settingsButton->Click();
  EXPECT_EQ(MenuManager::Service().CurrentMenu(), MenuType::Settings);
}

TEST_F(FlightTest, AKillGivesBackWhatIsntDecidedAndKeepsWhatIs) {
  OpenFlight();
  int64_t gems = Gems();
  enum class When { InTheAir, AfterCashOut, AfterTheEnd };
  // The expected sum runs on from pass to pass, so gems wrongly given or lost in one show in the
  // later ones too. A kill in the air brings the stake back, one after a cash-out leaves the win,
  // and one after the end leaves the stake lost.
  for (const When when : {When::InTheAir, When::AfterCashOut, When::AfterTheEnd}) {
    seat.Tap("Play");
    seat.Wait(when == When::AfterTheEnd ? 2.3 : 1);
    if (when == When::AfterCashOut) gems += CashOut() - 20;
    if (when == When::AfterTheEnd) gems -= 20;
    EXPECT_EQ(GemsAfterKills([&] { OpenFlight(); }), gems) << static_cast<int>(when);
  }
}

TEST_F(FlightTest, InsuranceLetsOneFlightGoFurther) {
  offers = R"(, "insurance": {"play_count_interval": 0, "insurance_multiplier": 1})";
  OpenFlight();
  int64_t gems = Gems();
  seat.Tap("Play");
  seat.Until("No thanks", 3);
  Kill();
  OpenFlight();
  EXPECT_EQ(Gems(), gems) << "the stake of a flight that never began";

  for (const bool isInsured : {true, false}) {
    seat.Tap("Play");
    Close(isInsured ? "Watch a video" : "No thanks");
    if (isInsured) seat.Until("Insured: x1.00", 40);
    // By 1.5 s the uninsured flight is over while the insured one still climbs. The wait starts at
    // the label because the video before it takes a time of its own.
    seat.Wait(1.5);
    EXPECT_EQ(menu->Machine().IsClimbing(), isInsured);
    gems -= 20;
    if (isInsured) gems += CashOut();
    Close(isInsured ? "Collect" : "Continue");
    EXPECT_EQ(Gems(), gems);
  }
}

TEST_F(FlightTest, AFreeFlightCostsNothingAndPaysForItsOwnStake) {
  offers = R"(, "free_flight": {"play_count_interval": 0, "bet_amount": 500})";
  OpenFlight();
  int64_t gems = Gems();
  for (const bool isFree : {true, false}) {
    seat.Tap("Play");
    Close(isFree ? "Watch a video" : "No thanks");
    seat.Until("Cash out", 40);
    seat.Wait(0.5);
    // The free flight leaves the balance alone, yet its win is reckoned on its own stake: from
    // x1.00 on that is at least 500, against 20 for the paid one.
    EXPECT_EQ(Gems(), isFree ? gems : gems - 20);
    const int64_t won = CashOut();
    EXPECT_GE(won, isFree ? 500 : 20);
    Close("Collect");
    EXPECT_EQ(Gems(), gems += won - (isFree ? 0 : 20));
  }

  seat.Tap("Play");
  Close("Watch a video");
  seat.Until("Cash out", 40);
  Kill();
  OpenFlight();
  EXPECT_EQ(Gems(), gems) << "a free flight has nothing to give back";
  EXPECT_EQ(menu->CurrentBet(), 20) << "nor does it begin again";
}

TEST_F(FlightTest, OffersComeAfterSoManyFlights) {
  // One sign stands for one flight, + where the offer came up. With an interval of 2 the insurance
  // comes with the second and fourth flights, the free flight with the third, after two have been
  // flown.
  for (const auto& [offer, expected] : {std::pair{"insurance", "-+-+"}, {"free_flight", "--+-"}}) {
    offers = std::string(R"(, ")") + offer + R"(": {"play_count_interval": 2})";
    OpenFlight();
    std::string offered;
    for (int flight = 0; flight < 4; ++flight) {
      seat.Tap("Play");
      seat.Wait(0.5);
      offered += seat.Sees("No thanks") ? '+' : '-';
      if (offered.back() == '+') Close("No thanks");
      Close("Continue");
    }
    EXPECT_EQ(offered, expected) << offer;
    Kill();
  }
}

TEST_F(FlightTest, CanBeCashedOutThoughShowingItFails) {
  OpenFlight();
  auto& machine = static_cast<FlightMachine&>(menu->Machine());
  // Without its character the machine has nothing to show the flight with when Play is tapped. It
  // is put back before the next wait, so only the start of the round runs without it.
  const auto character = std::exchange(machine.character, {});
  const int64_t gems = Gems();
  seat.Tap("Play");
  machine.character = character;
  seat.Wait(1);
  const int64_t won = CashOut();
  EXPECT_GT(won, 20);
  Close("Collect");
  EXPECT_EQ(Gems(), gems - 20 + won);
}

// Neither a frame that hangs nor a late tap or a kill costs him that.
TEST_F(FlightTest, WhoWaitsForTheTopOfTheBoardHasWon) {
  board = R"("max_multiplier": 2.5, "max_time_ms": 1500, "ease_array": [1],
      "flight_data": [{"min_multiplier": 2.5, "max_multiplier": 2.5, "win_probability": 1}])";
  const struct {
    TarvoApp edition;
    const char* button;
    bool isInsured = false;
  } kCases[] = {{TarvoApp::Flight, "Cash out"},
                {TarvoApp::Flight, "Cash out", true},
                {TarvoApp::Skarro, "Collect"},
                {TarvoApp::Fishing, "Catch"}};
  for (const auto& [edition, button, isInsured] : kCases) {
    // The fixture keeps its offers from pass to pass, so they are emptied again for the editions
    // that follow the insured case.
    offers = isInsured ? R"(, "insurance": {"play_count_interval": 0, "insurance_multiplier": 0.2})" : "";
    for (const double untilKilled : {0, 3}) {
      SCOPED_TRACE(std::string(EditionName(edition)) + (isInsured ? ", insured" : ""));
      OpenClimb(edition);
      const int64_t gems = Gems();
      seat.Tap("Play");
      if (isInsured) Close("Watch a video");
      seat.Until(button, 40);
      // At 1.3 s the climb of 1.5 s is still on, and the one long frame then carries it past the
      // top before the press arrives. The win is 20 x 2.5 = 50 in each case: the insured 0.2
      // doesn't lift it above the board's highest multiplier.
      seat.Wait(1.3);
      EXPECT_TRUE(menu->Machine().IsClimbing());
      app->engine.Frame(1);
      menu->OnPlayButtonClick();
      seat.Wait(untilKilled);
      EXPECT_EQ(GemsAfterKills([&] { OpenClimb(edition); }), gems - 20 + 50) << untilKilled;
      Kill();
    }
  }
}

// With what an insurance has added.
TEST_F(FlightTest, ALostFlightShowsWhatWasMissed) {
  board = R"("max_multiplier": 5, "max_time_ms": 4000, "ease_array": [1],
      "flight_data": [{"min_multiplier": 2.5, "max_multiplier": 2.5, "win_probability": 1}])";
  bet = 100;
  for (const bool isInsured : {false, true}) {
    if (isInsured) offers = R"(, "insurance": {"play_count_interval": 0, "insurance_multiplier": 0.2})";
    OpenFlight();
    const int64_t gems = Gems();
    seat.Tap("Play");
    if (isInsured) {
      Close("Watch a video");
      seat.Until("Insured: x0.20", 40);
    }
    seat.Wait(1.8);
    EXPECT_TRUE(seat.Sees(isInsured ? "2.70" : "2.50"));
    // The flight ends at 2.5, or at 2.7 with the insured 0.2, so a stake of 100 misses 250 or 270.
    // That sum is only shown; the balance loses the stake alone.
    seat.Until(isInsured ? "Missed 270" : "Missed 250", 5);
    seat.Wait(0.5);
    EXPECT_TRUE(seat.Sees("-100"));
    Close("Continue");
    EXPECT_EQ(Gems(), gems - 100);
    Kill();
  }
}

struct Press {
  std::string board;
  int64_t bet;
  float after;  // seconds
  int64_t won;  // 0: the flight goes on
};
struct FlightPressTest : FlightTest, testing::WithParamInterface<Press> {};

TEST_P(FlightPressTest, PaysWhatWasReachedButNeverMoreThanTheEnd) {
  const Press& press = GetParam();
  board = press.board;
  bet = press.bet;
  OpenFlight();
  const int64_t gems = Gems();
  seat.Tap("Play");
  seat.Wait(press.after);
  seat.Tap("Cash out");
  EXPECT_EQ(menu->Machine().IsClimbing(), press.won == 0);
  // A press that pays nothing leaves the flight in the air, so there is no win to collect.
  if (press.won == 0) return;
  Close("Collect");
  EXPECT_EQ(Gems(), gems - bet + press.won);
}

const std::string kFromNothing = R"("max_multiplier": 10, "max_time_ms": 20000, "ease_array": [1, 4, 9, 16],
    "flight_data": [{"min_multiplier": 0.5, "max_multiplier": 0.5, "win_probability": 1}])";
// From 1 s to 2 s the number reads 2.50.
const std::string kJustBelow =
    R"("max_multiplier": 5, "max_time_ms": 4000, "ease_array": [1.4955, 1.4966, 3, 4],
    "flight_data": [{"min_multiplier": 2.4962, "max_multiplier": 2.4962, "win_probability": 1}])";
// On the first board 10 gems are worth nothing after 0.5 s and 2 after 2 s, less than the stake.
// In the last case the climb is still just below 2.50 while the number reads 2.50, and 1000 gems
// pay 2500: what the player sees counts.
INSTANTIATE_TEST_SUITE_P(, FlightPressTest,
                         testing::Values(Press{kFromNothing, 10, 0.5f, 0}, Press{kFromNothing, 10, 2, 2},
                                         Press{std::string(PlayedClimb::kSteady), 20, 0.3f, 0},
                                         Press{kJustBelow, 1000, 1.2f, 2500}));

TEST(ClimbTest, ReachesItsEndPointsInTime) {
  Engine engine{{}};
  const auto model = FromJson<FlightModel>(engine.resources.Read("config/flight_model_v3.json"));
  const FlightBoardModel& board = model.ModelsByRisk[1].Boards[0];
  auto& machine = engine.scene.root().Add<BaseFlightMachine>();
  for (const auto& [end, seconds] : {std::pair{1.2f, 1.0f}, {2, 4.333f}, {4, 9}, {7, 12.568f}}) {
    // This asks for the reverse of the climb: not the multiplier at a time, but the time at which
    // a multiplier is reached. The climb gets faster, as 1.2 to 2 takes 3.333 s and 4 to 7 only
    // 3.568 s.
    machine.Config = {.TargetMultiplier = end,
                      .EndMultiplier = board.MaxMultiplier,
                      .TotalFlyDuration = 15s,
                      .EaseCurve = board.Climb()};
    EXPECT_NEAR(machine.CalculateTargetTime().count(), seconds, 0.001) << end;
  }
}

TEST(FlightModelTest, RefusesWhatCantBePlayed) {
  // The first board is valid and shows that a band may leave out its win_probability. Each of the
  // others changes one thing: a band that runs backwards, a top of 1 below the band's 3, and a
  // duration at the limit of a 32-bit integer.
  const auto board = [](const char* highest, const char* band, const char* longest = "4000") {
    return std::string(R"({"ease_array": [1], "max_time_ms": )") + longest + R"(, "max_multiplier": )" +
           highest + R"(, "flight_data": [{)" + band + "}]}";
  };
  EXPECT_NO_THROW(FromJson<FlightBoardModel>(board("5", R"("min_multiplier": 1, "max_multiplier": 3)")));
  EXPECT_ANY_THROW(FromJson<FlightBoardModel>(board("5", R"("min_multiplier": 3, "max_multiplier": 1)")));
  EXPECT_ANY_THROW(FromJson<FlightBoardModel>(board("1", R"("min_multiplier": 1, "max_multiplier": 3)")));
  EXPECT_ANY_THROW(
      FromJson<FlightBoardModel>(board("5", R"("min_multiplier": 1, "max_multiplier": 3)", "2147483647")));
}

// What is paid back to a player who always cashes out at the same multiplier, over a hundred thousand rounds
// of each built-in board.
TEST(FlightOddsTest, EveryTargetPaysBackAlmostTheStake) {
  // Each share is the part of the rounds won times the target: 0.965 at a target of 2 means that
  // about 48% of the flights go beyond it. The tolerance grows with the target because wins get
  // rarer and each weighs more; at 50 a single one moves the result by 0.0005.
  constexpr struct {
    float target;
    double low, medium, high, tolerance;
    bool isOnLongBoardOnly = false;
  } kShares[] = {{1.2f, 0.965, 0.950, 0.925, 0.008},
                 {2, 0.965, 0.950, 0.925, 0.015},
                 {5, 0.975, 0.975, 0.960, 0.029},
                 {9.9f, 0.952, 0.973, 0.973, 0.044},
                 {50, 0.953, 0.972, 0.972, 0.100, true}};
  Engine engine{{}};
  // The fixed seed makes the draws repeatable, but they run on through all boards, so another
  // order of the loops gives each board other end points.
  Random::Default().Seed(1);
  for (const char* edition : {"flight", "fishing"}) {
    const auto records = RemoteConfigValues::ReadBuiltIn(engine.resources, edition);
    const auto model = FromJsonValue<FlightModel>(records.at("flight_model_v3"));
    ASSERT_EQ(model.ModelsByRisk.size(), 3);
    for (size_t risk = 0; risk < 3; ++risk) {
      for (const FlightBoardModel& board : model.ModelsByRisk[risk].Boards) {
        EndPoints endPoints(board, {});
        std::vector<float> ends(100'000);
        for (float& end : ends) end = endPoints.Draw();
        for (const auto& [target, low, medium, high, tolerance, isOnLongBoardOnly] : kShares) {
          if (isOnLongBoardOnly && board.MaxMultiplier < target) continue;
          const auto won = std::ranges::count_if(ends, [&](float end) { return end > target; });
          EXPECT_NEAR(static_cast<double>(won) / 100'000 * target, (std::array{low, medium, high}[risk]),
                      tolerance)
              << edition << ": " << target << " on risk " << risk << " of " << board.MaxMultiplier;
        }
        // Whoever waits for the top wins when the end is exactly the top, which the strict
        // comparison above would not count. The share is again multiplied by the payout and has to
        // lie between 0.90 and 1.00.
        const auto atTop = std::ranges::count(ends, board.MaxMultiplier);
        EXPECT_NEAR(static_cast<double>(atTop) / 100'000 * board.MaxMultiplier, 0.95, 0.05)
            << edition << ": waiting for the top on risk " << risk << " of " << board.MaxMultiplier;
      }
    }
  }
}

}  // namespace
}  // namespace gems
