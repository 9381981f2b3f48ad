/*
 * Checks the dice game's rules on the model alone and then whole rounds on the screen. Records are
 * put together from pieces of JSON, and the built-in model serves for payouts and long-run shares.
 * The played tests replace the configuration by one whose dice always show the same, so the
 * balance after a round can be foretold. OpenTable has to come first in them, and again after a
 * kill, because it looks up the menu that they work with.
 */
#include "app/PlayedApp.h"
#include "games/tables/sicbo/SicBoMenu.h"
#include "platform/data/Format.h"

namespace gems {
namespace {

// --- Rules

std::string Record(const std::string& outcomes,
                   const std::string& option = R"("type": "one", "multiplier": 1.9)") {
  // The record has one segment and one multiplier. Its free_bet_count of 9 is more than the model
  // keeps, which the first test relies on.
  return R"({"bets": [20], "segments": [{"free_bet_count": 9, "multipliers": [{)" + option +
         R"(}], "diceChanceItems": [)" + outcomes + "]}]}";
}
std::string Outcome(const std::string& faces, float probability) {
  return R"({"diceNumbers": [)" + faces + R"(], "winProbability": )" + std::to_string(probability) + "}";
}

TEST(SicBoModelTest, RecordsThatCantBePlayedAreRefused) {
  // A field may be named in either spelling or by its number. Fields without a multiplier get 0,
  // and the 9 free bets are cut down to 6.
  for (const char* type : {"any_triple", "AnyTriple", "9"}) {
    const auto model = FromJson<SicBoModel>(Record("", Format(R"("type": "{0}", "multiplier": 34)", type)));
    EXPECT_EQ(model.Segments.front().GetMultiplier(SicBoBetType::AnyTriple), 34) << type;
    EXPECT_EQ(model.Segments.front().GetMultiplier(SicBoBetType::Big), 0);
    EXPECT_EQ(model.Segments.front().FreeBetCount, 6);
  }
  // In turn: two dice, a face above 6, a face below 1, probabilities that don't add up to 1, an
  // unknown name, and a number past the 13 fields.
  for (const std::string& record : {
           Record(Outcome("1, 2", 1)),
           Record(Outcome("1, 2, 7", 1)),
           Record(Outcome("0, 2, 6", 1)),
           Record(Outcome("1, 2, 3", 0.9f)),
           Record("", R"("type": "seven", "multiplier": 2)"),
           Record("", R"("type": "14", "multiplier": 2)"),
       }) {
    EXPECT_ANY_THROW(FromJson<SicBoModel>(record)) << record;
  }
}

SicBoModel BuiltInModel(Engine& engine) {
  return FromJson<SicBoModel>(engine.resources.Read("config/sicbo/game_machine_model.json"));
}

TEST(SicBoRulesTest, TheDiceDecideWhatIsPaid) {
  Engine engine{{}};
  const SicBoModel model = BuiltInModel(engine);
  using enum SicBoBetType;
  // A number pays once for each die that shows it, and each payment is rounded by itself: 25 * 1.9
  // = 47.5 becomes 48, twice that is 96. Three 3s pay 3 * 38 for the number, 680 for the triple
  // and 42 for the double, together 836. Small loses there although the sum is 9, because a triple
  // beats the sums.
  const struct {
    SicBoDice dice;
    std::vector<SicBoBetType> winners;
    std::vector<std::pair<SicBoBetType, int64_t>> chips;
    int64_t reward;
  } kRolls[] = {
      {{4, 4, 2}, {Two, Four, AnyDouble, Small, Even}, {{Four, 25}}, 96},  // twice 47.5
      {{3, 3, 3},
       {Three, AnyDouble, AnyTriple},
       {{Three, 20}, {AnyTriple, 20}, {AnyDouble, 20}, {Small, 20}},
       836},
      {{1, 2, 6}, {One, Two, Six, AllDifferent, Small, Odd}, {{Big, 50}, {Even, 50}}, 0},
      {{6, 5, 6}, {Five, Six, AnyDouble, Big, Odd}, {{Big, 20}, {Odd, 20}}, 78},
  };
  for (const auto& [dice, winners, chips, reward] : kRolls) {
    auto options = SicBoOptions(model.Segments.front());
    // The types count from 1 and the options from 0.
    for (const auto& [type, chip] : chips) options[static_cast<size_t>(type) - 1].PlaceBet(chip);
    EXPECT_EQ(SicBoPayoutOf(options, dice).reward, reward);
    // Goes through all the fields, with or without a chip, so those that must not win are checked
    // as well.
    for (int i = 1; i <= kSicBoBetTypes; ++i) {
      const auto type = static_cast<SicBoBetType>(i);
      EXPECT_EQ(HasSicBoOptionWon(options[static_cast<size_t>(i) - 1], type, dice),
                std::ranges::count(winners, type) > 0)
          << "option " << i << " with " << dice[0] << dice[1] << dice[2];
    }
  }
}

TEST(SicBoOddsTest, EveryFieldPaysBackItsShare) {
  Engine engine{{}};
  Random::Default().Seed(1);
  const SicBoModel model = BuiltInModel(engine);
  const SicBoSegmentModel& segment = model.Segments.front();
  SicBoOutcomeSampler outcomes(segment.DiceChanceItems, 0);
  auto options = SicBoOptions(segment);
  // Pairs of the expected share and what it may stray by. Fair dice give a number 3 * 1/6 * 1.9 =
  // 0.95 and the triple 6/216 * 34 = 0.944. The triple gets the widest range because it is rare
  // and pays much.
  constexpr std::pair<double, double> kNumber{0.950, 0.018}, kSum{0.948, 0.014};
  constexpr std::pair<double, double> kShares[] = {
      kNumber,        kNumber,        kNumber, kNumber, kNumber, kNumber, {0.944, 0.012},
      {0.933, 0.015}, {0.944, 0.080}, kSum,    kSum,    kSum,    kSum};
  constexpr int kRounds = 100'000;
  std::vector<double> paid(options.size());
  for (int i = 0; i < kRounds; ++i) {
    const SicBoDice dice = outcomes.Roll();
    for (size_t option = 0; option < options.size(); ++option) {
      // A field can have several results in one roll, as a number has with each die, and each that
      // wins is paid. Dividing by the rounds here makes the sum an average of its own accord.
      for (const int result : SicBoResultsFor(static_cast<SicBoBetType>(option + 1), dice)) {
        if (options[option].HasWon(result))
          paid[option] += static_cast<double>(options[option].Multiplier()) / kRounds;
      }
    }
  }
  for (size_t option = 0; option < options.size(); ++option) {
    EXPECT_NEAR(paid[option], kShares[option].first, kShares[option].second) << "option " << option;
  }
}

// --- Played

struct SicBoTest : PlayedApp {
  // Belongs to the scene of the running app, so it is stale after a kill until OpenTable has run
  // again.
  SicBoMenu* menu = nullptr;

