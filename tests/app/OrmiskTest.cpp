/*
 * Plays whole rounds of Ormisk from the player's seat and compares the gems before and after them,
 * then tries the line generator and the reading of records without a played app. `Record` and
 * `Band` build a record whose line is known beforehand, and `OpenOrmisk` starts the app with it,
 * or with the usual one if none is given. The tests then mix taps with direct calls on `menu`,
 * which belongs to the running app: after `Kill` or a reset it must be fetched again by another
 * `OpenOrmisk`.
 */
#include "app/PlayedApp.h"
#include "games/specialty/ormisk/ChartPointsGenerator.h"
#include "games/specialty/ormisk/OrmiskMainMenu.h"
#include "platform/data/Format.h"

namespace gems {
namespace {

// The same percentage is the lower and the upper bound, so the line has no room to wander inside
// the band.
std::string Band(float share, int percent) {
  return Format(R"({{"duration_percentage": {0}, "min_multiplier": {1}, "max_multiplier": {1}}})", share,
                percent);
}

// A line of 24 points that stands at one value from the second one on, or does what the bands say. The stake is
// 100.
std::string Record(const std::string& bands) {
  // There is one chart with probability 1, so nothing is left to the draw. `max_step` isn't
  // reached itself: from 24 to 25 always means 24 points.
  return Format(
      R"({{"scale": 3, "point_step_size": 60, "duration_coefficient": 0.2, "bets": [100], "segments": [
      {{"boards": [{{"risks": [{{"chart_models": [{{"min_multiplier": -100, "max_multiplier": 400, "min_step": 24,
          "max_step": 25, "probability": 1, "generator_settings": {{}}, "bands": [{0}]}}]}}]}}]}}]}})",
      bands);
}
// A share of 1 holds the line to its very end, so there is no last fall.
std::string Record(int percent) { return Record(Band(1, percent)); }

// What the other parts of the app hear of a finished round.
struct OrmiskReport : TarvoBehaviour {
  // Tells a round that nobody has reported from a lost one, which reports 0.
  float multiplier = -1;
  void OnCreate() override { Subscribe(&OrmiskReport::Hear); }
  void Hear(const FinishEvent& finish) { multiplier = finish.EarnedMultiplier; }
};

struct OrmiskTest : PlayedApp {
  OrmiskMainMenu* menu = nullptr;

  void OpenOrmisk(const std::string& record = {}) {
    if (record.empty()) {
      Open("ormisk");
    } else {
      // `Open` would wait for the home screen before it returned. Here the record is put among the
      // remote values between the making of the app and that wait.
      app = std::make_unique<App>(TarvoApp::Ormisk,
                                  Engine::Options{.dataFolder = folder, .utcNowMs = 1'767'225'600'000});
      ServiceSwitches::Get().remoteValues["ormisk_model"] = Json::Parse(record);
      seat.Until("Play", 10);
      seat.Wait(0.5);
    }
    menu = app->engine.scene.Find<OrmiskMainMenu>();
  }
};

TEST_F(OrmiskTest, ATakePaysWhatTheBugStandsOn) {
  const struct {
    int percent;
    int64_t paid;
  } kCases[] = {{35, 135}, {0, 100}, {-20, 80}};
  // The stake of 100 comes back with the percentage added: 35 pays 135, so the balance ends 35
  // higher; -20 pays 80, so it ends 20 lower.
  for (const auto& [percent, paid] : kCases) {
    OpenOrmisk(Record(percent));
    const int64_t before = Gems();
    seat.Tap("Play");
    seat.Wait(0.1);
    seat.Tap("?");  // Take lies where Play was: a hasty finger's second tap
    seat.Wait(3);
    // The second call has to do nothing, or the round would be paid twice.
    menu->OnPayoutButtonClick();
    menu->OnPayoutButtonClick();
    Close("Collect");
    EXPECT_EQ(Gems(), before - 100 + paid) << percent;
    EXPECT_EQ(menu->ControlGroup().historyController->lastAchievedItem()->multiplierText->text(),
              Format("{0}%", percent));
    // `OpenOrmisk` builds the new app before the assignment lets go of the old one, so the old one
    // has to go first.
    app.reset();
  }
}

