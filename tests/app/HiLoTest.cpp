/*
 * Plays rounds of guessing whether the next card is higher or lower, and compares the gems with
 * what the screen or the machine said a guess was worth. Fixture tests go through taps, and most
 * open with OpenHiLo, whose record and seed make the first guess right and the second wrong. The
 * odds tests need no menu: they run the round and the deck directly with the built-in record. The
 * last one checks the deck alone.
 */
#include "app/PlayedApp.h"
#include "foundation/util/NumberUtils.h"
#include "games/cards/deck/Cards.h"
#include "games/cards/hilo/HiloMenu.h"
#include "platform/data/Amounts.h"
#include "shell/config/GameConfigs.h"

namespace gems {
namespace {

struct HiLoTest : PlayedApp {
  HiloMenu* menu = nullptr;

  // The first guess of a round is right and pays so much that a second one is hopeless.
  void OpenHiLo(int guesses, int skips = 0) {
    app = std::make_unique<App>(TarvoApp::Hilo,
                                Engine::Options{.dataFolder = folder, .utcNowMs = 1'767'225'600'000});
    // The same seed at every opening brings the same cards, also when a test kills the app and
    // opens it again.
    Random::Default().Seed(1);
    ServiceSwitches::Get().remoteValues["hilo_model"] = Json::Parse(
        R"({"rtp": 1e9, "max_probability": 1, "skip_type": 1, "bets": [20], "segments": [{"boards": [{"card_count": )" +
        std::to_string(guesses) + R"(, "risks": [{"multiplier_factor": 10000, "skip_count": )" +
        std::to_string(skips) + "}]}]}]}");
    seat.Until("Play", 10);
    seat.Wait(0.5);
    menu = app->engine.scene.Find<HiloMenu>();
  }
  void Play() {
    seat.Tap("Play");
    seat.Wait(0.5);
  }
  // From an Ace, "Higher or same" is never wrong.
  void TapGuess() { seat.Tap(menu->machine->CurrentCardRank() == Cards::Ace ? "Lower" : "Higher"); }
  void Guess() {
    TapGuess();
    seat.Wait(1);
  }
  // Worked out for the bet of 20 from the latest multiplier, with fractions dropped. It reads the
  // machine, so it has to be called before a Kill.
  int64_t Worth() { return TimesTruncated(20, menu->machine->LastMultiplier()); }
};

TEST_F(HiLoTest, WhatIsReachedCanBeTakenUntilAWrongGuess) {
  OpenHiLo(3);
  int64_t gems = Gems();
  Play();
  Guess();
  const int64_t worth = Worth();
  EXPECT_GT(worth, 20);
  // The button is found by its amount, so this also checks that it offers exactly what is paid.
  seat.Tap("Take " + NumberUtils::ToValue(worth));
  Close("Collect");
  EXPECT_EQ(Gems(), gems += worth - 20);

  Play();
  Guess();
  // The second guess is wrong and takes the win of the first with it, but no more than the stake
  // of 20 is lost.
  Guess();
  Close("Continue");
  EXPECT_EQ(Gems(), gems - 20);
}

TEST_F(HiLoTest, TheLastGuessPaysByItself) {
  OpenHiLo(1);
  const int64_t gems = Gems();
  Play();
  seat.Tap("Higher");
  const int64_t worth = Worth();
  Close("Collect");
  EXPECT_EQ(Gems(), gems + worth - 20);
}

// With so much to be paid back every guess is right.
TEST_F(HiLoTest, AGuessPaysWhatItsButtonSays) {
  constexpr int kBet = 1000;
  SetRemote({{"hilo_model", R"({"rtp": 1e9, "max_probability": 1, "bets": [1000], "segments": [{"boards":
      [{"card_count": 1, "risks": [{"multiplier_factor": 0.981}]}]}]})"}});
  Open("hilo");
  menu = app->engine.scene.Find<HiloMenu>();
  for (int round = 0; round < 8; ++round) {
    const int64_t gems = Gems();
    Play();
    const bool isAce = menu->machine->CurrentCardRank() == Cards::Ace;
    // This has to pick the same button as TapGuess does, or the test would compare the payout with
    // the other one's promise.
    const auto& button = isAce ? menu->ControlGroup().lower : menu->ControlGroup().higher;
    const std::string says = button->multiplierText->text();
    TapGuess();
    Close("Collect");
    // The sign before the number is cut off: a label of x1.96 has to pay 1960. At a bet of 1000
    // each hundredth is worth 10 gems, so a payout from a multiplier with more decimals than the
    // label would show.
    EXPECT_EQ(Gems(), gems - kBet + std::lround(kBet * std::stod(says.substr(1)))) << says;
  }
}

// The card that shows the last guess is still in the air.
TEST_F(HiLoTest, AKillLeavesWhatCouldBeTaken) {
  OpenHiLo(3);
  for (int guesses = 0; guesses <= 2; ++guesses) {
    const int64_t gems = Gems();
    Play();
    if (guesses == 2) Guess();
    if (guesses > 0) TapGuess();
    // Before a guess the stake of 20 comes back. One right guess leaves its full worth although
    // its card hasn't landed, and the wrong second one leaves nothing.
    const int64_t left = guesses == 0 ? 20 : guesses == 1 ? Worth() : 0;
    Kill();
    OpenHiLo(3);
    EXPECT_EQ(Gems(), gems - 20 + left) << guesses << " guesses";
  }
}

TEST_F(HiLoTest, AVideoBringsAnotherCardOnce) {
  OpenHiLo(3, 1);
  seat.Wait(10);  // until there are adverts
  Play();
  const int card = menu->machine->CurrentCard();
  seat.Tap("Skip card");
  // The video takes a time of its own, so this looks once a second for up to a minute until the
  // card has changed.
  for (int i = 0; i < 60 && menu->machine->CurrentCard() == card; ++i) seat.Wait(1);
  seat.Wait(1);
  EXPECT_NE(menu->machine->CurrentCard(), card);
  EXPECT_FALSE(seat.Sees("Skip card"));
  Guess();
  // Of three guesses one has been made: the skipped card didn't use up another.
  EXPECT_EQ(menu->machine->RemainingBetCount(), 2);
}

// It has not come before the player went on without it.
TEST_F(HiLoTest, AGuessGivesUpTheVideo) {
  OpenHiLo(3, 1);
  Play();
  seat.Tap("Skip card");
  Guess();
  const int card = menu->machine->CurrentCard();
  // Long enough for a late video to come; it may no longer change the card, and the unused skip is
  // still on offer.
  seat.Wait(20);
  EXPECT_EQ(menu->machine->CurrentCard(), card);
  EXPECT_TRUE(seat.Sees("Skip card"));
}

// Of the built-in record: the guess that is likelier or not, once or to the end of each board.
TEST(HiloOddsTest, EveryWayToPlayPaysBackItsShare) {
  Engine engine{{}};
  Random::Default().Seed(7);
  const auto model = FromJson<HiloModel>(engine.resources.Read("config/hilo/hilo_model.json"));
  const struct {
    int board, guesses;
    bool isBold;
    double paidBack, mayStray;
  } cases[] = {{0, 1, false, 0.968, 0.008},
               {0, 1, true, 0.937, 0.029},
               {0, 5, false, 0.940, 0.026},
               {1, 10, false, 0.907, 0.064},
               {2, 15, false, 0.871, 0.125}};
  constexpr int kRounds = 100'000;
  HiloRound round;
  for (const auto& each : cases) {
    double paid = 0;
    for (int i = 0; i < kRounds; ++i) {
      round.Start(model, model.Segments.front().Boards[each.board], 0);
      // Each round gets a fresh deck, so cards drawn in one don't shift the odds of the next.
      Deck deck(1);
      int open = deck.DrawCard();
      HiloOutcome last = HiloOutcome::Right;
      while (last != HiloOutcome::Wrong && round.RightCount() < each.guesses) {
        const auto [lower, higher] = round.Offers(open);
        // The smaller multiplier belongs to the likelier guess. A careful player takes that one
        // and a bold player the other; when both are equal, the careful one goes higher and the
        // bold one lower.
        const HiloOffer& offer = (lower.Multiplier < higher.Multiplier) != each.isBold ? lower : higher;
        const HiloGuess guess = round.Guess(offer, open, deck.cards());
        last = guess.outcome;
        // The guess has already settled the outcome and named the card that shows it; the deck
        // only has to hand that card out.
        open = deck.DrawCard(guess.nextCard);
      }
      // A wrong guess adds nothing, and a round that ends well adds its multiplier once. Divided
      // by the number of rounds, this is the share of a stake of 1 that comes back.
      if (last != HiloOutcome::Wrong) paid += static_cast<double>(round.Multiplier());
    }
    EXPECT_NEAR(paid / kRounds, each.paidBack, each.mayStray)
        << each.guesses << (each.isBold ? " bold" : " careful") << " guesses";
  }
}

// Not even one that can't be wrong.
TEST(HiloOddsTest, NoRightGuessCostsGems) {
  Engine engine{{}};
  const auto model = FromJson<HiloModel>(engine.resources.Read("config/hilo/hilo_model.json"));
  for (const HiloBoardModel& board : model.Segments.front().Boards) {
    for (int rank = Cards::Ace; rank <= Cards::King; ++rank) {
      const auto [lower, higher] =
          OffersFor(Cards::Of(rank, CardSuit::Hearts), board.Risks.front().MultiplierFactor);
      // Below 1 a right guess would pay back less than was staked, so the smaller of the two
      // offers decides.
      EXPECT_GE(std::min(lower.Multiplier, higher.Multiplier), 1) << rank;
    }
  }
}

TEST(DeckTest, GivesTheWantedCardWhileItIsThere) {
  Engine engine{{}};
  Deck deck(2);
  EXPECT_EQ(deck.DrawCard(7), 7);
  EXPECT_EQ(deck.DrawCard(7), 7);
  // Two packs hold card 7 twice, so the third wish brings another card. Three draws leave 101 of
  // the 104, and once a 7 is put back it can be drawn again. A number that is no card is refused.
  EXPECT_NE(deck.DrawCard(7), 7);
  EXPECT_EQ(deck.cards().size(), 101u);
  EXPECT_TRUE(deck.Collect(7));
  EXPECT_EQ(deck.DrawCard(7), 7);
  EXPECT_FALSE(deck.Collect(99));
}

}  // namespace
}  // namespace gems
