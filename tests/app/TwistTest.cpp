/*
 * The ring game is tested at three levels: through its running menu, on the rings alone, and by
 * the odds of the built-in record. Most menu tests open it with a ladder made by Segment whose
 * weights draw the same element each time, so the worth after a spin can be worked out by hand.
 * Kills are followed by opening on the same folder, which pays what the rings held. The odds tests
 * spin TwistRings without a menu, and BestPlay works out the best possible return instead of
 * drawing it.
 */
#include "app/PlayedApp.h"
#include "foundation/events/SkillGameEvents.h"
#include "games/specialty/twist/TwistMenu.h"
#include "platform/data/Amounts.h"
#include "platform/data/Format.h"

namespace gems {
namespace {

struct TwistTest : PlayedApp {
  TwistMenu& Menu() { return *app->engine.scene.Find<TwistMenu>(); }
  void OpenWith(const std::string& segments) {
    // The data folder is kept, so an unfinished round from before a kill is settled here as well.
    // The record has to be set before the seat runs the app up to Play.
    app = std::make_unique<App>(TarvoApp::Twist, Engine::Options{.dataFolder = folder});
    ServiceSwitches::Get().remoteValues["twist_model"] =
        Json::Parse(R"({"bets": [20, 40], "segments": [)" + segments + "]}");
    seat.Until("Play", 10);
    seat.Wait(0.5);
  }
  // The stake of 20 is fixed here, so this is right only while the menu plays at 20.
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
    // A collect in the middle of a spin must change nothing, which the balance shows: it has lost
    // the one stake and no more.
    Menu().OnAllPayoutClicked();
    EXPECT_EQ(Gems(), before - 20) << "nothing can be collected during a spin";
    seat.Wait(3.5);
    const int64_t worth = Worth();
    Menu().OnAllPayoutClicked();
    Menu().OnAllPayoutClicked();
    seat.Wait(1.5);
    // No popup means that the rings had nothing to collect.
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
    // The kills fall in turn right after the tap, in the middle of the spin and after it.
    seat.Wait(kill % 3 == 0 ? 0.05 : kill % 3 == 1 ? 1.5 : 3.5);
    // The stake has already left the balance here. Reopening must therefore add exactly what the
    // rings are worth at this moment, even if they are still seen turning.
    const int64_t before = Gems(), worth = Worth();
    Kill();
    Open("twist");
    EXPECT_EQ(Gems(), before + worth);
    EXPECT_FALSE(Menu().IsGameRunning());
    paid += worth > 0;
  }
  // Kills of worthless rings prove little, so at least four must have had something to pay.
  EXPECT_GT(paid, 3);
}

// The popup of a collect of the top steps is open: what it shows and what the rings still hold are both paid.
TEST_F(TwistTest, AKillDuringAPartialCollectPaysEverythingOnce) {
  Open("twist");
  // Spins until the rings offer both ways of collecting, since only then a partial collect leaves
  // something behind.
  while (Menu().ControlGroup().payoutState() != TwistGameControlGroup::PayoutButtonState::Both) {
    ASSERT_TRUE(Menu().Play(false));
    seat.Wait(3.5);
    if (seat.Sees("Collect")) seat.Tap("Collect");
  }
  const int64_t before = Gems(), worth = Worth();
  Menu().OnPartialPayoutClicked();
  seat.Wait(1);
  EXPECT_TRUE(seat.Sees("Collect"));
  EXPECT_GT(Worth(), 0);
  Kill();
  Open("twist");
  // The worth was measured before the partial collect, so it covers both the amount in the popup
  // and the rest in the rings.
  EXPECT_EQ(Gems(), before + worth);
}

// One board with the same ladder on each ring, from so many plays on.
std::string Segment(int from, const char* weights, const char* steps) {
  // Doubled braces come out as single ones. The finished ring goes into the outer text as {2},
  // three times, so all rings share one ladder.
  const std::string ring = Format(R"({{"rewind_step_count": 2, "steps": {0}}})", steps);
  return Format(R"({{"min_play_count": {0}, "boards": [{{"risks": [{{"element_win_percentages": {1},
      "rings": [{2}, {2}, {2}]}}]}}]}})",
                from, weights, ring);
}
// With all weight on one element, an ordinary spin takes the first ring one step up and leaves the
// others where they are.
constexpr auto kAllBlue = "[0, 0, 1]";

