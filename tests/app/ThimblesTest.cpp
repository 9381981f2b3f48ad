/*
 * The cups game is played through its menu with records whose outcome is known, and the balance is
 * checked against a stake of 20 and a win of 60. OpenThimbles puts the record into the remote
 * values before the menu is reached, then Play, Watch and Pick take the round onward. A killed
 * round is opened again on the same data folder, where the balance shows how it was settled. The
 * last test does without the menu and measures the built-in record.
 */
#include <deque>

#include "app/CellOdds.h"
#include "app/PlayedApp.h"
#include "games/tables/thimbles/ThimbleMenu.h"
#include "shell/config/GameConfigs.h"

namespace gems {
namespace {

// Cups with one ball, at a stake of 20. The ball pays 60.
std::string Record(const std::string& winProbabilities,
                   const std::string& rules = R"("finish_show_chance": 0)", int cups = 3) {
  // The pieces are joined as text: winProbabilities has to be a whole JSON array, and rules bare
  // members without braces around them.
  return R"({"distribution_sample_count": 1, "bets": [20], "segments": [{"boards": [{"cell_count": )" +
         std::to_string(cups) + R"(, "risks": [{"item_count": 1, "multipliers": [3], "win_probabilities": )" +
         winProbabilities + "}]}]}]," + rules + "}";
}
// All weight on the second entry makes a single pick win, all weight on the first makes it lose.
const std::string kBall = Record("[0, 1]"), kNoBall = Record("[1, 0]");

struct ThimblesTest : PlayedApp {
  ThimbleMenu* menu = nullptr;

