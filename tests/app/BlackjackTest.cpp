/*
 * Plays whole blackjack rounds through the app, by tapping buttons, with cards fixed in advance by
 * a remote record. A test stacks the shoe with OpenTable, taps Play, waits with UntilAsked until
 * the player may decide, and then checks texts, gems, menus or the events that were sent. Besides
 * the results it covers what lies between rounds: double taps, failures, resets in mid-deal and
 * results that close by themselves.
 */
#include "app/PlayedApp.h"
#include "foundation/events/CardGameEvents.h"
#include "foundation/events/EconomyEvents.h"
#include "foundation/events/PlayEvents.h"
#include "frame/popups/OutcomePicture.h"
#include "frame/popups/ResultMenu.h"
#include "games/cards/blackjack/BlackjackMenu.h"
#include "games/cards/deck/Cards.h"
#include "platform/data/Format.h"
#include "ui/menus/MenuManager.h"

namespace gems {
namespace {

// Whole rounds with a shoe that is stacked: ranks as they are dealt, the Ace is 1 and the pictures are 11 to 13.
struct BlackjackTest : PlayedApp {
  // Belongs to the scene and is set by OpenTable, so after app.reset() it is invalid until the
  // next table is opened.
  BlackjackMenu* menu = nullptr;

  // Builds a profile that puts its whole weight on the fourth mode, the one that deals the
  // predefined cards in order.
  static std::string Stacked(const std::vector<int>& ranks) {
    std::string cards;
    for (const int rank : ranks)
      cards += (cards.empty() ? "" : ", ") + std::to_string(Cards::Of(rank, CardSuit::Clubs));
    return R"({"mode_probabilities": [0, 0, 0, 1], "predefined_cards": [)" + cards + "]}";
  }
  // The order of the two profiles matters: the first stacks the dealer's cards, the second the
  // player's.
  void OpenTable(const std::vector<int>& dealers, const std::vector<int>& own) {
    SetRemote({{"game_machine_model", R"({"segments": [{"bets": [100], "risks": [{"boards": [{"round_models":
        [{"probability": 1, "profiles": [)" +
                                          Stacked(dealers) + "," + Stacked(own) + "]}]}]}]}]}"}});
    Open("blackjack");
    menu = app->engine.scene.Find<BlackjackMenu>();
  }
  void UntilAsked() {
    // Gives up after 600 frames, ten seconds of game time. The ASSERT leaves only this helper, so
    // the calling test still runs on after a failure.
    for (int i = 0; i < 600 && !menu->IsPlayerAwaited(); ++i) app->engine.Frame(1.0 / 60);
    ASSERT_TRUE(menu->IsPlayerAwaited());
  }
};

TEST_F(BlackjackTest, RoundsEndAsTheCardsSay) {
  // The change is net of the stakes, while the amount shown is what comes back, or the loss if
  // nothing does. In the row with 300 staked, the first hand has 18 and gets its 100 back, and the
  // second has 9, 5, 3 and loses its doubled 200: the amount is 100, the change -200. Rows without
  // actions end before the player is asked.
  const struct {
    std::vector<int> dealer, own;
    std::vector<const char*> actions;
    int64_t change;
    const char *title, *amount;
  } kRounds[] = {
      {{10, 7}, {10, 8}, {"Stand"}, 100, "You win", "200"},
      {{10, 7}, {5, 6, 10}, {"Double"}, 200, "You win", "400"},
      {{10, 9}, {5, 6, 2}, {"Double"}, -200, "You lose", "-200"},
      {{10, 7}, {10, 6, 10}, {"Hit"}, -100, "You lose", "-100"},
      {{10, 8}, {10, 8}, {"Stand"}, 0, "Push", "100"},
      {{10, 7}, {1, 13}, {}, 150, "Blackjack!", "250"},
      {{1, 13}, {10, 10}, {}, -100, "You lose", "-100"},
      {{10, 10}, {10, 12, 1, 1}, {"Split"}, 250, "Blackjack!", "450"},
      {{10, 8}, {9, 9, 9, 5, 3}, {"Split", "Stand", "Double"}, -200, "You staked 300", "100"},
      {{10, 8}, {9, 9, 10, 9}, {"Split", "Stand", "Stand"}, 100, "You win", "300"},
  };
  for (const auto& round : kRounds) {
    OpenTable(round.dealer, round.own);
    // Read before Play, so that the stake is part of the change.
    const int64_t gems = Gems();
    seat.Tap("Play");
    for (const char* action : round.actions) {
      UntilAsked();
      seat.Wait(0.4);  // sooner it counts as a double tap
      seat.Tap(action);
    }
    seat.Until(round.title, 15);
    seat.Wait(0.8);
    EXPECT_EQ(app->engine.scene.Find<ResultMenu>()->picture->amount->text->text(), round.amount)
        << round.title;
    seat.Wait(2);
    EXPECT_EQ(MenuManager::Service().CurrentMenu(), MenuType::Main) << "it goes on by itself";
    EXPECT_EQ(Gems(), gems + round.change) << round.title << " " << round.amount;
    EXPECT_FALSE(menu->IsGameRunning());
    app.reset();
  }
}

TEST_F(BlackjackTest, ADoubleTapDecidesOnOneHand) {
  OpenTable({10, 7}, {9, 9, 10, 9});
  seat.Tap("Play");
  for (const char* action : {"Split", "Stand"}) {
    UntilAsked();
    seat.Tap(action);
  }
  // Presses Stand for 0.3 seconds more, directly at the menu. Were one of these accepted, the
  // second hand would stand and nobody would be awaited at the end.
  for (int i = 0; i < 3; ++i) {
    seat.Wait(0.1);
    if (menu->IsPlayerAwaited()) menu->OnStandClicked();
  }
  seat.Wait(1);
  EXPECT_TRUE(menu->IsPlayerAwaited()) << "for the second hand";
}

TEST_F(BlackjackTest, ASecondRiskCanBeChosen) {
  // Two equal risks will do, since the test asks only whether a choice is offered.
  const std::string risk = R"({"boards": [{"round_models": [{"profiles": [)" + Stacked({10}) + "]}]}]}";
  SetRemote(
      {{"game_machine_model", R"({"segments": [{"bets": [100], "risks": [)" + risk + "," + risk + "]}]}"}});
  Open("blackjack");
  EXPECT_TRUE(seat.Sees("Risk"));
}

// Writes down what others hear of a round.
struct RoundReport : TarvoBehaviour {
  std::string heard;

  // One line per event, in the order of arrival, so a test can compare a whole round with one
  // string.
  void Add(std::string_view what, auto value) { heard += fmt::format("{} {}\n", what, value); }
  void OnSpent(const GemSpentEvent& spent) { Add("spent", spent.Items.front().Value); }
  void OnPurchased(const GemPurchasedEvent& purchased) { Add("credited", purchased.Items.front().Value); }
  void OnPlay(const PlayEvent& play) { Add("play", play.BetAmount); }
  void OnRunning(const GameStateChangedEvent& state) { Add("running", state.IsRunning); }
  // Cast because fmt doesn't print a scoped enum by itself.
  void OnTurn(const BlackjackTurnChangedEvent& turn) { Add("turn", static_cast<int>(turn.State)); }
  void OnResolved(const BlackjackRoundResolvedEvent& resolved) { Add("resolved", resolved.TotalPayout); }
  void OnFinish(const FinishEvent& finish) {
    Add("finish", finish.WinAmount);
    Add("multiplier", finish.EarnedMultiplier);
  }
  void OnCreate() override {
    Subscribe(&RoundReport::OnSpent);
    Subscribe(&RoundReport::OnPurchased);
    Subscribe(&RoundReport::OnPlay);
    Subscribe(&RoundReport::OnRunning);
    Subscribe(&RoundReport::OnTurn);
    Subscribe(&RoundReport::OnResolved);
    Subscribe(&RoundReport::OnFinish);
  }
};

TEST_F(BlackjackTest, OthersHearOfEachStep) {
  OpenTable({10, 7}, {5, 6, 10});
  // Added after the table has opened, so the report starts with the round itself. The second
  // "spent 100" is the double, and the multiplier 4 is 400 over the first stake of 100, not over
  // the 200 staked in all.
  auto& report = app->engine.scene.root().AddChild("Report").Add<RoundReport>();
  seat.Tap("Play");
  UntilAsked();
  seat.Tap("Double");
  seat.Until("Collect", 15);
  EXPECT_EQ(
      report.heard,
      "spent 100\nplay 100\nrunning true\nturn 1\nturn 2\nspent 100\nturn 3\nturn 4\nresolved 400\nturn 0\n"
      "finish 400\nmultiplier 4\n");
}

// The shoe is empty, which no rule allows for.
TEST_F(BlackjackTest, ARoundThatFailsGivesBackAllThatWasStaked) {
  OpenTable({10, 7}, {5, 6});
  const int64_t gems = Gems();
  // The second pass shows that a table that has failed can be played again.
  for (int round = 0; round < 2; ++round) {
    seat.Tap("Play");
    UntilAsked();
    // Emptied only once the player is asked, when the deal is done, so it is the card for the
    // double that can't be drawn.
    Dealer& dealer = *menu->machine->table->dealer;
    while (!dealer.deck().cards().empty()) dealer.DrawCard();
    // It joins after the first stake was spent and hears only the 100 of the double, yet 200 are
    // credited: both stakes come back.
    auto& report = app->engine.scene.root().AddChild("Report").Add<RoundReport>();
    seat.Tap("Double");
    seat.Wait(1);
    EXPECT_EQ(report.heard, "spent 100\nrunning false\nturn 0\ncredited 200\n");
    EXPECT_EQ(Gems(), gems);
    EXPECT_EQ(MenuManager::Service().CurrentMenu(), MenuType::Main);
    EXPECT_FALSE(menu->IsGameRunning());
  }
}

// It is reset while some of its cards are in the air.
TEST_F(BlackjackTest, NoCardOfAFailedRoundLandsInTheNext) {
  OpenTable({10, 7}, {5, 6, 10});
  const int64_t gems = Gems();
  const BlackjackPile& pile = menu->machine->table->OwnSeat().Pile(0);
  // The moments are spread over the deal, so that the reset meets it at different stages.
  for (const double secondsIntoTheDeal : {0.2, 0.5, 0.9, 1.4}) {
    seat.Tap("Play");
    seat.Wait(secondsIntoTheDeal);
    menu->machine->ResetMachine();
    seat.Wait(0.1);
    EXPECT_EQ(Gems(), gems);
  }
  seat.Tap("Play");
  UntilAsked();
  // 5 and 6 make 11, and two cards each for player and dealer make 4. A card left over from a
  // reset round would change one of these numbers.
  EXPECT_EQ(pile.scoreText->text(), "11");
  EXPECT_EQ(menu->machine->table->dealer->dealtCards().size(), 4u);
}

// The result has closed by itself, and Deal stands where its button was.
TEST_F(BlackjackTest, WhoIsLateToCollectDealsNoNewRound) {
  OpenTable({10, 7}, {10, 8});
  seat.Tap("Play");
  UntilAsked();
  seat.Tap("Stand");
  seat.Until("Collect", 15);
  while (seat.Sees("Collect")) seat.Wait(0.05);
  // The loop above may notice the closing up to 0.05 seconds late. Deal must therefore still
  // refuse at 0.35 to 0.4 seconds and accept 0.1 seconds later.
  seat.Wait(0.35);
  EXPECT_THROW(seat.Tap("Deal"), SeatError);
  seat.Wait(0.1);
  seat.Tap("Deal");
  EXPECT_TRUE(menu->IsGameRunning());
}

TEST_F(BlackjackTest, TheResultClosesNoOtherScreen) {
  OpenTable({10, 7}, {10, 8});
  seat.Tap("Play");
  UntilAsked();
  seat.Tap("Stand");
  seat.Until("Collect", 15);
  seat.Wait(0.6);
  seat.Tap("Collect");
  seat.Wait(0.5);
  MenuManager::Navigate(MenuType::Store);
  // Long enough to pass the moment when an uncollected result would have closed by itself; that
  // must not take the store away.
  seat.Wait(2);
  EXPECT_EQ(MenuManager::Service().CurrentMenu(), MenuType::Store);
}

}  // namespace
}  // namespace gems