// The ladder is another one after the third spin. A ring that now stands where it would pay at once slides back.
TEST_F(TwistTest, ANewSegmentKeepsTheRingsAndTheirCollect) {
  OpenWith(Segment(0, kAllBlue, R"([{"value": 2}, {"value": 2}, {"value": 2}, {"value": 2}])") + ", " +
           Segment(3, kAllBlue, R"([{"value": 5}, {"value": 5}, {"type": 1, "value": 50}])"));
  // Two spins on the first ladder are worth 2 x 20 = 40 each. The third reaches step 3, which is
  // the instant reward of the new ladder, so the ring goes back by 2 to step 1, worth 5 x 20 =
  // 100.
  for (const int64_t worth : {40, 40, 100}) {
    ASSERT_TRUE(Menu().Play(false));
    seat.Wait(3.5);
    EXPECT_EQ(Worth(), worth);
    EXPECT_EQ(Menu().CurrentBet(), 20);
    EXPECT_EQ(Menu().ControlGroup().payoutState(), TwistGameControlGroup::PayoutButtonState::OnlyAll);
  }
  EXPECT_EQ(Menu().machine->rings().ring(0).stepIndex(), 1);
  const int64_t before = Gems();
  Kill();
  Open("twist");
  EXPECT_EQ(Gems(), before + 100);
}

TEST_F(TwistTest, WhatIsWorthNothingCannotBeCollected) {
  OpenWith(Segment(0, kAllBlue, R"([{"value": 1}, {"value": 0}, {"value": 3}])"));
  // The steps are worth 1, 0 and 3 stakes. On the second one the ring has progress but no value,
  // and the collect buttons must not take touches.
  for (const bool isWorthIt : {true, false, true}) {
    ASSERT_TRUE(Menu().Play(false));
    seat.Wait(3.5);
    EXPECT_EQ(Menu().ControlGroup().collects->blocksTouches, isWorthIt);
  }
}

TEST_F(TwistTest, ACollectIsMeasuredByAllSpinsSinceTheLastOne) {
  OpenWith(Segment(0, kAllBlue, R"([{"value": 1.25}, {"value": 1.75}, {"value": 3}, {"value": 9}])"));
  // Two spins stake 40 and lead to step 2, worth 1.75 x 20 = 35. The second round must say 40
  // again and not 80, so a collect has to start the count anew.
  for (int round = 0; round < 2; ++round) {
    for (int spin = 0; spin < 2; ++spin) {
      ASSERT_TRUE(Menu().Play(false));
      seat.Wait(3.5);
    }
    Menu().OnAllPayoutClicked();
    seat.Wait(1.5);
    EXPECT_TRUE(seat.Sees("You staked 40"));
    seat.Wait(1.5);
    Close("Collect");
  }
}

TEST_F(TwistTest, AnInstantRewardCountsAgainstTheStake) {
  // The third spin pays 2.5 x 20 = 50 at once and the ring slides from step 3 to 1. The fourth
  // leads to step 2, worth 60. Of the 80 staked 50 are back, so the 60 stand against 30 and are a
  // gain.
  OpenWith(Segment(0, kAllBlue, R"([{"value": 1}, {"value": 3}, {"type": 1, "value": 2.5}])"));
  for (int spin = 0; spin < 3; ++spin) {
    ASSERT_TRUE(Menu().Play(false));
    seat.Wait(4);
  }
  Close("Collect");
  ASSERT_TRUE(Menu().Play(false));
  seat.Wait(3.5);
  Menu().OnAllPayoutClicked();
  seat.Wait(1.5);
  EXPECT_TRUE(seat.Sees("60"));
  EXPECT_FALSE(seat.Sees("You staked 80")) << "50 have come back before";
}

TEST_F(TwistTest, TheHyperDriveEnds) {
  OpenWith(Segment(0, kAllBlue, R"([{"value": 1}, {"value": 2}, {"value": 3}, {"value": 4}, {"value": 5}])"));
  Raise(HyperDriveEarnedEvent{.PlayCount = 1});
  // The one boosted spin climbs two steps, to 2 x 20 = 40. The next climbs a single one, to 60.
  // Were the boost still on, it would be 80.
  for (const int64_t worth : {40, 60}) {
    ASSERT_TRUE(Menu().Play(false));
    seat.Wait(3.5);
    EXPECT_EQ(Worth(), worth);
  }
}

