#include "app/PlayedApp.h"
#include "foundation/util/NumberUtils.h"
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
    Random::Default().Seed(1);
    ServiceSwitches::Get().remoteValues["hilo_model"] = Json::Parse(
        R"({"rtp": 1e9, "bets": [20], "segments": [{"boards": [{"card_count": )" + std::to_string(guesses) +
        R"(, "risks": [{"multiplier_factor": 10000, "skip_count": )" + std::to_string(skips) + "}]}]}]}");
    seat.Until("Play", 10);
    seat.Wait(10);                            // until there are adverts
    menu = app->engine.scene.Find<HiloMenu>();
  }
  void Play() {
    seat.Tap("Play");
    seat.Wait(0.5);
  }
  void Guess() {
    seat.Tap("Higher");
    seat.Wait(1);
  }
  void Close(const char* popup) {
    seat.Until(popup, 5);
    seat.Wait(0.5);
    seat.Tap(popup);
    seat.Wait(1);
  }
  int64_t Worth() { return TimesTruncated(20, menu->LastMultiplier()); }
};

TEST_F(HiLoTest, WhatIsReachedCanBeTakenUntilAWrongGuess) {
  OpenHiLo(3);
  int64_t gems = Gems();
  Play();
  Guess();
  const int64_t worth = Worth();
  EXPECT_GT(worth, 20);
  seat.Tap("Take " + NumberUtils::ToAbbreviatedValue(worth));
  Close("Collect");
  EXPECT_EQ(Gems(), gems += worth - 20);

  Play();
  Guess();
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

// The card that shows the last guess is still in the air.
TEST_F(HiLoTest, AKillLeavesWhatCouldBeTaken) {
  OpenHiLo(3);
  for (int guesses = 0; guesses <= 2; ++guesses) {
    const int64_t gems = Gems();
    Play();
    if (guesses == 2) Guess();
    if (guesses > 0) seat.Tap("Higher");
    const int64_t left = guesses == 0 ? 20 : guesses == 1 ? Worth() : 0;
    Kill();
    OpenHiLo(3);
    EXPECT_EQ(Gems(), gems - 20 + left) << guesses << " guesses";
  }
}

TEST_F(HiLoTest, AVideoBringsAnotherCardOnce) {
  OpenHiLo(3, 1);
  Play();
  const int card = menu->machine->CurrentCard();
  seat.Tap("Skip card");
  for (int i = 0; i < 60 && menu->machine->CurrentCard() == card; ++i) seat.Wait(1);
  seat.Wait(1);
  EXPECT_NE(menu->machine->CurrentCard(), card);
  EXPECT_FALSE(seat.Sees("Skip card"));
  Guess();
  EXPECT_EQ(menu->machine->RemainingBetCount(), 2);
}

// Of the built-in record: whatever the player guesses at whatever risk, and whenever he stops.
TEST(HiLoOddsTest, EveryWayToPlayPaysBackTheSame) {
  Engine engine{{}};
  Random& random = Random::Default();
  random.Seed(7);
  const auto model = FromJson<HiloModel>(engine.resources.Read("config/hilo/hilo_model.json"));
  const HiloBoardModel& board = model.Segments.front().Boards.front();
  constexpr int kRounds = 100'000;
  HiloRound round;
  for (int risk = 0; risk < std::ssize(board.Risks); ++risk) {
    for (const auto& [guesses, isBold] : {std::pair{1, false}, {1, true}, {4, false}}) {
      double paid = 0;
      for (int i = 0; i < kRounds; ++i) {
        round.Start(model, board, risk);
        int open = random.Whole(0, Cards::Count);
        bool isRight = true;
        for (int guess = 0; guess < guesses && isRight; ++guess) {
          const auto [lower, higher] = round.Offers(open);
          const HiloOffer& offer = (lower.Multiplier < higher.Multiplier) != isBold ? lower : higher;
          isRight = round.Draw(offer);
          if (isRight) round.CountRight(offer);
          const int before = open;
          while (IsRight(offer.Bet, before, open = random.Whole(0, Cards::Count)) != isRight) {
          }
        }
        if (isRight) paid += static_cast<double>(round.Multiplier());
      }
      EXPECT_NEAR(paid / kRounds, 0.97, 0.02)
          << guesses << (isBold ? " bold" : " careful") << " guesses at risk " << risk;
    }
  }
}

TEST(DeckTest, GivesTheWantedCardWhileItIsThere) {
  Engine engine{{}};
  Deck deck(2);
  EXPECT_EQ(deck.DrawCard(7), 7);
  EXPECT_EQ(deck.DrawCard(7), 7);
  EXPECT_NE(deck.DrawCard(7), 7);
  EXPECT_EQ(deck.cards().size(), 101u);
  EXPECT_TRUE(deck.Collect(7));
  EXPECT_EQ(deck.DrawCard(7), 7);
  EXPECT_FALSE(deck.Collect(99));
}

}  // namespace
}  // namespace gems