// 24 points: 1.63 s to the middle of the window and 4.8 s from there.
TEST_F(OrmiskTest, WhoLetsTheLineRunOutLosesTheStakeOnce) {
  OpenOrmisk(Record(0));
  const int64_t before = Gems();
  const auto& report = menu->node().Add<OrmiskReport>();
  seat.Tap("Play");
  EXPECT_FALSE(menu->Play(false));
  // The line ends after 1.63 + 4.8 = 6.43 s. So 6.3 s is just before the end, and the 0.2 s
  // further down lead just past it.
  seat.Wait(6.3);
  EXPECT_THROW(seat.Tap("art/i-settings"), SeatError) << "the line would fall unseen";
  EXPECT_TRUE(menu->machine->IsChartRunning());
  seat.Wait(0.2);
  EXPECT_FALSE(menu->machine->IsChartRunning());
  menu->OnPayoutButtonClick();
  Close("Continue");
  EXPECT_EQ(Gems(), before - 100);
  EXPECT_EQ(report.multiplier, 0);
  EXPECT_FALSE(menu->ControlGroup().historyController->lastAchievedItem());
  EXPECT_TRUE(seat.Sees("Play"));
}

// A line that no band holds falls to -400 % in the end, but the pond lies at -100 %.
TEST_F(OrmiskTest, TheRoundEndsWhereTheLastFallMeetsThePond) {
  const std::string record = Record(Band(0.9f, 0));
  OpenOrmisk(record);
  const int64_t before = Gems();
  // Looks at the line every 0.05 s: as long as it runs it must be above the pond. A failed ASSERT
  // leaves only this lambda, not the test.
  const auto playUntilLost = [&] {
    seat.Tap("Play");
    while (menu->machine->IsChartRunning()) {
      ASSERT_GT(menu->machine->CurrentPoint(), -100);
      seat.Wait(0.05);
    }
    EXPECT_EQ(menu->machine->pointer->value->text(), "-100%");
  };
  playUntilLost();
  Kill();
  OpenOrmisk(record);
  ASSERT_EQ(Gems(), before - 100) << "a kill has saved what was lost";

  playUntilLost();
  seat.Until("Continue", 0.6);
  Close("Continue");
  EXPECT_EQ(Gems(), before - 2 * 100);

  seat.Tap("Play");
  while (menu->machine->CurrentPoint() > -50) seat.Wait(0.05);
  // Has to be read before the kill, which takes the menu along. At -60 %, for example, 40 would be
  // left, and the third round would have cost 60.
  const int64_t left = menu->CurrentReward();
  Kill();
  OpenOrmisk(record);
  EXPECT_EQ(Gems(), before - 3 * 100 + left) << "a kill has undone a part of the fall";
}

TEST_F(OrmiskTest, ALineClimbsOutOfThePondAgainAndOnlyThereNothingCanBeTaken) {
  OpenOrmisk(Record(Band(0.5f, -100) + ',' + Band(0.5f, 35)));
  const int64_t before = Gems();
  seat.Tap("Play");
  seat.Wait(3);
  EXPECT_EQ(menu->machine->pointer->value->text(), "-100%");
  // In the pond the offer is 0 and the tap must not end the round, since the second band still
  // lifts the line to 35 %, which pays 135 for the 100 staked.
  seat.Tap("Take 0");
  EXPECT_TRUE(menu->machine->IsChartRunning());
  seat.Until("35%", 5);
  menu->OnPayoutButtonClick();
  Close("Collect");
  EXPECT_EQ(Gems(), before + 35);
}

