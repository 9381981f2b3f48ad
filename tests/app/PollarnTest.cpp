/*
 * Plays the hen's way over roads whose outcome is fixed beforehand, and checks what she earns,
 * what the rest of the app hears, how she moves among the traffic, and what hay and videos change.
 * `OpenRoad` writes a record into the data folder and then opens the edition, so the road is also
 * there for `Again` after a `Kill`. `Go` and `TakeWin` play the round through its buttons, while
 * `Reports` writes the events down as text in which order and pauses can be compared. The tests of
 * the garden use the same helpers with another edition.
 */
#include "app/PlayedApp.h"
#include "foundation/events/AppEvents.h"
#include "foundation/events/BoardGameEvents.h"
#include "foundation/events/EconomyEvents.h"
#include "games/board/pollarn/PollarnMainMenu.h"
#include "games/board/pollarn/QuellanLane.h"
#include "platform/data/Format.h"

namespace gems {
namespace {

// What the rest of the app hears of a round; a slash for each second in which it hears nothing.
class Reports : public Object {
 public:
  std::string heard;

  Reports() {
    Listen<GemSpentEvent, PlayEvent, GameStateChangedEvent, ChickenJumpEvent, ChickenDiedEvent,
           ChickenRestartEvent, ChickenRespawnEvent, FinishEvent, MachineReadyEvent>();
  }

 private:
  // Subscribes once for each type in the list; a type that isn't listed leaves no trace in
  // `heard`.
  template <typename... T>
  void Listen() {
    (Observer::Get<T>().SubscribePrimary(*this, &Reports::Hear<T>), ...);
  }
  template <typename T>
  void Hear(const T& event) {
    const double now = Clock::Get().ExactTime();
    // The limit is a little under a second, so that a pause counts even if the frames make it
    // slightly short. A gap of 2 s gives two slashes, one of 1.9 s gives one, because 0.9 s are
    // left after it.
    for (; now - _last > 0.95; _last += 1) heard += "/ ";
    _last = now;
    heard += T::EventName;
    // Only events that have the field get the sign or the amount, as in "chicken_jumped+" or
    // "finish:150"; the others leave just their name.
    if constexpr (requires { event.IsSuccessful; }) heard += event.IsSuccessful ? "+" : "-";
    if constexpr (requires { event.IsRunning; }) heard += event.IsRunning ? "+" : "-";
    if constexpr (requires { event.WinAmount; }) heard += Format(":{0}", event.WinAmount);
    heard += " ";
  }

  // Counts from the making of the object, or the first event would bring a slash for every second
  // the clock had already run.
  double _last = Clock::Get().ExactTime();
};

struct PollarnTest : PlayedApp {
  // `isSafe` becomes a probability of 1 or 0, and `hay` is one already, so no draw decides
  // anything.
  struct Lane {
    float multiplier;
    bool isSafe = true;
    int hay = 0;
  };
  // One road, whose lanes say what becomes of the hen.
  void OpenRoad(const std::vector<Lane>& lanes, std::string_view rules = "", int64_t bet = 50) {
    std::string road;
    for (const Lane& lane : lanes) {
      road += Format(
          R"({0}{{"lane_by_risk": [{{"multiplier": {1}, "probability": {2}, "golden_hay_probability": {3}}}]}})",
          road.empty() ? "" : ", ", lane.multiplier, lane.isSafe ? 1 : 0, lane.hay);
    }
    // `rules` follows another field and therefore begins with a comma. Tests that want the offer
    // of a second chance name `finish_show_chance` again in it and rely on the later value.
    SetRemote({{"pollarn_model_v2", Format(R"({{"bets": [{0}], "roads": [{{"chance_items": [{1}]}}], )"
                                           R"("finish_show_chance": 0{2}}})",
                                           bet, road, rules)}});
    Open(edition);
  }
  void Again() { Open(edition); }

