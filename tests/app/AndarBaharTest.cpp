/*
 * Tests the card game from its record up to the table. The first part checks the parsing, payouts,
 * stopping rule and odds without a screen; the second plays through the menu, with records whose
 * outcome is certain. A card count stands for a result throughout: odd counts end on Andar, even
 * ones on Bahar, and the count also decides which range wins.
 */
#include "app/PlayedApp.h"
#include "games/cards/andarbahar/AndarBaharMenu.h"
#include "games/cards/deck/Cards.h"
#include "platform/data/Format.h"

namespace gems {
namespace {

// --- Rules

std::string Record(const std::string& ranges, const std::string& sides = "1.95, 1.95") {
  // Sides and ranges go in as plain text, so that a test can also pass too many, too few or none.
  return R"({"bets": [20, 50, 100], "segments": [{"win_chance_on_sides": 1, "free_range_bet_count": 4, "deal_time": 150,
             "multipliers_of_sides": [)" +
         sides + R"(], "range_bets": [)" + ranges + "]}]}";
}
std::string Range(int min, int max, float multiplier, float probability = 0) {
  // The outer braces are added by hand, since Format uses braces for its own places.
  return "{" +
         Format(R"("min": {0}, "max": {1}, "multiplier": {2}, "probability": {3})", min, max, multiplier,
                probability) +
         "}";
}
// All rounds end in the range with that index.
std::string RecordFor(int drawn) {
  // The drawn range gets the whole probability, so RecordFor(1) ends each round with card 6 to 10.
  const auto chance = [drawn](int range) { return range == drawn ? 1.0f : 0.0f; };
  return Record(Range(1, 5, 3.5f, chance(0)) + "," + Range(6, 10, 4.4f, chance(1)) + "," +
                Range(11, 15, 5.5f, chance(2)) + "," + Range(16, 25, 4.25f, chance(3)));
}

// One that could be played, had no part of it been changed.
std::string Changed(std::string_view part, std::string_view instead) {
  std::string record = RecordFor(0);
  // When the part isn't found, replace throws outside the expectation below and the test fails, so
  // a case can't pass without its change.
  return record.replace(record.find(part), part.size(), instead);
}

TEST(AndarBaharModelTest, RecordsThatCantBePlayedAreRefused) {
  // Shows that the unchanged record is accepted; otherwise the refusals below would prove little.
  EXPECT_NO_THROW(FromJson<AndarBaharModel>(RecordFor(0)));
  // The chances still add up to 1, so they are no reason to refuse it.
  std::string nineRanges = Range(1, 49, 1, 1);
  for (int i = 0; i < 8; ++i) nineRanges += "," + Range(1, 2, 1);
  for (const std::string& record : {
           // The count runs from 1 to 49: besides the middle card there are 48 of other ranks, so
           // the 49th at the latest matches. Hence 0 and 50 are refused as limits.
           Record(Range(1, 49, 1, 1), "1.95"),
           Record(Range(1, 49, 1, 1), "1.95, 1.95, 1.95"),
           Record(nineRanges),
           Record(Range(1, 50, 1, 1)),
           Record(Range(0, 49, 1, 1)),
           Record(Range(7, 7, 1, 1)),
           Record(Range(1, 49, 1, 0.99f)),
           Record(""),
           Record(Range(1, 49, 1, 1) + ", null"),
           std::string(R"({"bets": [20], "segments": [null]})"),
           Changed(R"([20, 50, 100])", "[]"),
           Changed(R"([20, 50, 100])", "[20, -50]"),
           Changed(R"("segments": [{)", R"("segments": [{"min_play_count": 1, )"),
       }) {
    EXPECT_ANY_THROW(FromJson<AndarBaharModel>(record)) << record;
  }
}

// The options: Andar, Bahar, 1 - 5, 6 - 10, 11 - 15, 16 - 25.
TEST(AndarBaharRulesTest, TheLastCardDecidesWhatIsPaid) {
  const auto model = FromJson<AndarBaharModel>(RecordFor(0));
  // Chips follow the order of the options, and missing ones mean no bet. With card 7 Andar pays
  // 100 * 1.95 = 195 and 6 - 10 pays 20 * 4.4 = 88, together 283; the multipliers add up to 6.35.
  // Card 8 belongs to Bahar, so only the 88 remain. 48.75 is rounded to 49.
  const struct {
    std::vector<int64_t> chips;
    int count;
    int64_t reward;
    float multiplier;
  } kCases[] = {
      {{100, 0, 0, 20}, 7, 283, 6.35f},  // 195 and 88
      {{100, 0, 0, 20}, 8, 88, 4.4f},   {{100, 0, 0, 20}, 11, 195, 1.95f}, {{0, 25}, 2, 49, 1.95f},  // 48.75
      {{20, 20, 20}, 1, 109, 5.45f},    {{0, 100, 100}, 9, 0, 0},
  };
  for (const auto& row : kCases) {
    auto options = AndarBaharOptions(model.Segments.front());
    for (size_t i = 0; i < row.chips.size(); ++i) options[i].PlaceBet(row.chips[i]);
    const AndarBaharPayout payout = AndarBaharPayoutOf(options, row.count);
    EXPECT_EQ(payout.reward, row.reward) << row.count;
    EXPECT_NEAR(payout.multiplier, row.multiplier, 0.001f) << row.count;
  }
}

TEST(AndarBaharRulesTest, ChipsComeBackOnlyBeforeTheirRangesAreReached) {
  const auto model = FromJson<AndarBaharModel>(RecordFor(0));
  const AndarBaharSegmentModel& segment = model.Segments.front();
  // The last count at which stopping is still allowed. A stopped deal goes on until both sides
  // have equally many cards, so an odd count is rounded up: for 6 - 10 five would become six,
  // which is in the range, and 4 is the limit. For 11 - 15 it is 10, for 16 - 25 it is 14. A side
  // alone never forbids it.
  for (const auto& [option, lastCard] : {std::pair{0, 49}, {2, 0}, {3, 4}, {4, 10}, {5, 14}}) {
    auto options = AndarBaharOptions(segment);
    options[option].PlaceBet(50);
    for (int count = 0; count < 49; ++count) {
      EXPECT_EQ(CanStopAndarBahar(options, segment, count), count <= lastCard)
          << "option " << option << ", card " << count;
    }
  }
}

// Of the built-in record. The player's side is Andar as soon as a chip lies there.
TEST(AndarBaharOddsTest, EveryFieldPaysBackItsShare) {
  Engine engine{{}};
  // A fixed seed gives the same draws in each run, so the tolerances can't fail by chance.
  Random::Default().Seed(1);
  const auto model =
      FromJson<AndarBaharModel>(engine.resources.Read("config/andarbahar/game_machine_model.json"));
  const AndarBaharSegmentModel& segment = model.Segments.front();
  const auto options = AndarBaharOptions(segment);
  // For each range the expected share paid back and the tolerance around it.
  constexpr std::pair<double, double> kRanges[] = {{0.949, 0.023}, {0.955, 0.026}, {0.930, 0.030},
                                                   {0.927, 0.026}, {0.915, 0.051}, {0.925, 0.068},
                                                   {0.950, 0.098}, {0.960, 0.152}};
  constexpr int kRounds = 100'000;
  for (const AndarBaharSide side : {AndarBaharSide::Andar, AndarBaharSide::Bahar}) {
    AndarBaharDraws draws(segment, 0);
    std::vector<double> paid(options.size());
    for (int i = 0; i < kRounds; ++i) {
      const int count = draws.NextCount(side);
      for (size_t option = 0; option < options.size(); ++option) {
        if (HasAndarBaharOptionWon(options, option, count)) {
          // Adds up to the average return on a stake of 1: a field that pays 1.95 and wins 49,000
          // of the rounds ends at 0.9555.
          paid[option] += static_cast<double>(options[option].Multiplier()) / kRounds;
        }
      }
    }
    // Sides serve as indices of the first two options, so 1 - own is the other side; the ranges
    // follow from 2 on.
    const auto own = static_cast<size_t>(side);
    EXPECT_NEAR(paid[own], 0.956, 0.014);
    EXPECT_NEAR(paid[1 - own], 0.994, 0.014);
    for (size_t range = 0; range < std::size(kRanges); ++range) {
      EXPECT_NEAR(paid[range + 2], kRanges[range].first, kRanges[range].second) << "range " << range;
    }
  }
}

// --- Played

struct AndarBaharTest : PlayedApp {
  AndarBaharMenu* menu = nullptr;