// As much as a take would have paid at the last point of the line, or what was taken.
TEST_F(OrmiskTest, AKillNeitherSavesNorCostsAnything) {
  OpenOrmisk();
  for (int kill = 0; kill < 12; ++kill) {
    const int64_t before = Gems();
    seat.Tap("Play");
    // Until the first point is passed the whole stake is on offer. From then on the handler notes
    // the offer at each point, because a kill goes by the last point and not by the place between
    // two.
    int64_t offered = menu->CurrentBet();
    menu->machine->onPointPassed.Add(*menu, [&] { offered = menu->CurrentReward(); });
    seat.Wait(0.7 * kill);
    // Every second round is taken before the kill, with a growing wait, so that the kill meets the
    // payout at different moments.
    if (kill % 2) {
      offered = menu->CurrentReward();
      menu->OnPayoutButtonClick();
      seat.Wait(0.1 * kill);
    }
    Kill();
    OpenOrmisk();
    EXPECT_EQ(Gems(), before - 20 + offered) << kill;
  }
}

TEST_F(OrmiskTest, TheGridReachesFromThePondAsHighAsTheLineCan) {
  OpenOrmisk(Record(0));
  menu->ControlGroup().ShowRound();
  menu->machine->ShowIdle();
  std::string labels;
  for (const auto* indicator : menu->machine->indicatorsParent->GetAllInChildren<ChartIndicator>())
    labels += indicator->label->text() + ' ';
  EXPECT_EQ(labels, "400% 300% 200% 100% 0% -100% ");
}

// 99.5 gems are paid as 99.
TEST_F(OrmiskTest, ALossIsNeverCalledZeroPercent) {
  OpenOrmisk();
  menu->machine->pointer->MoveTo({}, -0.5f, 0);
  EXPECT_EQ(menu->machine->pointer->value->text(), "-1%");
  menu->ControlGroup().AddTaken(-0.5f);
  EXPECT_EQ(menu->ControlGroup().historyController->lastAchievedItem()->multiplierText->text(), "-1%");
}

TEST_F(OrmiskTest, TheBugKeepsClearOfTheButtonsWhenTheScreenNarrows) {
  OpenOrmisk();
  // The bug gets its place on the wide screen first; the narrower one has to move it without
  // another `ShowIdle`.
  seat.Resize(1600, 1200);
  menu->machine->ShowIdle();
  seat.Resize(1080, 1920);
  seat.Wait(0.1);
  const Node& screen = menu->node();
  for (const Node* button : screen.Child("LobbyColumn")->children())
    EXPECT_FALSE(button->RectIn(screen).Overlaps(menu->machine->pointer->plate->RectIn(screen)))
        << button->name;
}

// More than the strip has entries: the oldest ones are used again, at its end.
TEST_F(OrmiskTest, TheStripShowsTheLatestTake) {
  OpenOrmisk();
  seat.Tap("Play");
  // Each take has a value of its own, so the text of an entry tells which take it shows.
  for (int take = 1; take <= 300; ++take) menu->ControlGroup().AddTaken(static_cast<float>(take));
  seat.Wait(1);
  EXPECT_TRUE(seat.Sees("299%"));
  EXPECT_TRUE(seat.Sees("300%"));
}

TEST(OrmiskChartTest, ALineThatNoBandHoldsFallsInTheEnd) {
  // All heights are percentages times the scale of 3: -100 to 400 becomes -300 to 1200, and a band
  // up to 40 ends at 120. Shares of 0.5 + 0.5 cover the line, which then has no fall; 0.3 + 0.3
  // leave a rest, and it ends at -1200.
  const struct {
    std::vector<OrmiskChartBandModel> bands;
    float lowest, highest, last;  // before the end, and there
  } kCases[] = {{{}, -300, 1200, -1200},
                {{{0.5f, 10, 20}, {0.5f, 30, 40}}, 0, 120, 0},
                {{{0.3f, 10, 20}, {0.3f, 30, 40}}, -300, 1200, -1200}};
  for (const auto& [bands, lowest, highest, last] : kCases) {
    const OrmiskChartModel chart{.MinMultiplier = -100,
                                 .MaxMultiplier = 400,
                                 .Bands = bands,
                                 .GeneratorSettings = OrmiskChartGeneratorSettings{}};
    for (int round = 0; round < 100; ++round) {
      std::vector<Vec2> points = ChartPointsGenerator::Generate(chart, 40, 60, 3);
      ASSERT_EQ(points.size(), 40u);
      EXPECT_EQ(points.front(), (Vec2{0, 0}));
      // The fall lies below `lowest`, so it is checked on its own and taken out before the range
      // is measured.
      if (last < 0) {
        EXPECT_EQ(points.back(), (Vec2{39 * 60, last}));
        points.pop_back();
      }
      const auto [least, most] = std::ranges::minmax(points, {}, &Vec2::y);
      EXPECT_GE(least.y, lowest);
      EXPECT_LE(most.y, highest);
    }
  }
}