TEST_F(TwistTest, AnInstantRewardIsPaidAtOnceAndOnce) {
  OpenWith(Segment(0, kAllBlue, R"([{"value": 1}, {"value": 3}, {"type": 1, "value": 6}])"));
  const int64_t before = Gems();
  for (int spin = 0; spin < 3; ++spin) {
    ASSERT_TRUE(Menu().Play(false));
    seat.Wait(4);
  }
  Menu().OnAllPayoutClicked();  // not before the next spin
  seat.Tap("Collect");
  seat.Wait(1.5);
  // Three stakes of 20 are gone and 6 x 20 = 120 has come. The ring has slid from step 3 to 1 and
  // still holds 20, because the collect after the reward was refused.
  EXPECT_EQ(Gems(), before - 60 + 120);
  EXPECT_EQ(Worth(), 20);
  Kill();
  // Reopening settles those remaining 20, on top of a reward that must not be paid again.
  OpenWith(Segment(0, kAllBlue, R"([{"value": 1}])"));
  EXPECT_EQ(Gems(), before - 60 + 120 + 20);
}

// The first one is explained where it stands; it is paid when that has been read.
TEST_F(TwistTest, AnInstantRewardWaitsForItsExplanation) {
  std::ofstream(folder + "/remote.json")
      << R"({"auto_lb": [], "tutorials": {"tutorials_data": [{"tutorial_type": "InstantRewardAndMoveBack", "enabled": true}]}})";
  OpenWith(Segment(0, kAllBlue, R"([{"value": 1}, {"value": 3}, {"type": 1, "value": 6}])"));
  const int64_t before = Gems();
  for (int spin = 0; spin < 3; ++spin) {
    ASSERT_TRUE(Menu().Play(false));
    seat.Wait(4);
  }
  EXPECT_EQ(Menu().machine->ringViews[0]->reached(), 3);
  // The text still shows the value of step 2, the last regular one, while the ring is held on the
  // reward at step 3.
  EXPECT_EQ(Menu().ControlGroup().multiplierText->text(), "3<size=70%>X</size>")
      << "it has not slid back yet";
  EXPECT_FALSE(seat.Sees("Collect"));
  seat.Tap("Background");
  seat.Until("Collect", 5);
  EXPECT_EQ(Menu().machine->ringViews[0]->reached(), 1);
  seat.Wait(1.5);
  seat.Tap("Collect");
  seat.Wait(1.5);
  EXPECT_EQ(Gems(), before - 60 + 120);
}

// A black hole is undone: the rings stand where they did before it, and can be collected. The next one isn't,
// if it comes at once.
TEST_F(TwistTest, AVideoUndoesTheLastSpin) {
  OpenWith(Segment(0, "[0, 0.4, 0.6]",
                   R"([{"value": 1}, {"value": 3}, {"value": 6}, {"value": 9}, {"value": 12}])"));
  const auto spin = [this] {
    ASSERT_TRUE(Menu().Play(false));
    seat.Wait(3.5);
  };
  int64_t worthBefore = 0;
  for (int undone = 0; undone < 2; ++undone) {
    while (!Menu().rewindButton->node().active()) {
      // Taken before each spin, so when the loop ends it holds the worth from before the spin that
      // brought up the offer.
      worthBefore = Worth();
      spin();
    }
    EXPECT_LT(Worth(), worthBefore);
    RewardedVideoShowCompleteArgs video;
    video.Place = "twist_rewind_rewarded";
    // The finished video is announced by its event, and Place tells the menu which offer it
    // belongs to.
    Raise(RewardedVideoCompleteEvent{video});
    EXPECT_FALSE(Menu().rewindButton->node().active());
    seat.Wait(3);
    EXPECT_EQ(Worth(), worthBefore);
    // The second time the test stops right after the undo, so the kill below meets rings that have
    // just been restored.
    if (undone > 0) break;
    spin();
    // This is the first spin since the undo. Whatever it draws, it must not be possible to take it
    // back.
    EXPECT_FALSE(Menu().machine->CanRewind());
  }
  const int64_t gems = Gems();
  Kill();
  Open("twist");
  EXPECT_EQ(Gems(), gems + worthBefore);
}

