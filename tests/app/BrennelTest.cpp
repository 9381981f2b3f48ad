/*
 * Plays the penalty game in the whole app and checks what a shot does to the balance, the streak
 * bar, the boosts and the events that others hear. Tests on the fixture open the app with a model
 * in which all points share one win probability, so 0 and 1 make the result certain; a shot then
 * runs frame by frame until the machine is ready again. Kill followed by Open shows what outlives
 * the app. The tests without the fixture check the streak arithmetic, the built-in record, the
 * reading of records and the curve of the ball.
 */
#include "app/PlayedApp.h"
#include "foundation/events/EconomyEvents.h"
#include "games/specialty/brennel/BrennelMenu.h"
#include "platform/data/Format.h"
#include "shell/config/GameConfigs.h"
#include "ui/menus/MenuManager.h"

namespace gems {
namespace {

constexpr const char* kNoBar = R"({"enabled": false})";

// Menu and Machine look the menu up at each call, because Kill and Open put another app in place
// of the one before. A reference kept across them would dangle.
struct BrennelTest : PlayedApp {
  BrennelMenu& Menu() { return *app->engine.scene.Find<BrennelMenu>(); }
  BrennelMachine& Machine() { return *Menu().machine; }

  // Each point pays 2.4, in a golden goal 3.6, and a shot scores as often as is said here.
  void Open(double probability, const std::string& bar = kNoBar) {
    // The points are joined into one JSON list, with the comma before each but the first. Doubled
    // braces are how Format writes a single one.
    std::string points;
    for (int id = 0; id < ShootPointModel::kPoints; ++id) {
      points += Format(
          R"({0}{{"id": {1}, "multiplier": 2.4, "golden_goal_multiplier": 3.6, "win_probability": {2}}})",
          id > 0 ? ", " : "", id, probability);
    }
    // The models have to be set before the app opens. With the first bet of 100 a goal brings 240
    // - 100 = 140, and 360 - 100 = 260 in a golden goal.
    SetRemote(
        {{"streak_bar_model", bar},
         {"brennel_model", R"({"bets": [100, 200], "segments": [{"boards": [{"risks": [{"shoot_points": [)" +
                               points + "]}]}]}]}"}});
    // The qualifier is needed: Open of this struct hides the inherited one and takes a number
    // first.
    PlayedApp::Open("brennel");
  }
  void ShootAt(int point) { Machine().shootPoints[point]->OnShoot(); }
  void Frame() { app->engine.Frame(1.0 / 60); }
  // Gives a shot 600 frames, which are 10 s, to come to its end. The assertion leaves this helper
  // alone and not the test that called it, so the lines after the call still run.
  void FinishShot() {
    for (int frame = 0; frame < 600 && !Machine().IsReadyToUse(); ++frame) Frame();
    ASSERT_TRUE(Machine().IsReadyToUse());
  }
};

// Whoever hammers on the goal pays for one shot at a time.
TEST_F(BrennelTest, AShotPaysWhatItsPointSays) {
  Open(0.5);
  int goals = 0;
  for (int shot = 0; shot < 12; ++shot) {
    const int64_t before = Gems();
    // Three attempts in a row, two at points and one by the button, may take a single stake of
    // 100.
    ShootAt(0);
    ShootAt(5);
    seat.Tap("Play");
    EXPECT_EQ(Gems(), before - 100);
    FinishShot();
    const int64_t gain = Gems() - before;
    EXPECT_TRUE(gain == -100 || gain == 140) << gain;
    goals += gain > 0;
    EXPECT_FALSE(Menu().IsGameRunning());
  }
  // At a probability of one half, twelve equal results have a chance of 2 in 4096, so both bounds
  // together show that the draw really decides.
  EXPECT_GT(goals, 0);
  EXPECT_LT(goals, 12);
}

// What others hear of a goal, in this order.
struct Listener : Object {
  // Views do not own their text, so the event names must outlive the listener.
  std::vector<std::string_view> heard;
  template <Event... T>
  void ListenTo() {
    (Observer::Get<T>().SubscribePrimary(*this, &Listener::Note<T>), ...);
  }
  template <Event T>
  void Note(const T&) {
    // The name is added while the event is being delivered, so the order in the list is the order
    // of delivery.
    heard.push_back(T::EventName);
  }
};

TEST_F(BrennelTest, EveryoneHearsOfAGoalInOrder) {
  Open(1, R"({"enabled": true, "is_streak": true, "steps": [{"type": 0}, {"type": 0}]})");
  // The listener comes after Open, so that what is raised while the app starts is not in the list.
  const auto listener = Owned<Listener>::Make();
  listener->ListenTo<BrennelRequestEvent, GemSpentEvent, PlayEvent, GameStateChangedEvent, BrennelGoalEvent,
                     MachineReadyEvent, BrennelCompleteEvent, StreakUpdateEvent, FinishEvent,
                     GemPurchasedEvent>();
  ShootAt(3);
  FinishShot();
  // The whole list is compared: an event that is missing, doubled or moved fails the test. The
  // state of the game changes twice, at the start of the round and at its end.
  const std::vector<std::string_view> expected{"brennel_request",
                                               "gem_spent",
                                               "play",
                                               "game_state_changed",
                                               "brennel_goal",
                                               "machine_ready",
                                               "game_state_changed",
                                               "brennel_complete",
                                               "streak_update",
                                               "finish",
                                               "gem_purchased"};
  EXPECT_EQ(listener->heard, expected);
}

// The points pay more while a golden goal lasts; what counts is what they say when the ball lands, after 0.55 s.
// Whoever ends the app has the same.
TEST_F(BrennelTest, AGoldenGoalThatEndsUnderTheBallPaysTheUsual) {
  // The ball is still in the air at 0.4 s and has landed at 0.8 s. So an end of the golden goal at
  // 0.4 s brings the gain down to 140, while one at 0.8 s comes too late and leaves 260.
  struct Row {
    double seconds;
    bool endsThen, isKilled;
    int64_t gain;
  };
  for (const Row& row : {Row{0.4, true, false, 140},
                         {0.4, true, true, 140},
                         {0.4, false, true, 260},
                         {0.8, true, false, 260},
                         {0.8, true, true, 260}}) {
    Open(1);
    const int64_t before = Gems();
    Raise(GoldenGoalStateChangedEvent{.IsActive = true});
    ShootAt(0);
    seat.Wait(row.seconds);
    if (row.endsThen) Raise(GoldenGoalStateChangedEvent{.IsActive = false});
    EXPECT_FALSE(Machine().IsReadyToUse()) << "no second shot inside the first";
    // One frame passes between the end of the golden goal and the kill, so both branches start
    // from the same moment of the shot.
    Frame();
    if (row.isKilled) {
      // After a kill nobody waits for the ball: the balance found in the reopened app must already
      // hold the gain.
      Kill();
      Open(1);
    } else {
      FinishShot();
    }
    EXPECT_EQ(Gems(), before + row.gain);
    app.reset();
  }
}

TEST_F(BrennelTest, AFailingAnimationCostsNobodyHisStake) {
  Open(1);
  const int64_t before = Gems();
  // The missing floor is all that differs from an ordinary goal, and the gain has to be the
  // ordinary 140.
  Machine().ballPostImpact->floor = nullptr;
  ShootAt(0);
  FinishShot();
  EXPECT_EQ(Gems(), before + 140);
}

// ---------------------------------------------------------------- boosts

TEST_F(BrennelTest, AFrozenKeeperOnlySavesWhatHitsHim) {
  // With a win probability of 0 no goal could come from the draw, so those expected below are owed
  // to the frozen keeper.
  Open(0, R"({"enabled": true, "steps": [{"type": 0}]})");
  Raise(FreezeStateChangedEvent{.IsActive = true});
  EXPECT_FALSE(Menu().streakProgressBar->onAir()) << "boosted goals are no streak";
  // Point -1 stands for the Play button, which leaves the choice of the point to the game. A goal
  // brings 140 here as well: a freeze changes the chance and not the price.
  const struct {
    int point;
    int64_t gain;
  } shots[] = {{5, -100}, {8, 140}, {-1, 140}};
  for (const auto& shot : shots) {
    Raise(FreezeStateChangedEvent{.IsActive = true});  // from the beginning again
    const int64_t before = Gems();
    shot.point < 0 ? Menu().OnPlayButtonClick() : ShootAt(shot.point);
    FinishShot();
    EXPECT_EQ(Gems(), before + shot.gain) << shot.point;
    EXPECT_TRUE(Menu().IsGameRunning()) << "one long round";
  }
  // Nothing raises the event again from here on, so the freeze runs out and the long round ends
  // with it.
  seat.Wait(7);
  EXPECT_FALSE(Machine().IsBoosted());
  EXPECT_FALSE(Menu().IsGameRunning());
}

// From the step of the bar to the boost, whose time stands still while something lies over the game.
TEST_F(BrennelTest, AnOfferOfTheBarGivesTheBoostForAVideo) {
  // The bar has a single step, so the one certain goal reaches the offer.
  Open(1, R"({"enabled": true, "steps": [{"type": 2, "menu_type": 29}]})");
  ShootAt(0);
  FinishShot();
  seat.Wait(3);
  seat.Tap("Watch a video");
  // The boost may take up to 10 s to come after the tap. The loop stops as soon as it is there, so
  // that little of its time is lost before the next checks.
  for (int wait = 0; wait < 100 && !Machine().IsBoosted(); ++wait) seat.Wait(0.1);
  ASSERT_TRUE(Machine().goldenGoalController->IsActive());
  MenuManager::Navigate(MenuType::Settings);
  // These 15 s are longer than the 11 s that suffice to end the boost after the return. If its
  // time ran on under the settings, the next check would fail.
  seat.Wait(15);
  EXPECT_TRUE(Machine().goldenGoalController->IsActive());
  MenuManager::ReturnPreviousMenu();
  seat.Wait(11);
  EXPECT_FALSE(Machine().goldenGoalController->IsActive());
}

// Else settings would be the place from which to shoot while time stands still.
TEST_F(BrennelTest, ABoostGoesOnWhileABallFliesUnderAnotherScreen) {
  Open(0);
  // Starts the freeze afresh and lets it run until half a second or less is left. A duration of
  // 6000 ms would take about 55 steps of 0.1 s.
  const auto start = [this] {
    Raise(FreezeStateChangedEvent{.IsActive = true});
    for (double left = (*AppContext::Get().configs)->FreezeModel.DurationMs / 1000.0; left > 0.5; left -= 0.1)
      seat.Wait(0.1);
  };
  start();
  MenuManager::Navigate(MenuType::Settings);
  // Far more than the time left, but no ball is in the air, so the boost has to wait for the
  // player.
  seat.Wait(5);
  EXPECT_TRUE(Machine().IsBoosted()) << "nobody can play";
  MenuManager::ReturnPreviousMenu();
  seat.Wait(0.3);
  start();
  // The shot must begin before the settings open. Its flight then uses up the rest of the freeze
  // under the other screen.
  ShootAt(0);
  MenuManager::Navigate(MenuType::Settings);
  FinishShot();
  EXPECT_FALSE(Machine().IsBoosted());
  MenuManager::ReturnPreviousMenu();
  seat.Wait(0.3);
  start();
  // A controller that is switched off would no longer count the time down, so the boost has to end
  // at once.
  Machine().freezeController->SetEnabled(false);
  EXPECT_FALSE(Machine().IsBoosted()) << "nothing would end it";
}

// ---------------------------------------------------------------- the streak

TEST(StreakTest, EachShotMovesTheBarAsConfigured) {
  constexpr bool kGoal = true, kMiss = false;
  using Progress = std::optional<StreakProgress>;
  // Step -1 means that nothing is reached, and 2 is the last of three steps. No result at all
  // means that the shot leaves the bar as it is, as a miss does halfway along a bar that is no
  // streak. At the last step such a bar counts a miss like a goal: with a reset count of 3, {2, 0}
  // becomes {2, 1}. Once the count is reached the bar starts again, at 0 after a goal and at -1
  // after a miss.
  const struct {
    bool isStreak;
    int resetCount;
    StreakProgress from;
    bool isGoal;
    Progress to;
  } rows[] = {
      {true, 1, {-1, 0}, kGoal, {{0, 0}}},  {true, 1, {1, 0}, kGoal, {{2, 0}}},
      {true, 1, {2, 0}, kGoal, {{0, 0}}},   {true, 1, {1, 0}, kMiss, {{-1, 0}}},
      {true, 3, {2, 2}, kMiss, {{-1, 0}}},  {false, 1, {1, 0}, kMiss, std::nullopt},
      {false, 1, {2, 0}, kMiss, {{-1, 0}}}, {false, 1, {2, 0}, kGoal, {{0, 0}}},
      {false, 3, {2, 0}, kMiss, {{2, 1}}},  {true, 3, {2, 1}, kGoal, {{2, 2}}},
      {true, 3, {2, 2}, kGoal, {{0, 0}}},   {true, 1, {7, 0}, kGoal, {{0, 0}}},  // a bar that was longer
  };
  for (const auto& row : rows) {
    const StreakBarModel bar{.Enabled = true,
                             .IsStreak = row.isStreak,
                             .Steps = std::vector<StreakBarStepModel>(3),
                             .CompletionResetCount = row.resetCount};
    EXPECT_EQ(NextStreakProgress(bar, row.from, row.isGoal), row.to)
        << "row " << &row - rows << " from " << row.from.step << ", " << row.from.completions;
  }
}

// The step is stored and paid in one frame, so that it is neither lost nor paid again.
TEST_F(BrennelTest, AStepOfTheBarIsPaidOnceHoweverTheAppEnds) {
  Open(
      1,
      R"({"enabled": true, "is_streak": true, "steps": [{"type": 0}, {"type": 1, "reward": 10}, {"type": 0}]})");
  ShootAt(0);
  FinishShot();
  // Read after the first goal, whose step pays nothing. The second goal brings its own 140 and the
  // 10 of the second step.
  const int64_t before = Gems();
  ShootAt(0);
  while (AppContext::Get().account->LastStreak() == 0) Frame();
  Kill();
  // The bar is switched off in this run, so the step and its reward are not left to a bar that
  // could catch up on them.
  Open(1);
  EXPECT_EQ(AppContext::Get().account->LastStreak(), 1);
  EXPECT_EQ(Gems(), before + 140 + 10);
}

// An offer is seen once in a hundred shots: it must not be lost with the app.
TEST_F(BrennelTest, AnOfferThatNobodyHasAnsweredComesAgain) {
  const std::string bar =
      R"({"enabled": true, "is_streak": true, "steps": [{"type": 0}, {"type": 2, "menu_type": 28}, {"type": 0}]})";
  const auto score = [this] {
    ShootAt(0);
    FinishShot();
    seat.Wait(2);
  };
  Open(1, bar);
  score();
  // The order matters. The first pass leaves the offer open, so the step stays at 0 and the next
  // goal must bring the same offer; the second pass answers it, and the step moves on to 1.
  for (const bool isAnswered : {false, true}) {
    score();
    ASSERT_EQ(MenuManager::Service().CurrentMenu(), MenuType::Freeze);
    if (isAnswered) seat.Tap("No thanks");
    seat.Wait(6);  // the profile is saved every 5 s
    EXPECT_EQ(AppContext::Get().account->LastStreak(), isAnswered ? 1 : 0);
    Kill();
    Open(1, bar);
  }
  // The answered offer lies behind, so this goal reaches the third step, which opens no menu.
  score();
  EXPECT_EQ(MenuManager::Service().CurrentMenu(), MenuType::Main);
}

TEST_F(BrennelTest, WhoeverEndsTheAppAfterAMissHasLostHisStreak) {
  const std::string bar = R"({"enabled": true, "is_streak": true, "steps": [{"type": 0}, {"type": 0}]})";
  Open(1, bar);
  ShootAt(0);
  FinishShot();
  Kill();
  Open(0, bar);
  ASSERT_EQ(AppContext::Get().account->LastStreak(), 0);
  ShootAt(0);
  // One frame is far too short for the ball to land, so the miss has to count from the draw and
  // not from the landing.
  Frame();
  Kill();
  Open(0, bar);
  EXPECT_EQ(AppContext::Get().account->LastStreak(), -1);
}

// ---------------------------------------------------------------- the record

// A hundred thousand shots at each kind of point.
TEST(BrennelRecordTest, EveryPointPaysBackItsShare) {
  Engine engine{{}};
  // A fixed seed gives the same draws in each run, so the tolerances below cannot fail by chance.
  Random::Default().Seed(1);
  const auto model = FromJson<BrennelModel>(engine.resources.Read("config/brennel/brennel_model.json"));
  // The share expected and the deviation allowed, by point and then by risk. Three columns are
  // enough because a record with four risks is refused, as the next test shows.
  constexpr struct {
    int point;
    double shares[3], strays[3];
  } kPoints[] = {{0, {0.949, 0.948, 0.948}, {0.012, 0.017, 0.024}},
                 {2, {0.950, 0.950, 0.949}, {0.011, 0.015, 0.023}},
                 {5, {0.949, 0.952, 0.949}, {0.009, 0.012, 0.020}}};
  const auto& risks = model.Segments.front().Boards.back().Risks;
  ShootPoint& point = *engine.scene.root().Build("Point", BuildShootPoint).Get<ShootPoint>();
  for (const auto& kind : kPoints) {
    for (size_t risk = 0; risk < risks.size(); ++risk) {
      point.Configure(risks[risk].ShootPoints.at(kind.point), ShootPointVisuals::Default);
      constexpr int kShots = 100'000, kBet = 100;
      int64_t paid = 0;
      for (int i = 0; i < kShots; ++i) paid += BrennelShot{point, point.IsGoal(), kBet}.Reward();
      // The sum is turned into a double before it is divided, or the fraction would be lost:
      // 9,490,000 gems from 100,000 shots at 100 are a share of 0.949.
      EXPECT_NEAR(static_cast<double>(paid) / kBet / kShots, kind.shares[risk], kind.strays[risk])
          << "point " << kind.point << ", risk " << risk;
    }
  }
}

TEST(BrennelRecordTest, RecordsThatCannotBePlayedAreRefused) {
  const auto read = [](const std::string& risks) {
    return FromJson<BrennelModel>(R"({"bets": [20], "segments": [{"boards": [{"risks": [)" + risks +
                                  "]}]}]}");
  };
  const std::string risk = R"({"shoot_points": [{"id": 9}]})";
  // This record is accepted with three risks, so each one below is refused for its single flaw: no
  // risk, a fourth risk, no points, an id above 9, an id used twice, a probability above 1.
  EXPECT_NO_THROW(read(risk + "," + risk + "," + risk));
  for (const std::string& broken :
       {std::string(), risk + "," + risk + "," + risk + "," + risk, std::string("{}"),
        std::string(R"({"shoot_points": [{"id": 10}]})"),
        std::string(R"({"shoot_points": [{"id": 1}, {"id": 1}]})"),
        std::string(R"({"shoot_points": [{"id": 1, "win_probability": 1.2}]})")}) {
    EXPECT_ANY_THROW(read(broken)) << broken;
  }
}

// ---------------------------------------------------------------- ball and net

// A ball makes a pocket that is seen, and soon the net hangs still again.
TEST_F(BrennelTest, AHitDentsTheNet) {
  Open(1);
  GoalNetSimulation& net = *Machine().ballFlight->goalkeeperNet;
  constexpr Vec2 kHit{-200, 90};
  // Takes the deepest of 13 x 13 samples, 15 apart, around the hit, so it does not matter where
  // exactly the pocket is deepest.
  const auto deepest = [&] {
    float depth = 0;
    for (float x = -90; x <= 90; x += 15) {
      for (float y = -90; y <= 90; y += 15) depth = std::max(depth, net.GetDeformationAt(kHit + Vec2{x, y}));
    }
    return depth;
  };
  // The net gets a second to come to rest, or its first movement would be taken for the dent.
  seat.Wait(1);
  EXPECT_LT(deepest(), 2);
  net.ApplyBallImpact(kHit);
  float most = 0;
  // The comma lets each frame run before it is measured. The peak is sought over 12 frames, which
  // are 0.2 s, since the pocket needs time to grow.
  for (int frame = 0; frame < 12; ++frame) Frame(), most = std::max(most, deepest());
  EXPECT_GT(most, 26);
  EXPECT_LT(most, 80);
  seat.Wait(0.4);
  EXPECT_LT(deepest(), 4);
}

TEST(PenaltyBallFlightTest, BendsOutwardsOnTheSideOfTheShot) {
  Engine engine{{}};
  const auto& flight = engine.scene.root().AddChild("Flight").Add<PenaltyBallFlight>();
  // Each shot is 500 long, and its control point lies 120 beside the middle of the line. For
  // {-300, 400} that is {-150, 200} plus {-96, -72}, which gives {-246, 128}. A shot straight up
  // bends to the right.
  const struct {
    Vec2 to, bend;
  } rows[] = {{{-300, 400}, {-246, 128}}, {{300, 400}, {246, 128}}, {{0, 500}, {120, 250}}};
  for (const auto& row : rows) {
    const Vec2 bend = flight.CalculateBezierControlPoint({}, row.to);
    EXPECT_NEAR(bend.x, row.bend.x, 0.01);
    EXPECT_NEAR(bend.y, row.bend.y, 0.01);
  }
}

}  // namespace
}  // namespace gems