  // Looked up anew each time, since every start brings another menu.
  PollarnMainMenu& Menu() { return *app->engine.scene.Find<PollarnMainMenu>(); }
  PollarnMachine& Machine() { return *Menu().machine; }
  // "Play" pays the stake and makes the first jump as well, so the number of calls is the number
  // of lanes crossed.
  void Go(double wait = 1) {
    seat.Tap(Menu().IsRoundOpen() ? "Go" : "Play");
    seat.Wait(wait);
  }
  // Measures only what this tap adds. The stake was taken long before: 50 on 2.1x gives 105 here,
  // not 55.
  int64_t TakeWin() {
    const int64_t before = Gems();
    seat.Until("Collect", 5);
    seat.Wait(1);
    seat.Tap("Collect");
    seat.Wait(1);
    return Gems() - before;
  }

  std::string edition = "pollarn";
};
struct QuellanTest : PollarnTest {
  QuellanTest() { edition = "quellan"; }
};

TEST_F(PollarnTest, ALaneIsWorthItsStakeTimesItsMultiplierWithoutTheFraction) {
  // 50 times 2.35 is 117.5 and pays 117. The floats 2.1f and 2.34f lie slightly below their
  // decimal values, yet this must not cost a gem: 105 and 234 are due in full.
  constexpr struct {
    int64_t bet;
    float multiplier;
    int64_t won;
  } kCases[] = {{50, 2.1f, 105}, {100, 2.34f, 234}, {50, 2.35f, 117}};
  for (const auto& [bet, multiplier, won] : kCases) {
    // The third lane keeps the second from being the last one, so the round ends by the tap on
    // "Collect" and not at the finish.
    OpenRoad({{1.1f}, {multiplier}, {9}}, "", bet);
    Go();
    Go();
    seat.Tap("Collect");
    seat.Wait(3);
    EXPECT_EQ(TakeWin(), won);
    app.reset();
  }
}

TEST_F(PollarnTest, BehindTheLastLaneTheHenCanBeSeen) {
  OpenRoad(std::vector<Lane>(8, {2}));
  for (int lane = 0; lane < 8; ++lane) Go(1.3);
  const float head = app->engine.scene.Find<Hen>()->head->WorldCenter().y;
  EXPECT_LT(head + 0.5f, Menu().node().Descendant("Balance")->WorldCenter().y);
}

TEST_F(PollarnTest, WhoIsHitLosesTheStakeAndNothingElse) {
  OpenRoad({{2}, {3, false}, {4}});
  auto reports = Owned<Reports>::Make();
  for (int round = 0; round < 3; ++round) {
    const int64_t before = Gems();
    // The time of the last event stays, so slashes for the pause between the rounds can come
    // first; the comparison therefore starts at "gem_spent".
    reports->heard.clear();
    Go(0.8);
    EXPECT_EQ(reports->heard.substr(reports->heard.find("gem_spent")),
              "gem_spent play game_state_changed+ chicken_jumped+ ");
    Go(4);  // it depends on the traffic when she is hit
    EXPECT_EQ(Gems(), before - 50);
    // Compared up to the end of the text: after the machine is ready and the game has stopped,
    // nothing more may be heard.
    EXPECT_EQ(reports->heard.substr(reports->heard.find("chicken_died")),
              "chicken_died chicken_jumped- / chicken_restart finish:0 / machine_ready game_state_changed- ");
  }
}

TEST_F(PollarnTest, TheLastLaneLeadsOverTheFinish) {
  OpenRoad({{3}});
  auto reports = Owned<Reports>::Make();
  Go(5);
  // Two quiet seconds pass between the jump and the finish, which reports the stake of 50 times 3.
  EXPECT_NE(reports->heard.find("chicken_jumped+ / / finish:150"), std::string::npos) << reports->heard;
  EXPECT_EQ(TakeWin(), 150);
}

TEST_F(PollarnTest, NothingMovesThatNobodyHasPaidFor) {
  OpenRoad({{2}, {3}});
  const Vec2 place = Machine().ChickenPosition();
  seat.Tap("x2");
  Menu().OnMoveButtonClick();
  Menu().OnCollectButtonClick();
  seat.Wait(1);
  EXPECT_EQ(Machine().ChickenPosition(), place);
  EXPECT_EQ(Gems(), 1000);
  // She now stands on lane 0, the one marked x2. A tap on it does nothing, while x3 is the next
  // lane and takes her to index 1.
  Go();
  seat.Tap("x2");
  seat.Wait(1);
  EXPECT_EQ(Machine().CurrentLaneIndex(), 0) << "only the next lane can be tapped";
  seat.Tap("x3");
  seat.Wait(0.3);
  EXPECT_EQ(Machine().CurrentLaneIndex(), 1);
}

TEST_F(PollarnTest, APhoneThatDiesGivesBackWhatCouldBeTaken) {
  OpenRoad({{1.09f}, {1.23f}, {1.4f}, {1.6f}}, "", 100);
  // The fourth lane is still ahead, so the round is open when the app is killed, and 100 times 1.4
  // can be taken.
  for (int lane = 0; lane < 3; ++lane) Go();
  Kill();
  Again();
  EXPECT_EQ(Gems(), 1000 - 100 + 140);
}

// --- The road

TEST_F(PollarnTest, AFingerOnTheRoadChangesNoJump) {
  OpenRoad(std::vector<Lane>(16, Lane{2}));
  for (int lane = 0; lane < 4; ++lane) Go();
  const auto stands = [&] {
    return std::pair{Machine().ChickenPosition().y, Machine().scroll->content->anchoredPosition().y};
  };
  const auto before = stands();
  TouchInput& touch = app->engine.touch;
  touch.Down(1, {0, 0});
  touch.Move(1, {0, 60});
  seat.Wait(0.1);
  // The jump comes while the finger is already dragging, and the drag goes on from 60 to 150
  // during it.
  Menu().OnMoveButtonClick();
  for (int i = 0; i < 10; ++i) {
    touch.Move(1, {0, 60.0f + 10 * static_cast<float>(i)});
    seat.Wait(0.08);
  }
  touch.Up(1, {0, 150});
  seat.Wait(4);
  EXPECT_EQ(Machine().CurrentLaneIndex(), 4);
  EXPECT_NEAR(stands().first, before.first, 0.01) << "she stays where she is seen, and the road moves";
  // The road has moved by exactly one lane; the 150 of the drag have left nothing behind.
  EXPECT_NEAR(stands().second, before.second - PollarnLane::kHeight, 0.1);
}

// Whatever the traffic does at the moment of the tap: what comes by is seen to hit her, or to miss her.
TEST_F(PollarnTest, WhoIsLostIsHitAndWhoIsSafeIsNotTouched) {
  constexpr float kHalfHen = 55, kHalfCar = PollarnVehicle::kLength / 2;
  for (const bool isSafe : {true, false}) {
    // The small stake lets 50 lost rounds cost no more than 250 gems.
    OpenRoad(std::vector<Lane>(150, Lane{2, isSafe}), "", 5);
    int hits = 0;
    for (int jump = 0; jump < 50; ++jump) {
      seat.Wait(Random::Default().Between(0.3f, 1.5f));
      // Has to be taken before the jump; afterwards `NextLane` would be the one behind it.
      const PollarnLane& lane = Machine().NextLane();
      const float height = lane.node().anchoredPosition().y;
      Menu().IsRoundOpen() ? Menu().OnMoveButtonClick() : Menu().OnPlayButtonClick();
      // Watches for at least 60 frames, even if the player could go on sooner, and for 150 at
      // most.
      for (int frame = 0; frame < 150 && (frame < 60 || !Menu().IsPlayerAwaited()); ++frame) {
        const auto& hen = *Menu().characters->ActiveCharacter();
        const bool isThere = std::abs(hen.node().anchoredPosition().y - height) < 120;
        // The hen and the vehicle meet when she is near the height of the lane and their middles
        // are closer than half of both lengths, with 2 to spare.
        const bool touches = isThere && std::abs(lane.vehicle->Middle()) < kHalfHen + kHalfCar + 2;
        EXPECT_FALSE(isSafe && touches) << jump << " " << lane.vehicle->Middle();
        const bool isHurt = static_cast<const PollarnCharacter&>(hen).hen->pose() == Hen::Pose::Hurt;
        if (isHurt) {
          // A hen that is hurt with nothing near her adds no hit, so the sum would miss the 50
          // below.
          hits += touches;
          break;
        }
        seat.Wait(1.0 / 60);
      }
      if (!isSafe) seat.Wait(2.2);
    }
    EXPECT_EQ(hits, isSafe ? 0 : 50);
    app.reset();
  }
}

// --- Hay

TEST_F(PollarnTest, HayKeepsEverythingOff) {
  OpenRoad({{2}, {3, false, 1}, {4, false, 1}});
  seat.Wait(10);  // until there are adverts
  Go();
  ASSERT_TRUE(Machine().NextLane().IsGoldenHayReady());
  Machine().NextLane().goldenHay.groups().front().items.back()->Get<Button>()->Click();
  seat.Wait(6);
  Go();
  EXPECT_TRUE(Menu().CanTake());
  EXPECT_EQ(Menu().CurrentReward(), 150);
  // This lane has hay too, but no video was watched for it, so its probability of 0 decides.
  Go();
  EXPECT_FALSE(Menu().CanTake()) << "only where a video was watched";
}

// The first lanes are left to the game itself.
TEST_F(PollarnTest, HayIsExplainedFromTheFifthLaneOn) {
  OpenRoad(std::vector<Lane>(8, Lane{2, true, 1}));
  const auto condition = Menu().GetConditionFor(TutorialType::PollarnIronHay);
  // After the fifth jump `lane` is 4. The loop stops before the eighth lane, so there is hay ahead
  // at each check.
  for (int lane = 0; lane < 7; ++lane) {
    Go();
    EXPECT_EQ(condition(), lane >= 4) << lane;
  }
}

// Hay that was explained holds all the same.
TEST_F(PollarnTest, WhoGoesOnWantsNoVideoAnyMore) {
  using Hay = PollarnLane::GoldenHayState;
  for (const auto& [offered, left] : {std::pair{Hay::Ready, Hay::InActive}, {Hay::Tutorial, Hay::Active}}) {
    for (const char* next : {"Go", "Collect"}) {
      OpenRoad({{2}, {3, true, 1}, {4, true, 1}, {5}});
      ServiceSwitches::Get().Set("advert nofill");
      Go();
      PollarnLane& lane = Machine().NextLane();
      // Set by hand, so that both kinds of offer can be tried on the same road.
      lane.SetGoldenHayState(offered);
      auto* video = lane.GoldenHayRect->GetInChildren<BaseRewardedVideoBtn>();
      video->OnWatchRewardClicked();
      seat.Tap(next);
      seat.Wait(0.5);
      EXPECT_EQ(lane.goldenHay.state(), left) << next;
      EXPECT_FALSE(video->node().activeInHierarchy()) << next;
      app.reset();
    }
  }
}

// The built-in record is played instead.
TEST(PollarnRecordTest, RoadsThatNobodyCouldCrossAreRefused) {
  using std::string;
  const string lane = R"({"multiplier": 2, "probability": 0.5})";
  const auto step = [](const string& lanes) { return R"({"lane_by_risk": [)" + lanes + "]}"; };
  const auto road = [](const string& steps) { return R"([{"chance_items": [)" + steps + "]}]"; };
  const auto read = [](const string& roads) {
    return FromJson<PollarnModel>(R"({"bets": [1], "roads": )" + roads + "}");
  };
  // Shows that the wrapping itself is accepted, so that the refusals below come from what is put
  // inside.
  EXPECT_EQ(read(road(step(lane))).Roads.size(), 1u);
  string tooLong = step(lane);
  // Makes 151 steps, one more than the longest road played above.
  for (int i = 0; i < 150; ++i) tooLong += "," + step(lane);
  for (const string& roads : {string("[]"), string("[null]"), road(""), road("null"), road(tooLong),
                              road(step("")), road(step(lane + "," + lane + "," + lane + "," + lane)),
                              road(step(R"({"multiplier": 2, "probability": 1.1})"))}) {
    EXPECT_ANY_THROW(read(roads)) << roads.substr(0, 80);
  }
}

// --- A second chance

TEST_F(PollarnTest, AVideoSavesWhatTheRecordSays) {
  // The stake is 50 and the hen is hit on the 3x lane. Strategy 1 pays 150 and ends the round, 2
  // and 9 let her go on from that lane with 150, and 3 puts her back on the lane before it with
  // 100.
  constexpr struct {
    int strategy;
    const char* offer;  // none: it is lost
    int64_t canTake;    // after the video; 0: the round has ended
    int lane;
  } kCases[] = {{0, "", 0, 0},
                {1, "Collect 150 anyway?", 0, 1},
                {2, "Get back up and save 150?", 150, 1},
                {3, "Get back up and save 100?", 100, 0},
                {9, "Get back up and save 150?", 150, 1}};
  for (const auto& [strategy, offer, canTake, lane] : kCases) {
    OpenRoad({{2}, {3, false}, {4}},
             Format(R"(, "finish_show_chance": 1.1, "retry_strategy": {0})", strategy));
    seat.Wait(10);
    const int64_t before = Gems();
    Go();
    Go(2);
    if (!*offer) {
      EXPECT_FALSE(Menu().IsRoundOpen());
      app.reset();
      continue;
    }
    ASSERT_TRUE(seat.Sees(offer)) << strategy;
    seat.Tap("Watch a video");
    seat.Wait(7);
    if (canTake > 0) {
      EXPECT_EQ(Menu().CurrentReward(), canTake);
      EXPECT_EQ(Machine().CurrentLaneIndex(), lane);
      // The round goes on after the video, so a kill must give back exactly what could be taken
      // then.
      Kill();
      Again();
      EXPECT_EQ(Gems(), before - 50 + canTake);
    } else {
      EXPECT_EQ(TakeWin(), 150);
    }
    app.reset();
  }
}

// Before it there was no hay, and nothing to take.
TEST_F(PollarnTest, WhoIsSavedOnTheFirstLaneMayTakeTheStake) {
  // Strategy 3 goes one lane back, which from the first lane is the start: the hay is on the next
  // lane again, and just the stake of 50 can be taken.
  OpenRoad({{2, false, 1}}, R"(, "finish_show_chance": 1.1, "retry_strategy": 3)");
  seat.Wait(10);
  Go(2);
  seat.Tap("Watch a video");
  seat.Wait(7);
  EXPECT_TRUE(Machine().NextLane().IsGoldenHayReady());
  seat.Tap("Collect");
  seat.Wait(3);
  EXPECT_EQ(TakeWin(), 50);
}

// There is no lane left to jump to.
TEST_F(PollarnTest, WhoIsSavedOnTheLastLaneHasWon) {
  // The saved hen jumps once more, over the finish, and wins 50 times 3 without a tap on "Collect"
  // in the round.
  OpenRoad({{2}, {3, false}}, R"(, "finish_show_chance": 1.1)");
  auto reports = Owned<Reports>::Make();
  seat.Wait(10);
  Go();
  Go(2);
  seat.Tap("Watch a video");
  seat.Wait(9);
  EXPECT_NE(reports->heard.find("chicken_respawn chicken_jumped+"), std::string::npos) << reports->heard;
  EXPECT_EQ(TakeWin(), 150);
}

// --- Through the garden

TEST_F(QuellanTest, AFenceHoldsOrBreaks) {
  OpenRoad({{2, true, 1}, {3, false, 1}});
  Go();
  EXPECT_EQ(Menu().CurrentReward(), 100);
  Go(1);
  EXPECT_FALSE(Menu().CanTake());
  // The sign is a real minus and not a hyphen; with the other one the text wouldn't be found.
  EXPECT_TRUE(seat.Sees("−50"));
  seat.Wait(2);
  EXPECT_EQ(Gems(), 950);
}

TEST_F(QuellanTest, WhatHasRunHerOverStaysAwayFromTheMendedFence) {
  OpenRoad({{2}, {3, false}, {4}}, R"(, "finish_show_chance": 1.1)");
  seat.Wait(10);
  Go();
  // Kept from before the jump, when this is still the next lane. The cast isn't checked and holds
  // only because this edition builds its roads from such lanes.
  const auto& lane = static_cast<const QuellanLane&>(Machine().NextLane());
  Go(2);
  seat.Tap("Watch a video");
  seat.Wait(7);
  EXPECT_EQ(Menu().CurrentReward(), 150);
  EXPECT_EQ(lane.barrierStates.state(), QuellanLane::BarrierState::Regular);
  // 0 is where the hen crosses, so a positive middle means that the roller has stayed beyond her.
  EXPECT_GT(lane.roller->Middle(), 0);
}

}  // namespace
}  // namespace gems