// The regular steps are worth 2, 3, 4 and so on, and the instant reward is the last of the given
// number. With 6 steps, step 1 is worth 2 and step 5 is worth 6.
TwistRiskModel LadderOf(int steps, float instant, int rewind) {
  RingModel ring{.RewindStepCount = rewind};
  for (int i = 1; i < steps; ++i) ring.Steps.push_back({RingStepType::Regular, 1.0f + static_cast<float>(i)});
  ring.Steps.push_back({RingStepType::InstantReward, instant});
  return {.WinPercentages = {1}, .Rings = {ring, ring, ring}};
}

// A hasty tap beside the video's button must not make it worthless.
TEST_F(TwistTest, WhoHasAskedForAnUndoGetsItFirst) {
  OpenWith(Segment(0, kAllBlue, R"([{"value": 2}, {"value": 3}])"));
  ASSERT_TRUE(Menu().Play(false));
  seat.Wait(3.5);
  const int64_t before = Gems();
  // The offer is shown by hand, so the test needs no black hole. From the click on, spins and
  // collects must wait.
  Menu().rewindButton->node().SetActive(true);
  Menu().rewindButton->OnWatchRewardClicked();
  EXPECT_FALSE(Menu().Play(false));
  Menu().OnAllPayoutClicked();
  EXPECT_EQ(Gems(), before);
  // Still 2 x 20: the refused collect has left the ring alone.
  EXPECT_EQ(Worth(), 40);
}

TEST(TwistModelTest, WhatCannotBePlayedIsNoRecord) {
  const std::string whole = R"({"bets": [20], "segments": [)" +
                            Segment(0, "[0, 0, 1, 0, 0]", R"([{"type": 1, "value": 2}])") + "]}";
  EXPECT_NO_THROW(FromJson<TwistModel>(whole));
  for (const auto& [text, damaged] : {std::pair{R"("rewind_step_count": 2)", R"("rewind_step_count": 0)"},
                                      {R"("steps": [{"type": 1, "value": 2}])", R"("steps": [])"},
                                      {R"("rings": [)", R"("rings": [], "old": [)"},
                                      {"[0, 0, 1, 0, 0]", "[0, 0, 1, 0, 0, 0]"},
                                      {R"("bets": [20])", R"("bets": [])"},
                                      {R"("min_play_count": 0)", R"("min_play_count": 1)"}}) {
    // Each case damages one place in a fresh copy, and of the three rings only the first. The
    // untouched record is loaded beforehand to show that it is the damage that is refused.
    std::string record = whole;
    const size_t at = record.find(text);
    // A text that isn't found would make replace throw as well, and the case would pass without
    // having tested the record.
    ASSERT_NE(at, std::string::npos) << text;
    EXPECT_ANY_THROW(FromJson<TwistModel>(record.replace(at, std::string_view(text).size(), damaged)))
        << text;
  }
}

TEST(TwistRingsTest, ARingThatReachesItsInstantRewardSlidesBack) {
  const TwistRiskModel risk = LadderOf(6, 6, 3);
  TwistRings rings;
  rings.Configure(risk, false);
  rings.Spin(ElementType::Blue, 5);
  rings.Spin(ElementType::Green, 1);
  // A ring is worth the value of its present step, not the sum of those below: 6 at step 5 and 2
  // at step 1 make 8.
  EXPECT_EQ(rings.Multiplier(PayoutType::All), 8);
  // Giving up the top step costs the first ring 6 - 5 = 1 and the second 2 - 0 = 2, together 3.
  EXPECT_EQ(rings.Multiplier(PayoutType::Partial), 3) << "the top step of each";

  // From step 5 the ring reaches the reward at 6 and goes back by 3. Both landings are reported,
  // in this order.
  const auto landings = rings.Spin(ElementType::Blue, 1)[0];
  ASSERT_EQ(landings.size(), 2u);
  EXPECT_EQ(landings[0].StepIndex, 6);
  EXPECT_EQ(landings[0].Type, RingStepType::InstantReward);
  EXPECT_EQ(landings[1].StepIndex, 3);

  // A black hole takes one step from each ring that has any: 3 becomes 2, and 1 becomes 0.
  rings.Spin(ElementType::Black, 1);
  EXPECT_EQ(rings.ring(0).stepIndex(), 2);
  EXPECT_EQ(rings.ring(1).stepIndex(), 0);
  rings.StartOver(PayoutType::All);
  EXPECT_FALSE(rings.HasProgress());
}

