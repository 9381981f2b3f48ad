/*
 * Checks races first as plain draws from ZanteoModel and then as rounds played on the screen. The
 * draw tests take the built-in record, some change it, and they judge odds, winner and paths of
 * the Zanteo that GetRace returns. The game tests lay chips through the buttons' own handlers,
 * start with a tap on Play and follow the round by waiting. Those waits are tied to the length of
 * a race, so a longer or shorter one would shift what the checks see.
 */
#include <cmath>

#include "app/PlayedApp.h"
#include "foundation/events/AppEvents.h"
#include "games/specialty/zanteo/LumbrixMainMenu.h"
#include "platform/data/Amounts.h"
#include "platform/data/Records.h"
#include "ui/menus/MenuManager.h"

namespace gems {
namespace {

// --- The draw

ZanteoModel BuiltInRecord() {
  Engine engine{{}};
  // Tests that call this start from the same state of the default generator.
  Random::Default().Seed(5);
  return FromJson<ZanteoModel>(engine.resources.Read("config/zanteo_model.json"));
}

// What 100,000 races pay back, place by place. The last one bears what the chances exceed 1 by.
TEST(ZanteoRaceTest, NoPlacePaysMoreThanItsStakes) {
  const ZanteoModel model = BuiltInRecord();
  constexpr int kRaces = 100'000;
  std::vector<double> paid(6);
  for (int i = 0; i < kRaces; ++i) {
    const Zanteo race = model.GetRace();
    const auto winner = static_cast<size_t>(race.WinnerHorseId);
    // This stands for one unit on every place in each race: only the winner's stake comes back,
    // times his odds.
    paid.at(winner) += static_cast<double>(race.HorseOdds.at(winner)) / kRaces;
  }
  double all = 0;
  for (size_t place = 0; place < paid.size(); ++place) {
    EXPECT_NEAR(paid[place], place < 5 ? 1 : 0.73, place < 5 ? 0.038 : 0.03) << place;
    all += paid[place] / 6;
  }
  // The mean of five places near 1 and one near 0.73 is 5.73 / 6 = 0.955.
  EXPECT_NEAR(all, 0.955, 0.01);
}

TEST(ZanteoRaceTest, TheFieldIsFilledKindByKind) {
  ZanteoModel model = BuiltInRecord();
  model.MaxHorseCount = 4;
  // With one or two of the first kind and two or three of the second, four places can be split
  // only as 1 + 3 or 2 + 2.
  model.Horses = {{1, 2, 1, 2, 1, 3}, {2, 3, 1, 5, 1, 8}};
  for (int i = 0; i < 200; ++i) {
    const Zanteo race = model.GetRace();
    ASSERT_EQ(race.HorseOdds.size(), 4u);
    const auto favourites = std::ranges::count_if(race.HorseOdds, [](float odd) { return odd <= 3; });
    EXPECT_TRUE(favourites == 1 || favourites == 2) << favourites;
    for (const float odd : race.HorseOdds) {
      EXPECT_TRUE((odd >= 2 && odd <= 3) || (odd >= 5 && odd <= 8)) << odd;
      // Odds carry one decimal at most: 2.7 passes and 2.75 does not.
      EXPECT_FLOAT_EQ(odd * 10, std::nearbyint(odd * 10));
    }
  }
}

// However finely the way is divided.
TEST(ZanteoRaceTest, NobodyRunsBackAndOnlyTheWinnerArrives) {
  ZanteoModel model = BuiltInRecord();
  for (const int parts : {1, 2, 10, 60, 1000}) {
    model.NumberOfRunPathParts = parts;
    for (int i = 0; i < 100; ++i) {
      const Zanteo race = model.GetRace();
      for (int runner = 0; runner < std::ssize(race.RunPaths); ++runner) {
        const std::vector<float>& path = race.RunPaths[runner];
        ASSERT_EQ(std::ssize(path), parts);
        // Equal neighbours pass too, so a runner may stand still for a part but not fall back.
        EXPECT_TRUE(std::ranges::is_sorted(path)) << parts;
        if (runner == race.WinnerHorseId) {
          EXPECT_NEAR(path.back(), 1, 0.001);
        } else {
          EXPECT_GT(path.back(), 0.899f);
          EXPECT_LT(path.back(), 0.991f);
        }
      }
    }
  }
}

TEST(ZanteoRaceTest, ImpossibleRecordsAreRefused) {
  Engine engine{{}};
  const std::string record = engine.resources.Read("config/zanteo_model.json");
  constexpr std::pair<const char*, const char*> kFaults[] = {
      {"\"maxHorseCount\": 6", "\"maxHorseCount\": 7"},
      {"\"maxHorseCount\": 6", "\"maxHorseCount\": 0"},
      {"\"minHorseNumber\": 1", "\"minHorseNumber\": 2"},
      {"\"minHorseNumber\": 1, \"maxHorseNumber\": 1", "\"minHorseNumber\": 0, \"maxHorseNumber\": 0"},
      {"\"minOddWager\": 10", "\"minOddWager\": 0"},
      {"\"minOddWin\": 27", "\"minOddWin\": 0"},
      {"\"numberOfRunPathParts\": 5", "\"numberOfRunPathParts\": 0"},
      {"\"raceTime\": 10000", "\"raceTime\": 0"},
      {"[20, 40, 100, 200, 400, 1000, 2000, 5000]", "[]"},
      {"[20,", "[-20,"},
  };
  // The unchanged record has to load, or the throws below would prove nothing about the faults.
  EXPECT_NO_THROW(FromJson<ZanteoModel>(record));
  for (const auto& [sound, fault] : kFaults) {
    std::string changed = record;
    // Should a sound text no longer stand in the record, find returns npos and replace throws
    // outside the expectation, so a stale pair fails the test instead of passing unnoticed.
    changed.replace(changed.find(sound), std::string(sound).size(), fault);
    EXPECT_ANY_THROW(FromJson<ZanteoModel>(changed)) << fault;
  }
}

// --- The game

struct ZanteoTest : PlayedApp {
  LumbrixMainMenu& Menu() { return *app->engine.scene.Find<LumbrixMainMenu>(); }
  void Bet(std::initializer_list<size_t> runners) {
    for (const size_t runner : runners) Menu().betButtons[runner]->OnClicked();
  }
  // Gives one digit per card in the order of betButtons, so the position of a '1' is the runner's
  // index: "001000" means that runner 2 leads.
  std::string LeaderOnCards() {
    std::string leading;
    for (const auto& button : Menu().betButtons)
      leading += static_cast<RaceBet&>(*button).lead->node().active() ? '1' : '0';
    return leading;
  }
};

// With a chip on everybody somebody always wins, and one sees in advance what he pays.
TEST_F(ZanteoTest, TheWinnerPaysHisOdds) {
  for (const char* edition : {"zanteo", "lumbrix"}) {
    Open(edition);
    const int64_t before = Gems();
    seat.Tap("Play");  // nothing to race for
    seat.Wait(1);
    EXPECT_EQ(Menu().CurrentState(), MultiBetMenuStates::InBet);
    // Seven chips of 20 make 140, and runner 5 carries two of them, hence the 40 in his reward.
    Bet({0, 1, 2, 3, 4, 5, 5});
    EXPECT_EQ(Gems(), before - 7 * 20);
    seat.Tap("Play");
    seat.Wait(1);
    Bet({0});  // too late
    seat.Wait(12.5);
    const std::string leader = LeaderOnCards();
    const size_t winner = leader.find('1');
    ASSERT_EQ(std::ranges::count(leader, '1'), 1);
    const BetsWithOption& bet = Menu().Bets()[winner];
    const int64_t reward = TimesRoundedUp(winner == 5 ? 40 : 20, bet.Multiplier());
    seat.Until("Collect", 5);
    seat.Wait(1);
    seat.Tap("Collect");
    seat.Wait(4);
    EXPECT_EQ(Gems(), before - 7 * 20 + reward) << edition;
    EXPECT_EQ(Menu().CurrentState(), MultiBetMenuStates::InBet);
    EXPECT_EQ(Menu().TotalBet(), 0);
    app.reset();
  }
}

TEST_F(ZanteoTest, TheNextRunnersComeWhileTheResultIsRead) {
  Open("lumbrix");
  Bet({0, 1, 2, 3, 4, 5});
  seat.Tap("Play");
  seat.Until("Collect", 20);
  seat.Wait(0.8);
  EXPECT_EQ(Menu().CurrentState(), MultiBetMenuStates::Result);
  const ZanteoManager& race = *Menu().machine;
  for (const auto& rider : race.riders) {
    EXPECT_TRUE(race.node().LocalRect().Contains(rider->node().LocalPosition()));
  }
}

// Until the race is drawn the chips are the player's; from then on it is what the race pays.
TEST_F(ZanteoTest, AKilledRaceIsPaidOnce) {
  // The first case never presses Play and must give the whole 120 back; the others are killed at
  // different times after it and may end only on one of the six possible balances.
  for (const auto& [hasBegun, time] : {std::pair{false, 0.1}, {true, 1.0}, {true, 6.0}, {true, 12.5}}) {
    Open("lumbrix");
    const int64_t before = Gems();
    Bet({0, 1, 2, 3, 4, 5});
    std::vector<int64_t> possible;
    for (const BetsWithOption& bet : Menu().Bets()) {
      // Six chips of 20 are gone, and one comes back times its odds: at odds of 3 that is before -
      // 60.
      possible.push_back(before - 120 + TimesRoundedUp(20, bet.Multiplier()));
    }
    if (hasBegun) seat.Tap("Play");
    seat.Wait(time);
    const int64_t after = GemsAfterKills([&] { Open("lumbrix"); });
    EXPECT_TRUE(hasBegun ? std::ranges::count(possible, after) > 0 : after == before)
        << time << ": " << after - before;
    app.reset();
  }
}

TEST_F(ZanteoTest, TheRaceGoesOnBehindAnotherApp) {
  const auto gallops = [] {
    return std::ranges::count(Audio::Get().sounds(), "GallopLoop",
                              [](const auto& sound) { return sound.clip->name; });
  };
  Open("zanteo");
  Bet({0, 1, 2, 3, 4, 5});
  seat.Tap("Play");
  seat.Wait(3.8);  // of which the race has run two
  const float share = Menu().machine->overview->share();
  EXPECT_NEAR(share, 0.2, 0.03);
  seat.Away(3);
  seat.Wait(0.1);
  // 3 s away and 0.1 s of waiting are 0.31 of a race of ten seconds, so the time away counts in
  // full.
  EXPECT_NEAR(Menu().machine->overview->share(), share + 0.31, 0.02);
  // Coming back must not start a second loop on top of the first.
  EXPECT_EQ(gallops(), 1);

  seat.Away(60);
  seat.Wait(0.5);
  EXPECT_EQ(std::ranges::count(LeaderOnCards(), '1'), 1);
  EXPECT_EQ(gallops(), 0);
  EXPECT_FALSE(seat.Sees("Collect")) << "the photo finish comes first";
  seat.Until("Collect", 4);
}

TEST_F(ZanteoTest, ChipsStayWhereTheyLieUntilTheyHaveRaced) {
  Open("zanteo");
  Bet({1, 3, 4});
  const float odd = Menu().Bets()[3].Multiplier();
  seat.Tap("art/i-settings");
  seat.Wait(1);
  MenuManager::ReturnPreviousMenu();
  seat.Wait(1);
  // The odds the chips were laid at have to survive a changed configuration, which the comparison
  // with odd checks at the end.
  Raise(MachineConfigChangedEvent{});
  seat.Tap("Play");
  seat.Wait(5);
  EXPECT_THROW(seat.Tap("art/i-settings"), SeatError) << "the race would run unseen";
  EXPECT_EQ(Menu().TotalBet(), 60);
  EXPECT_EQ(Menu().Bets()[3].Multiplier(), odd);
  EXPECT_EQ(Menu().CurrentState(), MultiBetMenuStates::Run);
}

}  // namespace
}  // namespace gems