  // With adverts. The side of the player's chips wins.
  void OpenTable(int drawnRange) {
    // Set before the app opens, so that the table starts with this record.
    SetRemote({{"game_machine_model", RecordFor(drawnRange)}});
    Open("andarbahar");
    seat.Wait(10);
    menu = app->engine.scene.Find<AndarBaharMenu>();
    // Two sides and four ranges. A failed ASSERT leaves only this helper; the test itself goes on.
    ASSERT_EQ(menu->Bets().size(), 6u);
  }
  // The chip stays chosen, so a later tap on a field alone bets the same amount again.
  void Bet(std::string_view chip, std::string_view field) {
    seat.Tap(chip);
    seat.Wait(0.5);
    seat.Tap(field);
  }
  int CardCount() { return menu->machine->DealtCardCount(); }
  // Goes frame by frame so as to stop right at that card, and gives up after 100 seconds of play.
  void UntilCards(int count) {
    for (int i = 0; i < 6000 && CardCount() != count; ++i) app->engine.Frame(1.0 / 60);
    ASSERT_EQ(CardCount(), count);
  }
  bool CanStop() { return menu->ControlGroup().stopRebetRewardedVideoBtn->Get<Button>()->interactable; }
  void CloseResult(const char* button) {
    seat.Until(button, 40);
    seat.Wait(1);
    seat.Tap(button);
    seat.Wait(1);
  }
};

constexpr const char* kAndar = "ANDAR#2";  // the first one is written on the table
constexpr const char* kBahar = "BAHAR#2";

TEST_F(AndarBaharTest, ARoundEndsWithTheCardOfTheSameRank) {
  OpenTable(1);
  const int64_t gems = Gems();
  Bet("100", kAndar);
  Bet("20", "6 - 10");
  seat.Tap("Play");
  for (int i = 0; i < 1200 && menu->CurrentState() != MultiBetMenuStates::Result; ++i)
    app->engine.Frame(1.0 / 60);
  // Of the cards 6 to 10 only odd ones end on Andar, where the chips lie.
  EXPECT_TRUE(CardCount() == 7 || CardCount() == 9) << CardCount();
  const auto& cards = menu->machine->dealer->dealtCards();
  for (size_t i = 1; i < cards.size(); ++i) {
    // Holds in both directions: the last card has the rank of the middle one, and no earlier card
    // has it.
    EXPECT_EQ(Cards::RankOf(cards[i]->Id()) == Cards::RankOf(cards[0]->Id()), i + 1 == cards.size())
        << "card " << i;
  }
  CloseResult("Collect");
  // 120 were staked, and 195 and 88 come back.
  EXPECT_EQ(Gems(), gems - 120 + 283);
  EXPECT_EQ(CardCount(), 0);
  EXPECT_FALSE(menu->IsGameRunning());
}

// With its last card a range may still win.
TEST_F(AndarBaharTest, ARangeGoesDimWhenItsLastCardHasMissed) {
  OpenTable(1);
  const auto isDim = [this](int range) { return menu->betButtons[2 + range]->Get<CanvasGroup>()->alpha < 1; };
  for (const int target : {5, 7}) {
    Bet("20", kAndar);
    seat.Tap("Play");
    UntilCards(1);
    // Replaces the drawn end: with 5 the range 1 - 5 wins on its last card, with 7 it has missed.
    menu->machine->targetDealCount = target;
    UntilCards(5);
    EXPECT_FALSE(isDim(0)) << "nobody knows that card yet";
    seat.Wait(0.6);
    EXPECT_EQ(isDim(0), target > 5);
    EXPECT_FALSE(isDim(1));
    CloseResult("Collect");
    // The next round starts with all ranges bright.
    EXPECT_FALSE(isDim(0));
  }
}

TEST_F(AndarBaharTest, AStoppedDealGoesOnToTheSameEnd) {
  OpenTable(3);
  const int64_t gems = Gems();
  Bet("100", kAndar);
  Bet("50", "16 - 25");
  seat.Tap("Play");
  UntilCards(7);
  seat.Tap("Stop and pick a side");
  const int target = menu->machine->targetDealCount;
  for (int i = 0; i < 60 && menu->IsGameRunning(); ++i) seat.Wait(1);
  // Both bets, 150 in all, are back once the deal has halted.
  EXPECT_EQ(Gems(), gems);
  EXPECT_EQ(CardCount(), 8) << "Bahar gets as many as Andar";

  Bet("100", kBahar);
  // Would stake another 100 if the field still took chips.
  seat.Tap("16 - 25");
  EXPECT_EQ(Gems(), gems - 100) << "who has seen the cards bets on no range";
  seat.Tap("Play");
  UntilCards(9);
  // The pause must not draw anew: the end was fixed with chips on Andar, so it is odd and Bahar
  // loses.
  EXPECT_EQ(menu->machine->targetDealCount, target);
  CloseResult("Continue");
  EXPECT_EQ(Gems(), gems - 100) << "Andar wins as it was drawn";
  // With the round over, ranges take chips again.
  Bet("20", "16 - 25");
  EXPECT_EQ(Gems(), gems - 120);
}

TEST_F(AndarBaharTest, NoDealCanBeStoppedBeforeItsFirstCard) {
  OpenTable(1);
  Bet("50", "1 - 5");
  seat.Tap("Play");
  for (int i = 0; i < 600 && CardCount() == 0; ++i) {
    // Asked in each frame up to the first card, since the button could become free for a moment in
    // between.
    EXPECT_FALSE(CanStop());
    app->engine.Frame(1.0 / 60);
  }
  EXPECT_EQ(CardCount(), 1);
}

TEST_F(AndarBaharTest, AShuffleInTheRoundBeginsTheSameDealAnew) {
  OpenTable(1);
  const int64_t gems = Gems();
  Bet("50", "6 - 10");
  seat.Tap("Play");
  UntilCards(4);
  // Four cards are even and the range begins at six; the fifth would lead to the sixth, so from
  // there on it is too late.
  EXPECT_TRUE(CanStop());
  constexpr int kTarget = 9;  // with the sixth card it would be over before the shuffle
  menu->machine->targetDealCount = kTarget;
  UntilCards(5);
  EXPECT_FALSE(CanStop());
  const int middle = menu->machine->dealer->dealtCards().front()->Id();
  seat.Tap("Shuffle");
  // The table is cleared first, and then the same round counts from one again.
  UntilCards(0);
  UntilCards(1);
  EXPECT_FALSE(CanStop()) << "the player has seen that it takes more than five";
  EXPECT_EQ(menu->machine->dealer->dealtCards().front()->Id(), middle);
  EXPECT_EQ(menu->machine->targetDealCount, kTarget);
  CloseResult("Collect");
  // 50 * 4.4 = 220.
  EXPECT_EQ(Gems(), gems - 50 + 220);
}

// Chips that lie there stay.
TEST_F(AndarBaharTest, AShuffleBetweenTwoRoundsBeginsAFreshDeal) {
  OpenTable(3);
  const auto shuffle = [this] {
    seat.Tap("Shuffle");
    EXPECT_FALSE(menu->machine->IsReadyToUse());
    for (int i = 0; i < 60 && !menu->machine->IsReadyToUse(); ++i) seat.Wait(1);
    // Only the middle card lies open and the other 51 are in the deck, so nothing of the old deal
    // is left.
    EXPECT_EQ(menu->machine->dealer->dealtCards().size(), 1u);
    EXPECT_EQ(menu->machine->dealer->deck().cards().size(), 51u);
  };
  const int64_t gems = Gems();
  Bet("100", kAndar);
  shuffle();
  seat.Tap("Play");
  UntilCards(3);
  seat.Tap("Stop and pick a side");
  for (int i = 0; i < 60 && menu->IsGameRunning(); ++i) seat.Wait(1);
  Bet("20", kBahar);
  shuffle();
  seat.Tap("1 - 5");
  // The 100 came back with the stop. 20 still lie on Bahar and 20 go on the range, which is open
  // again because the shuffle ended the stopped deal.
  EXPECT_EQ(Gems(), gems - 40);
}

TEST_F(AndarBaharTest, AVideoThatFailsLetsTheDealGoOn) {
  OpenTable(1);
  for (const auto& [trouble, button] :
       {std::pair{AdvertTrouble::Close, "Shuffle"}, {AdvertTrouble::Fail, "Stop and pick a side"}}) {
    const int64_t gems = Gems();
    Bet("20", kAndar);
    seat.Tap("Play");
    // Set only once the round runs, so that it meets the video behind the button.
    ServiceSwitches::Get().adverts = trouble;
    UntilCards(3);
    seat.Tap(button);
    CloseResult("Collect");
    // The round ends on Andar as drawn: 39 back for 20.
    EXPECT_EQ(Gems(), gems + 19) << button;
  }
}

TEST_F(AndarBaharTest, AKillLosesNothingAndGivesNothingTwice) {
  constexpr struct {
    const char* moment;
    int cards;
    // Before the draw the stake simply returns. After it the round counts as played, and 100 on
    // Andar bring 195, so 95 more.
    int64_t change;
  } kCases[] = {{"before the draw", -1, 0}, {"before the first card", 0, 95}, {"in the deal", 5, 95}};
  OpenTable(1);
  for (const auto& [moment, cards, change] : kCases) {
    const int64_t gems = Gems();
    Bet("100", kAndar);
    if (cards >= 0) {
      seat.Tap("Play");
      // A target other than 0 means that the end has been drawn; only then does the kill fall into
      // a round.
      for (int i = 0; i < 60 && menu->machine->targetDealCount == 0; ++i) app->engine.Frame(1.0 / 60);
      UntilCards(cards);
    }
    EXPECT_EQ(GemsAfterKills([&] { OpenTable(1); }), gems + change) << moment;
  }
}

// The fourth range of the built-in record.
TEST_F(AndarBaharTest, AVideoOpensARangeForGood) {
  Open("andarbahar");
  seat.Wait(10);
  const int64_t gems = Gems();
  seat.Tap("Lock#1");
  for (int i = 0; i < 60 && AppContext::Get().account->IndividualBetOptionUnlockMask() == 0; ++i)
    seat.Wait(1);
  // One bit for each range: the fourth has index 3, and 1 << 3 is 8.
  EXPECT_EQ(AppContext::Get().account->IndividualBetOptionUnlockMask(), 8);
  seat.Wait(1);
  // The video is the whole price; no gems are taken for opening the range.
  EXPECT_EQ(Gems(), gems);
  seat.Tap("16 - 25");
  EXPECT_EQ(Gems(), gems - 20);
}

}  // namespace
}  // namespace gems