// A hundred thousand spins of the built-in record: by who collects after each hit, and by who holds out for
// ten times the stake.
TEST(TwistOddsTest, EveryHabitPaysBackWhatItShould) {
  Engine engine{{}};
  Random::Default().Seed(1);
  const auto model = FromJson<TwistModel>(engine.resources.Read("config/twist/twist_model.json"));
  constexpr struct {
    size_t risk;
    float collectsFrom;
    double share, strays;
  } kHabits[] = {{0, 0.1f, 0.938, 0.008}, {1, 0.1f, 0.945, 0.011}, {2, 0.1f, 0.945, 0.014},
                 {0, 10, 0.916, 0.025},   {1, 10, 0.952, 0.030},   {2, 10, 0.919, 0.033}};
  for (const TwistBoardModel& board : model.Segments.front().Boards) {
    for (const auto& habit : kHabits) {
      const TwistRiskModel& risk = board.Risks[habit.risk];
      const auto elements = DistributorCreation::CreateRandomDistribution(risk.WinPercentages, 1000);
      TwistRings rings;
      rings.Configure(risk, false);
      constexpr int kSpins = 100'000;
      double paid = 0;
      // The stake counts as 1 per spin, so the sum of multipliers divided by the spins is the
      // share that comes back.
      for (int i = 0; i < kSpins; ++i) {
        double atOnce = 0;
        for (const RingLandings& ring : rings.Spin(static_cast<ElementType>(elements->GetValue()), 1)) {
          for (const RingLanding& landing : ring) {
            if (landing.Type == RingStepType::InstantReward) atOnce += landing.Value;
          }
        }
        paid += atOnce;
        // What has just paid at once can't be collected before the next spin.
        if (atOnce > 0 || rings.Multiplier(PayoutType::All) < habit.collectsFrom) continue;
        paid += rings.Multiplier(PayoutType::All);
        rings.StartOver(PayoutType::All);
      }
      EXPECT_NEAR(paid / kSpins, habit.share, habit.strays) << habit.risk << " from " << habit.collectsFrom;
    }
  }
}

// What the cleverest player gets back for a spin: one who knows, wherever the rings stand, whether to go on
// or what to collect, and who undoes black holes as often as it is offered.
class BestPlay {
 public:
  explicit BestPlay(const TwistRiskModel& risk) : _risk(risk) {
    _rings.Configure(risk, false);
    // Every place that the rings can reach, with all that a spin can make of it.
    FindPlace();
    // The list grows while it is walked, until no spin or partial collect leads to a new place.
    // Appending can move its elements, so the loop goes by index and works on copies, and the
    // finished place is written back at the end.
    for (size_t i = 0; i < _places.size(); ++i) {
      const TwistRings here = _places[i].rings;
      Place place = _places[i];
      for (int element = 0; element < kElementTypes; ++element) {
        // Each element is tried from the same rings, so what the one before has changed must be
        // undone first.
        _rings = here;
        Spin& spin = place.spins[element];
        for (const RingLandings& ring : _rings.Spin(static_cast<ElementType>(element), 1)) {
          for (const RingLanding& landing : ring) {
            if (landing.Type == RingStepType::InstantReward) spin.paid += landing.Value;
          }
        }
        spin.to = FindPlace();
      }
      _rings = here;
      _rings.StartOver(PayoutType::Partial);
      place.afterPartial = FindPlace();
      _places[i] = place;
    }
  }