  // The dice always show 3, 3 and 3.
  void OpenTable() {
    // The configuration is set before the app opens. Its single outcome has probability 1, and
    // fields that it doesn't name, such as Small, have no multiplier.
    SetRemote({{"game_machine_model", R"({"bets": [20, 50], "segments": [{"free_bet_count": 4, "multipliers":
        [{"type": "three", "multiplier": 1.9}, {"type": "any_double", "multiplier": 2.1}], "diceChanceItems": [)" +
                                          Outcome("3, 3, 3", 1) + "]}]}"}});
    Open("sicbo");
    seat.Wait(10);
    menu = app->engine.scene.Find<SicBoMenu>();
  }
};

constexpr const char* kThree = "art/cards/eyes-3";

TEST_F(SicBoTest, ARoundLastsUntilItsResultIsClosed) {
  OpenTable();
  const int64_t gems = Gems();
  seat.Tap(kThree);
  seat.Tap("Small 4 - 10");
  seat.Tap("Play");
  // 9 is the sum of the dice.
  seat.Until("9", 5);
  EXPECT_EQ(menu->CurrentState(), MultiBetMenuStates::Result);
  // Three dice at 20 * 1.9 = 38 each.
  seat.Until("+114", 1);
  seat.Until("Collect", 5);
  seat.Wait(3);
  // Time alone doesn't end the round. It runs, and the winning field stays lit, until Collect is
  // tapped.
  EXPECT_TRUE(menu->IsGameRunning());
  EXPECT_TRUE(menu->betButtons[2]->Get<ChipBetButton>()->warmth->active());
  seat.Tap("Collect");
  seat.Wait(1);
  EXPECT_FALSE(menu->IsGameRunning());
  EXPECT_FALSE(menu->betButtons[2]->Get<ChipBetButton>()->warmth->active());
  // Two chips of 20 were placed. The one on Small is lost to the triple.
  EXPECT_EQ(Gems(), gems - 40 + 3 * 38);
}

TEST_F(SicBoTest, AKillPaysWhatIsDrawnAndNothingTwice) {
  OpenTable();
  // 0.0 stands for a chip that was placed without Play. That one comes back, while after Play the
  // drawn result counts at once: 114 - 20 = 94 more than before.
  for (const double secondsAfterPlay : {0.0, 0.5, 1.4, 3.0}) {
    const int64_t gems = Gems();
    seat.Tap(kThree);
    if (secondsAfterPlay > 0) seat.Tap("Play");
    seat.Wait(secondsAfterPlay);
    EXPECT_EQ(GemsAfterKills([&] { OpenTable(); }), gems + (secondsAfterPlay > 0 ? 3 * 38 - 20 : 0))
        << secondsAfterPlay;
  }
}

TEST_F(SicBoTest, AVideoOpensAFieldForGood) {
  OpenTable();
  const int64_t gems = Gems();
  seat.Tap("Lock#3");  // after those of the last two numbers
  // Gives the advert up to a minute and ends as soon as the field is open.
  for (int i = 0; i < 60 && AppContext::Get().account->IndividualBetOptionUnlockMask() == 0; ++i)
    seat.Wait(1);
  // Bit 7 belongs to the eighth field, as the bits count from 0 and the types from 1.
  EXPECT_EQ(AppContext::Get().account->IndividualBetOptionUnlockMask(), 1 << 7);
  seat.Wait(1);
  seat.Tap("Any double");
  // The chip is taken from the balance when it is placed, before any Play.
  EXPECT_EQ(Gems(), gems - 20);
}

}  // namespace
}  // namespace gems