// A hundred thousand lines of the built-in record, by players who take at the first point beyond one of two
// values.
TEST(OrmiskOddsTest, EveryHabitPaysBackWhatItShould) {
  Engine engine{{}};
  Random::Default().Seed(1);
  const auto model = FromJson<OrmiskModel>(engine.resources.Read("config/ormisk/ormisk_model.json"));
  const struct {
    float above, below;
    double shares[2];  // by board
  } kHabits[] = {
      {10, -20, {0.95, 0.95}}, {20, -20, {0.92, 0.92}}, {50, -20, {0.79, 0.80}}, {20, -1000, {0.645, 0.685}}};
  for (size_t board = 0; board < 2; ++board) {
    const OrmiskRiskModel& risk = model.Segments.front().Boards[board].Risks.front();
    constexpr int kRounds = 100'000;
    double paid[std::size(kHabits)] = {};
    for (int round = 0; round < kRounds; ++round) {
      const OrmiskChartModel& chart = risk.GetChart();
      const int count = Random::Default().Whole(chart.MinStep, chart.MaxStep);
      // With a scale of 1 the heights are percentages, as in the habits.
      const std::vector<Vec2> points = ChartPointsGenerator::Generate(chart, count, 1, 1);
      // All habits play the same line. A take at 12 pays 1.12 stakes, one at -25 pays 0.75, and a
      // line without a take pays nothing. A lower value of -1000 stands for a player who doesn't
      // give up: whatever is taken there counts as 0.
      for (size_t habit = 0; habit < std::size(kHabits); ++habit) {
        const auto taken = std::ranges::find_if(points, [&](Vec2 point) {
          return point.y >= kHabits[habit].above || point.y <= kHabits[habit].below;
        });
        if (taken != points.end()) paid[habit] += std::max(taken->y + 100, 0.0f) / 100;
      }
    }
    for (size_t habit = 0; habit < std::size(kHabits); ++habit)
      EXPECT_NEAR(paid[habit] / kRounds, kHabits[habit].shares[board], 0.011)
          << habit << " on board " << board;
  }
}

TEST(OrmiskModelTest, WhatCannotBePlayedIsNoRecord) {
  const std::string whole = Record(0);
  EXPECT_NO_THROW(FromJson<OrmiskModel>(whole));
  // Each pair spoils one thing and leaves valid JSON behind, which is why removed fields take
  // their comma along and the old segments move to another key.
  for (const auto& [text, damaged] : {std::pair{R"("scale": 3)", R"("scale": 0)"},
                                      {R"("point_step_size": 60)", R"("point_step_size": -60)"},
                                      {R"("duration_coefficient": 0.2, )", ""},
                                      {R"("min_step": 24)", R"("min_step": 1)"},
                                      {R"("max_step": 25)", R"("max_step": 24)"},
                                      {R"("generator_settings": {}, )", ""},
                                      {R"("bets": [100])", R"("bets": [])"},
                                      {R"("segments": [)", R"("segments": [], "old": [)"}}) {
    std::string record = whole;
    const size_t at = record.find(text);
    // Without this check a text that isn't found would pass unnoticed: `replace` throws at `npos`,
    // and any exception counts below.
    ASSERT_NE(at, std::string::npos) << text;
    EXPECT_ANY_THROW(FromJson<OrmiskModel>(record.replace(at, std::string_view(text).size(), damaged)))
        << text;
  }
}

}  // namespace
}  // namespace gems