  void OpenThimbles(const std::string& record) {
    // The app is built by hand because the remote values must be in place before the seat lets it
    // run as far as Play.
    app = std::make_unique<App>(TarvoApp::Thimbles,
                                Engine::Options{.dataFolder = folder, .utcNowMs = 1'767'225'600'000});
    Random::Default().Seed(1);
    auto& remote = ServiceSwitches::Get().remoteValues;
    remote["thimble_model"] = Json::Parse(record);
    for (const char* feature : {"remove_cup_model", "multi_select_model"}) {
      remote[feature] = Json::Parse(R"({"enabled": true, "play_count_interval": 99})");
    }
    seat.Until("Play", 10);
    // Until there are adverts.
    seat.Wait(10);
    menu = app->engine.scene.Find<ThimbleMenu>();
  }
  void Play() {
    seat.Tap("Play");
    seat.Wait(5);
  }
  void Pick(int cup) { seat.Tap("Cup#" + std::to_string(cup)); }
  // The handler is called directly, without a tap on the screen. The video has to be closed before
  // its reward arrives, hence the wait afterwards.
  void Watch(const Ref<RewardedFeatureButton>& feature) {
    feature->button->onClick();
    Close("Watch a video");
    seat.Wait(3);
  }
};

TEST_F(ThimblesTest, OnePickDecides) {
  for (const auto& [record, result, won] : {std::tuple{kBall, "Collect", 60}, {kNoBall, "Continue", 0}}) {
    OpenThimbles(record);
    const int64_t gems = Gems();
    Play();
    EXPECT_THROW(seat.Tap("art/i-settings"), SeatError) << "the cups would change places unseen";
    Pick(2);
    Close(result);
    EXPECT_EQ(Gems(), gems - 20 + won);
    EXPECT_TRUE(seat.Sees("Play"));
    Kill();
  }
}

// What lies under a cup is drawn by the pick: nobody may be able to follow a ball until then.
TEST_F(ThimblesTest, EveryCupChangesPlacesUntilAllMeetInOne) {
  for (const int count : {3, 4}) {
    SCOPED_TRACE(testing::Message() << count << " cups");
    OpenThimbles(Record("[1, 0]", R"("finish_show_chance": 0)", count));
    seat.Tap("Play");
    const auto cups = menu->machine->PlayableCells();
    std::vector<Vec2> places, lastFrame;
    bool haveMet = false;
    for (int frame = 0; frame < 300; ++frame) {
      seat.Wait(1 / 60.0);
      std::vector<Vec2> now;
      for (const auto& cup : cups) now.push_back(cup->node().LocalPosition());
      // Cups are at rest when two frames in a row show the same places. The exchange stores this
      // frame for the next comparison at the same time.
      const bool atRest = std::exchange(lastFrame, now) == now;
      if (!atRest || now == places) continue;
      // A meeting isn't stored in places, so the next rest is compared with the one before the
      // meeting.
      if (std::ranges::count(now, now.front()) == count) {
        haveMet = true;
        continue;
      }
      // At the first rest places is still empty, so there is nothing to compare and it is only
      // stored.
      for (int i = 0; i < count && !places.empty(); ++i) EXPECT_NE(now[i], places[i]) << "cup " << i;
      places = now;
    }
    EXPECT_TRUE(haveMet);
    Kill();
  }
}

TEST_F(ThimblesTest, AKillChangesNothingAboutWhatIsDrawn) {
  // A round killed before the pick costs nothing: 20 paid, 20 given back.
  constexpr int kStakeBack = 20;
  for (const auto& [record, isPicked, won] :
       {std::tuple{kNoBall, false, kStakeBack}, {kNoBall, true, 0}, {kBall, true, 60}}) {
    OpenThimbles(record);
    const int64_t gems = Gems();
    Play();
    if (isPicked) Pick(1);  // and nobody has seen what is under it
    Kill();
    OpenThimbles(record);
    EXPECT_EQ(Gems(), gems - 20 + won);
    Kill();
  }
}

// Whether the pick decides what is under a cup or the shuffle has decided it before.
TEST_F(ThimblesTest, EmptyCupsThatAreGoneLeaveTheBall) {
  for (const char* decision : {"0", "1"}) {
    SCOPED_TRACE(decision);
    // A record that makes a lone pick lose still has a ball on the table, so removing two empty
    // cups of three must leave the winning one.
    OpenThimbles(Record("[1, 0]", R"("finish_show_chance": 0, "decision_type": )" + std::string(decision)));
    const int64_t gems = Gems();
    Play();
    Watch(menu->removeCupButton);
    EXPECT_EQ(menu->machine->PlayableCells().size(), 2u);
    Watch(menu->removeCupButton);
    const auto left = menu->machine->PlayableCells();
    ASSERT_EQ(left.size(), 1u);
    EXPECT_FALSE(menu->removeCupButton->button->node().active());
    left.front()->button->onClick();
    Close("Collect");
    EXPECT_EQ(Gems(), gems - 20 + 60);
    EXPECT_EQ(menu->machine->PlayableCells().size(), 3u);
    Kill();
  }
}

TEST_F(ThimblesTest, ASecondPickCostsNothingAndIsTheLast) {
  OpenThimbles(kNoBall);
  int64_t gems = Gems();
  Play();
  Watch(menu->multiSelectButton);
  Pick(1);
  seat.Wait(3);
  EXPECT_TRUE(seat.Sees("Picks left: 1"));
  Watch(menu->removeCupButton);
  menu->machine->PlayableCells().front()->button->onClick();
  Close("Collect");
  // The expectation also moves gems on to the new balance, which the second round is measured
  // from.
  EXPECT_EQ(Gems(), gems += 60 - 20);

  Play();
  Pick(1);
  Close("Continue");
  EXPECT_EQ(Gems(), gems - 20) << "a pick was left over from the last round";
}

TEST_F(ThimblesTest, AFoundBallLeavesNoPick) {
  OpenThimbles(kBall);
  Play();
  Watch(menu->multiSelectButton);
  EXPECT_TRUE(seat.Sees("Picks left: 2"));
  Pick(1);
  seat.Wait(0.5);
  EXPECT_FALSE(seat.Sees("Picks left: 1"));
}

// Of the built-in record: whatever the player chooses.
TEST(ThimbleOddsTest, EveryChoicePaysBackItsShare) {
  Engine engine{{}};
  Random::Default().Seed(7);
  const auto model = FromJson<ThimbleModel>(engine.resources.Read("config/thimbles/thimble_model.json"));
  // One share for each risk of each board, in the order of the record. The loop takes them from
  // the front, so a risk added to the record needs its value here.
  std::deque<double> expected{0.967, 0.933, 0.95, 0.95};
  for (const ThimbleBoardModel& board : model.Segments.front().Boards) {
    for (const ThimbleRiskModel& risk : board.Risks) {
      SCOPED_TRACE(testing::Message() << risk.ItemCount << " balls under " << board.CellCount << " cups");
      ExpectPaidBack(expected.front(), risk, risk.ItemCount, board.CellCount, model.DistributionSampleCount,
                     model.Bets.front());
      expected.pop_front();
    }
  }
}

}  // namespace
}  // namespace gems