  // Looks one spin further each time, until that adds the same everywhere.
  double Share(bool undoes) const {
    // Holds, by place and spins so far, the most that can be expected from the spins looked at
    // until now. It starts at zero, with no spins left.
    Worths worth(_places.size());
    while (true) {
      auto next = worth;
      double least = 1e9, most = -1e9;
      for (size_t i = 0; i < _places.size(); ++i) {
        for (size_t spins = 0; spins < kSpins; ++spins) {
          // The last slot means two or more, so the count goes from 0 to 1 to 2 and stays there.
          const size_t after = std::min(spins + 1, kSpins - 1);
          double sum = 0;
          for (size_t element = 0; element < kElementTypes; ++element) {
            const auto& [to, paid] = _places[i].spins[element];
            // After an instant reward nothing can be collected before the next spin, so only going
            // on is left.
            double best = Decide(worth, to, after, paid == 0);
            const float left = _places[to].rings.Multiplier(PayoutType::All);
            // An undo is offered after a black hole, not on the first spin since a collect or
            // rewind, and only if the rings are still worth something and reach the threshold.
            const bool isOffered = element == static_cast<size_t>(ElementType::Black) && after == 2 &&
                                   left > 0 && left >= _risk.RewindThresholdMultiplier;
            // The undo leads back to the place before the spin with the count at zero, and there
            // the rings can be collected at once.
            if (undoes && isOffered) best = std::max(best, Decide(worth, i, 0, true));
            sum += _risk.WinPercentages[element] * (paid + best);
          }
          next[i][spins] = sum;
          least = std::min(least, sum - worth[i][spins]);
          most = std::max(most, sum - worth[i][spins]);
        }
      }
      // Once a further spin adds nearly the same from every place, that amount is the average
      // return per spin, and the start no longer matters.
      if (most - least < 1e-4) return most;
      worth = std::move(next);
    }
  }

 private:
  // What one element makes of a place: the index of the place it leads to, and the instant rewards
  // on the way.
  struct Spin {
    size_t to = 0;
    double paid = 0;
  };
  static constexpr size_t kSpins = 3;  // since the last collect or rewind: none, one, more
  using Worths = std::vector<std::array<double, kSpins>>;  // by place
  struct Place {
    TwistRings rings;
    std::array<Spin, kElementTypes> spins;
    size_t afterPartial = 0;
  };

  // Looks up the place where _rings stands, by the steps of its rings alone, and adds it if it is
  // new. The index is worked out before the append, which would invalidate the iterator; for a new
  // place it equals the old size.
  size_t FindPlace() {
    const auto isHere = [this](const Place& place) {
      for (int ring = 0; ring < kTwistRings; ++ring) {
        if (place.rings.ring(ring).stepIndex() != _rings.ring(ring).stepIndex()) return false;
      }
      return true;
    };
    const auto found = std::ranges::find_if(_places, isHere);
    const auto place = static_cast<size_t>(found - _places.begin());
    if (found == _places.end()) _places.push_back({.rings = _rings});
    return place;
  }
  double Decide(const Worths& worth, size_t place, size_t spins, bool canCollect) const {
    const auto& [rings, unused, afterPartial] = _places[place];
    const double goOn = worth[place][spins];
    if (!canCollect) return goOn;
    // Collecting everything leads to the empty place, index 0, and a partial collect to the place
    // that was worked out for it. Both start the count of spins anew.
    return std::max({goOn, rings.Multiplier(PayoutType::All) + worth[0][0],
                     rings.Multiplier(PayoutType::Partial) + worth[afterPartial][0]});
  }

  // Only referred to, so the record has to outlive this object.
  const TwistRiskModel& _risk;
  TwistRings _rings;
  std::vector<Place> _places;  // the first one is empty
};

TEST(TwistOddsTest, NotEvenVideosBeatTheGame) {
  Engine engine{{}};
  const auto model = FromJson<TwistModel>(engine.resources.Read("config/twist/twist_model.json"));
  // Without videos both boards have the same shares by risk, with them each has its own. All stay
  // below 1, so even perfect play loses in the long run.
  constexpr double kShares[] = {0.938, 0.956, 0.945},
                   kWithVideos[2][3] = {{0.977, 0.980, 0.961}, {0.960, 0.983, 0.981}};
  for (size_t board = 0; board < 2; ++board) {
    for (size_t risk = 0; risk < 3; ++risk) {
      const BestPlay best(model.Segments.front().Boards[board].Risks[risk]);
      EXPECT_NEAR(best.Share(false), kShares[risk], 0.001) << board << risk;
      EXPECT_NEAR(best.Share(true), kWithVideos[board][risk], 0.001) << board << risk;
    }
  }
}

}  // namespace
}  // namespace gems
